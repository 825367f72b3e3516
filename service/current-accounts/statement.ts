/*
 * Builds the statement of an account: its transactions in a period with opening, running and
 * closing balance. The screen adds open invoices, aging, coming instalments and cheques to it.
 * Other modules use the bare statement, so printed statements and reconciliations rest on the same
 * figures.
 */
import {
  accountStatementQuerySchema,
  CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS,
  OPEN_CHEQUE_NOTE_STATUSES,
} from '@/domain';
import { turkishDay } from '@/lib';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { now, type Stored } from '../store';
import { agingOf, openInvoices } from '../trade/open-invoices';
import { riskUsageOf } from './accounts';
import {
  type AccountTransaction,
  balanceOf,
  inPeriod,
  isReversed,
  movementOf,
  type Period,
  withBalances,
} from './ledger';
import { installmentsOf } from './payment-plans';

/** Leaves out what was taken back together with what took it back, where both stand in the period. */
function withoutReversed(transactions: readonly Stored<AccountTransaction>[]) {
  // Only a pair that stands here complete is dropped. If the original lies before the period, it
  // is already in the opening balance, and its reversal must stay for the closing to be right. An
  // original reversed after the period stays as well.
  const present = new Set(transactions.map(({ id }) => id));
  const takenBack = new Set(transactions.map(({ reversedId }) => reversedId));
  return transactions.filter(
    ({ id, reversedId }) => !takenBack.has(id) && !(reversedId && present.has(reversedId)),
  );
}

/** From the beginning of the year until today, unless told otherwise. */
function periodOf({ dateFrom, dateTo }: Period) {
  // Each end is filled in by itself. On 10 March 2025 an empty period runs from 2025-01-01 to
  // 2025-03-10.
  const today = turkishDay(now());
  return { dateFrom: dateFrom ?? `${today.slice(0, 4)}-01-01`, dateTo: dateTo ?? today };
}

/** The transactions of a period with their running balance, as screens and printed statements show them. */
export function statementOf(
  records: CompanyRecords,
  accountId: string,
  { hideReversed = false, ...asked }: Period & { hideReversed?: boolean } = {},
) {
  const period = periodOf(asked);
  const { opening, transactions } = inPeriod(records, accountId, period);
  const shown = hideReversed ? withoutReversed(transactions) : transactions;
  // Totals and running balances are both made from the rows shown and the same opening, so the
  // closing agrees with the last row.
  const { debit, credit, closing } = movementOf(shown, opening);
  return {
    period: {
      from: period.dateFrom,
      to: period.dateTo,
      opening: opening.toFixed(2),
      closing: closing.toFixed(2),
      totals: { debit: debit.toFixed(2), credit: credit.toFixed(2) },
    },
    rows: withBalances(shown, opening).map((row) => ({
      id: row.id,
      date: row.date,
      typeLabel: CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS[row.type],
      documentNumber: row.documentNumber,
      description: row.description,
      debit: row.direction === 'DEBIT' ? row.amount : '0',
      credit: row.direction === 'CREDIT' ? row.amount : '0',
      balance: row.balance.toFixed(2),
      reversed: isReversed(records, row.id),
    })),
  };
}

/**
 * Takes in all open instalments of the account's plans, overdue ones too, whatever the period of
 * the statement. Those of a cancelled plan are PAID or CANCELLED and drop out.
 */
function upcomingInstallments(records: CompanyRecords, accountId: string) {
  const plans = records.paymentPlans.with('currentAccountId', accountId);
  return plans.flatMap((plan) =>
    installmentsOf(records, plan).flatMap(({ id, dueDate, remaining, status }) => {
      const isOpen = status !== 'PAID' && status !== 'CANCELLED';
      const { id: planId, planNumber } = plan;
      return isOpen ? [{ id, planId, planNumber, dueDate, remaining, overdue: status === 'OVERDUE' }] : [];
    }),
  );
}

function accountStatement({ records, param, query }: MemberContext) {
  const account = records.currentAccounts.get(param('id'));
  const { id, code, name, legalName, groupId, taxIdentifier, currency, riskLimit } = account;
  // The flag arrives as text and is kept apart from the period. Only 'true' hides reversed
  // transactions.
  const { hideReversed, ...period } = query(accountStatementQuerySchema);
  // Not bound to the period, so it can differ from the closing balance of a statement that ends
  // earlier.
  const balance = balanceOf(records, id);
  // Open invoices are asked for without the period too. Sales and purchases stay apart for the
  // aging and are joined in the list.
  const receivable = openInvoices(records, 'SALES', id);
  const payable = openInvoices(records, 'PURCHASE', id);
  return {
    account: {
      id,
      code,
      name,
      legalName,
      groupName: records.accountGroups.find(groupId ?? '')?.name,
      taxIdentifier,
      currency,
      riskLimit,
    },
    currentBalance: balance.toFixed(2),
    riskUsage: riskUsageOf(account, balance) ?? 0,
    ...statementOf(records, id, { ...period, hideReversed: hideReversed === 'true' }),
    aging: { receivable: agingOf(receivable), payable: agingOf(payable) },
    openInvoices: [...receivable, ...payable].map(({ document, remaining, daysOverdue }) => ({
      id: document.id,
      documentNumber: document.documentNumber,
      dueDate: document.dueDate ?? document.documentDate,
      remaining: remaining.toFixed(2),
      daysOverdue,
    })),
    upcomingInstallments: upcomingInstallments(records, id),
    cheques: records.cheques
      .with('currentAccountId', id)
      .filter(({ status }) => OPEN_CHEQUE_NOTE_STATUSES.includes(status))
      .map(({ serialNumber, ...cheque }) => ({ ...cheque, number: serialNumber })),
  };
}

export const statementRoutes = [
  get('current-account-summary/:id', requireMember('currentAccount.viewStatement'), accountStatement),
];
