/*
 * Reports the balances of many accounts at once: as a paged list for a period, and as a grouped
 * report for a day. Both work out each account's movement from the ledger, drop accounts by the
 * side of their balance and then add up. Because the balance is not a stored field, every account
 * is calculated before any can be left out.
 */
import { z } from 'zod';
import {
  accountSummaryListQuerySchema,
  type CurrentAccountType,
  currentAccountBalanceReportQuerySchema,
} from '@/domain';
import { sum } from '@/lib';
import { groupedBy } from '../grouped-by';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { matching, Page, type Stored } from '../store';
import { openInvoices } from '../trade/open-invoices';
import { type CurrentAccount, isRisky } from './accounts';
import { isInGroup } from './groups';
import { inPeriod, movementOf } from './ledger';

/** What each account's customers owe past its day. */
function overdueByAccount(records: CompanyRecords) {
  // Gone through once for all accounts, so that a row needs only a lookup. An invoice due today
  // has 0 days overdue and does not count.
  const overdue = new Map<string, number>();
  for (const { document, remaining, daysOverdue } of openInvoices(records, 'SALES')) {
    const { currentAccountId: id } = document;
    if (daysOverdue > 0) overdue.set(id, (overdue.get(id) ?? 0) + remaining);
  }
  return overdue;
}

/** Less than half a cent is no balance. */
const sideOf = (balance: number) => (Math.abs(balance) < 0.005 ? 0 : Math.sign(balance));

/** What is owed to the company, and what it owes. */
function debts(balances: readonly number[]) {
  // Balances are not set off against each other: 100, -40 and 25 give 125.00 receivable and 40.00
  // payable.
  const receivable = sum(balances.map((balance) => Math.max(0, balance)));
  const payable = sum(balances.map((balance) => Math.max(0, -balance)));
  return { receivable: receivable.toFixed(2), payable: payable.toFixed(2) };
}

function summary({ records, query }: MemberContext) {
  const { dateFrom, dateTo, balance, ...asked } = query(accountSummaryListQuerySchema);
  const rows = records.currentAccounts.all().flatMap((account) => {
    const { opening, transactions } = inPeriod(records, account.id, { dateFrom, dateTo });
    const movement = movementOf(transactions, opening);
    const side = sideOf(movement.closing);
    // One answer for each choice of the balance filter. MOVED looks at transactions and not at the
    // balance, so it also finds accounts that moved and closed at zero.
    const fits = {
      ALL: true,
      OPEN: side !== 0,
      DEBTOR: side > 0,
      CREDITOR: side < 0,
      MOVED: transactions.length > 0,
    };
    return fits[balance] ? [{ ...account, ...movement }] : [];
  });
  // Search and group are applied to the rows that the balance filter has left.
  const found = matching(rows, asked, {
    search: ({ name, code, taxIdentifier }) => [name, code, taxIdentifier],
    filters: { groupId: (row, groupId) => isInGroup(records, row, groupId) },
  });
  // Adds up everything found, not just the page asked for. Accounts in other currencies are listed
  // but left out of the totals, which are in TRY.
  const { receivable, payable } = debts(
    found.flatMap(({ currency, closing }) => (currency === 'TRY' ? closing : [])),
  );
  const overdue = overdueByAccount(records);
  return {
    totals: { debtorTotal: receivable, creditorTotal: payable, currency: 'TRY' },
    rows: new Page(found, asked).rows.map(({ id, name, code, groupId, currency, ...row }) => ({
      id,
      name,
      code,
      groupName: records.accountGroups.find(groupId ?? '')?.name,
      currency,
      opening: row.opening.toFixed(2),
      debit: row.debit.toFixed(2),
      credit: row.credit.toFixed(2),
      closing: row.closing.toFixed(2),
      overdue: (overdue.get(id) ?? 0).toFixed(2),
    })),
    pagination: { total: found.length },
  };
}

/**
 * Typed by account type, so that a type added later does not compile without a label.
 */
const typeLabels: Record<CurrentAccountType, string> = {
  CUSTOMER: 'Müşteri',
  SUPPLIER: 'Tedarikçi',
  BOTH: 'Müşteri + tedarikçi',
  OTHER: 'Diğer',
};

/**
 * A key written after the spread replaces one of the same name in it. The stringbool reads the
 * text 'false' as false, where a plain conversion to boolean would make any non-empty text true.
 */
const balanceReportQuery = z.object({
  ...currentAccountBalanceReportQuerySchema.shape,
  /** On unless it is switched off, which by the contract no text does. */
  nonZero: z.stringbool().default(true),
});

function balanceReport({ records, service, query }: MemberContext) {
  const { asOf, groupBy, nonZero, direction, ...filters } = query(balanceReportQuery);
  const all = records.currentAccounts.all().map((account) => {
    // No start is given and the opening is taken as 0, so the closing comes from the transactions
    // up to that day alone.
    const { transactions } = inPeriod(records, account.id, { dateTo: asOf });
    return { ...account, ...movementOf(transactions, 0) };
  });
  const rows = matching(all, filters, { sortBy: ({ name }) => name }).filter(({ closing }) => {
    // A balance of 0.004 has side 0: it is dropped as zero, and it fits neither direction even
    // when zero balances are wanted.
    const side = sideOf(closing);
    return (!nonZero || side !== 0) && (!direction || side === (direction === 'DEBIT' ? 1 : -1));
  });

  // Makes the label for every way of grouping and picks the one asked for. Accounts without a
  // group or representative get a label of their own, so they stay in the report.
  const labelOf = ({ type, groupId, salesRepId }: Stored<CurrentAccount>) =>
    ({
      NONE: 'Tüm cariler',
      TYPE: typeLabels[type],
      GROUP: records.accountGroups.find(groupId ?? '')?.name ?? 'Grupsuz',
      SALES_REP: service.nameOf(salesRepId) || 'Temsilcisi yok',
    })[groupBy];
  // Totals are kept per currency, both overall and within each group. The balance is the net: 125
  // receivable and 40 payable give 85.00.
  return {
    totals: groupedBy(rows, ({ currency }) => currency).map(([currency, members]) => {
      const balances = members.map(({ closing }) => closing);
      return { currency, ...debts(balances), balance: sum(balances).toFixed(2) };
    }),
    groups: groupedBy(rows, labelOf).map(([label, members]) => ({
      key: label,
      label,
      rows: members.map((row) => ({
        id: row.id,
        code: row.code,
        name: row.name,
        type: row.type,
        salesRepName: service.nameOf(row.salesRepId),
        overRisk: isRisky(row, row.closing),
        debit: row.debit.toFixed(2),
        credit: row.credit.toFixed(2),
        balance: row.closing.toFixed(2),
        currency: row.currency,
        riskLimit: row.riskLimit,
      })),
      totals: groupedBy(members, ({ currency }) => currency).map(([currency, some]) => ({
        currency,
        debit: sum(some.map(({ debit }) => debit)).toFixed(2),
        credit: sum(some.map(({ credit }) => credit)).toFixed(2),
        balance: sum(some.map(({ closing }) => closing)).toFixed(2),
      })),
    })),
  };
}

export const summaryRoutes = [
  get('current-account-summary', requireMember('currentAccount.viewBalance'), summary),
  get(
    'operations-reports/current-account-balances',
    requireMember('currentAccount.viewBalance'),
    balanceReport,
  ),
];
