/*
 * Picks incomes and expenses out of the cash transactions and offers them as a summary and as a
 * searchable list. The summary rests on incomeAndExpenses, which leaves out reversed entries and
 * those outside the range, and it adds up lira accounts only. The list goes its own way from the
 * raw transactions, so it also shows reversed entries, marked as such, and other currencies.
 */
import { type DateRangeQuery, dateRangeQuerySchema, incomeExpenseListQuerySchema } from '@/domain';
import { groupedBy } from '../grouped-by';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { matching, Page, type Stored } from '../store';
import { type CashTransaction, isCashReversed } from './cash';
import { countedEntries } from './cash-transactions';

/**
 * Narrows the type so that an entry can be grouped and labelled by these two kinds without further
 * checks.
 */
type IncomeExpenseEntry = Stored<CashTransaction> & { type: 'INCOME' | 'EXPENSE' };

const isIncomeExpense = (entry: Stored<CashTransaction>): entry is IncomeExpenseEntry =>
  entry.type === 'INCOME' || entry.type === 'EXPENSE';

/** The incomes and expenses of a period that nobody has taken back, in every currency. */
export const incomeAndExpenses = (records: CompanyRecords, { dateFrom, dateTo }: DateRangeQuery) =>
  countedEntries(records, records.cashTransactions.all().filter(isIncomeExpense)).filter(
    ({ transactionDate }) => transactionDate >= dateFrom && transactionDate <= dateTo,
  );

const currency = 'TRY';

export const withoutCategory = 'Kategorisiz';

/** In lira, without what stands in other currencies. */
function incomeExpenseSummary(records: CompanyRecords, range: DateRangeQuery) {
  const { cashAccounts, incomeExpenseCategories } = records;
  // Kept in full beside the lira entries, because the difference in length gives the count of
  // entries in other currencies.
  const all = incomeAndExpenses(records, range);
  const entries = all.filter(({ cashAccountId }) => cashAccounts.get(cashAccountId).currency === currency);
  // Amounts are stored as text and have to become numbers before they are added.
  const sumOf = (some: readonly CashTransaction[]) => total(some.map(({ amount }) => Number(amount)));
  const ofType = (type: IncomeExpenseEntry['type']) => entries.filter((entry) => entry.type === type);
  const [income, expense] = [sumOf(ofType('INCOME')), sumOf(ofType('EXPENSE'))];

  // Each kind is grouped by itself, so a category used for both gives two rows, one for income and
  // one for expense.
  const byCategory = (['INCOME', 'EXPENSE'] as const).flatMap((kind) =>
    groupedBy(ofType(kind), ({ categoryId }) => categoryId).map(([categoryId, group]) => {
      // An entry without a category gets the general name, and so does one whose category can't be
      // found. They remain separate rows, as grouping goes by id.
      const name = incomeExpenseCategories.find(categoryId ?? '')?.name ?? withoutCategory;
      return { kind, categoryId, name, count: group.length, total: sumOf(group) };
    }),
  );
  // The rows are sorted while their totals are still numbers, and turned into text after that.
  // Income of 500.00 and expenses of 120.00 give a net of 380.00.
  return {
    currency,
    income: income.toFixed(2),
    expense: expense.toFixed(2),
    net: total([income, -expense]).toFixed(2),
    expenseTax: total(ofType('EXPENSE').map(({ taxAmount }) => Number(taxAmount ?? 0))).toFixed(2),
    byCategory: byCategory
      .sort((a, b) => b.total - a.total)
      .map((category) => ({ ...category, total: category.total.toFixed(2) })),
    otherCurrencyCount: all.length - entries.length,
  };
}

function list({ records, query }: MemberContext) {
  const rows = records.cashTransactions
    .all()
    .filter(isIncomeExpense)
    .map((entry) => {
      // The entry has no currency of its own; the row takes it from the account.
      const cashAccount = records.cashAccounts.get(entry.cashAccountId);
      const receipt = records.files.find(entry.attachmentFileId ?? '');
      return {
        ...entry,
        kind: entry.type,
        category: records.incomeExpenseCategories.find(entry.categoryId ?? '') ?? null,
        cashAccount,
        currency: cashAccount.currency,
        attachment: receipt ? { originalName: receipt.name } : null,
        taxAmount: entry.taxAmount ?? '0.00',
        isReversed: isCashReversed(records, entry.id),
      };
    });
  const asked = query(incomeExpenseListQuerySchema);
  const found = matching(rows, asked, {
    search: ({ description, category }) => [description, category?.name],
    filters: {
      // The word none asks for entries without a category, which have no id to ask for.
      categoryId: ({ categoryId }, id) => (categoryId ?? 'none') === id,
      dateFrom: ({ transactionDate }, from) => transactionDate >= from,
      dateTo: ({ transactionDate }, to) => transactionDate <= to,
    },
    // The negated time gives later days smaller numbers, so ascending order shows the newest
    // first.
    sortBy: ({ transactionDate }) => -Date.parse(transactionDate),
  });
  return new Page(found, asked);
}

export const incomeExpenseRoutes = [
  get('income-expense/summary', requireMember('cash.view'), ({ records, query }) =>
    incomeExpenseSummary(records, query(dateRangeQuerySchema)),
  ),
  get('income-expense/transactions', requireMember('cash.view'), list),
];
