/*
 * Gives three reports on money: the transactions of current accounts with a running balance, and
 * the balances of bank and of cash accounts. The last two come from accountBalances, which takes
 * the kind of account and varies the labels and the bank column by it. Amounts stay in the
 * currency of their account, which the row names in its currency field. Balances of bank and cash
 * accounts are converted to lira as well, because that is what can be added up across accounts.
 */
import {
  CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS,
  type CurrentAccountTransactionType,
  type ReportColumn,
} from '@/domain';
import { sum } from '@/lib';
import { isInGroup } from '../../current-accounts/groups';
import { inPeriod, withBalances } from '../../current-accounts/ledger';
import { type CashAccount, netOf } from '../../finance/cash';
import { convert } from '../../finance/rates';
import { withoutUndone } from '../../undoing';
import { type BusinessReport, isAsked, isFound, money, single, subtitle, text, title } from './report';

/**
 * The order of the tests matters: a type with RETURN in it is INVOICE even if it begins with
 * PAYMENT. A type that fits no pattern is OTHER.
 */
function groupOf(type: CurrentAccountTransactionType) {
  if (/INVOICE|RETURN/.test(type)) return 'INVOICE';
  if (/^(COLLECTION|PAYMENT)/.test(type)) return 'CASH';
  return /^(CHECK|PROMISSORY)/.test(type) ? 'CHEQUE' : 'OTHER';
}

/**
 * Names the row's field that holds the currency, so rows in different currencies can share a
 * column.
 */
const inOwnCurrency = (column: ReportColumn): ReportColumn => ({ ...column, currencyKey: 'currency' });

export const currentAccountMovements: BusinessReport = ({ records, query }) => {
  const { groupId, branchId, search, type = 'ALL', direction = 'ALL' } = query;
  const accounts = records.currentAccounts
    .all()
    .filter((account) => isInGroup(records, account, groupId) && isAsked(branchId, account.branchId));
  const rows = accounts.flatMap((account) => {
    const { opening, transactions } = inPeriod(records, account.id, query);
    // Balances are worked out over the whole period before the filter, so a shown row keeps the
    // account's real balance even when entries around it are hidden. Filtering first would make
    // the balance depend on the search.
    return withBalances(transactions, opening)
      .filter(
        (entry) =>
          (type === 'ALL' || type === groupOf(entry.type)) &&
          (direction === 'ALL' || direction === entry.direction) &&
          isFound(search, account.code, account.name, entry.description),
      )
      .map((entry) => ({
        id: account.id,
        name: account.name,
        code: account.code,
        date: entry.date,
        type: CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS[entry.type],
        description: entry.description,
        debit: entry.direction === 'DEBIT' ? Number(entry.amount) : null,
        credit: entry.direction === 'CREDIT' ? Number(entry.amount) : null,
        balance: entry.balance,
        currency: account.currency,
      }));
  });
  // Rows were gathered account by account and are now put newest day first. The sort is stable, so
  // entries of one day keep the order in which they were gathered.
  return {
    columns: [
      title('name', 'Cari', 'currentAccount'),
      { ...text('code', 'Cari kodu'), mobile: 'hidden' },
      subtitle('date', 'Tarih', 'date'),
      subtitle('type', 'Hareket türü'),
      subtitle('description', 'Açıklama'),
      inOwnCurrency(money('debit', 'Borç')),
      inOwnCurrency(money('credit', 'Alacak')),
      single(inOwnCurrency(money('balance', 'Bakiye'))),
    ],
    rows: rows.sort((a, b) => b.date.localeCompare(a.date)),
  };
};

const accountBalances =
  (kind: CashAccount['kind']): BusinessReport =>
  ({ records, query }) => {
    const { dateFrom, dateTo, includeInactive } = query;
    const accounts = records.cashAccounts
      .with('kind', kind)
      .filter(({ isActive }) => isActive || includeInactive);
    const rows = accounts.map((account) => {
      // Reaches back to the beginning, not to dateFrom, because the opening and closing balances
      // need the entries before the period.
      const until = records.cashTransactions
        .with('cashAccountId', account.id)
        .filter(({ transactionDate }) => transactionDate <= dateTo);
      // Undone entries are left out of the money in and out, while the opening and closing
      // balances are net of the full list.
      const within = withoutUndone(until.filter(({ transactionDate }) => transactionDate >= dateFrom));
      // Money going out nets below 0, so the absolute value lets both columns show positive
      // amounts. With 500 from before, 100 in and 40 out, the row reads 500, 100, 40 and 560.
      const moved = (side: 'IN' | 'OUT') =>
        Math.abs(netOf(within.filter(({ direction }) => direction === side)));
      const closing = netOf(until);
      return {
        id: account.id,
        name: account.name,
        bank: account.bankName,
        currency: account.currency,
        opening: netOf(until.filter(({ transactionDate }) => transactionDate < dateFrom)),
        in: moved('IN'),
        out: moved('OUT'),
        closing,
        inLira: convert(records, closing, { from: account.currency, day: dateTo }),
      };
    });
    // Accounts without a rate count as 0 in the lira total; the notes name them so that the reader
    // knows what the total lacks.
    const withoutRate = rows.filter(({ inLira }) => inLira === undefined);
    return {
      columns: [
        title('name', kind === 'BANK' ? 'Banka hesabı' : 'Kasa', 'cashAccount'),
        ...(kind === 'BANK' ? [subtitle('bank', 'Banka')] : []),
        subtitle('currency', 'Döviz'),
        inOwnCurrency(money('opening', 'Devir')),
        inOwnCurrency(money('in', 'Giriş')),
        inOwnCurrency(money('out', 'Çıkış')),
        inOwnCurrency(money('closing', 'Bakiye')),
        money('inLira', 'TL karşılığı'),
      ],
      rows,
      summary: [
        { label: 'Toplam (TL karşılığı)', type: 'money', value: sum(rows.map(({ inLira }) => inLira ?? 0)) },
      ],
      notes: withoutRate.map(({ name }) => `${name}: kur bulunamadığı için TL toplamına katılmadı.`),
    };
  };

export const bankBalances = accountBalances('BANK');
export const cashBalances = accountBalances('CASH');
