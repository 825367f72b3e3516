import { addMonths, roundHalfUp, turkishDay } from '@/lib';
import { monthsOf, netAmount, signOf } from '../finance/accruals';
import { countedEntries } from '../finance/cash-transactions';
import { convert } from '../finance/rates';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import type { TradeDocument } from '../trade/documents';

export const totalOf = (amounts: readonly { amount: number }[]) => total(amounts.map(({ amount }) => amount));

/** What was spent on a department or a project, in lira and without VAT, but for what was taken back. */
export function expensesOf(records: CompanyRecords, link: 'departmentId' | 'projectId', id: string) {
  const { cashTransactions, cashAccounts, incomeExpenseCategories } = records;
  const expenses = cashTransactions.with(link, id).filter(({ type }) => type === 'EXPENSE');
  return countedEntries(records, expenses).map(
    ({ cashAccountId, transactionDate: date, amount, taxAmount, categoryId }) => {
      const { currency: from } = cashAccounts.get(cashAccountId);
      const net = Number(amount) - Number(taxAmount ?? 0);
      return {
        date,
        amount: convert(records, net, { from, day: date }) ?? 0,
        category: incomeExpenseCategories.find(categoryId ?? '')?.name,
      };
    },
  );
}

/** What an invoice comes to in lira, without VAT; a return counts as less. */
export const netInLira = (document: TradeDocument) =>
  signOf(document) * netAmount(document.lines) * Number(document.exchangeRate ?? 1);

/** A document as the card that it counts towards lists it. */
export const linkedDocument = ({ currentAccounts }: CompanyRecords, document: Stored<TradeDocument>) => ({
  id: document.id,
  documentNumber: document.documentNumber,
  accountName: currentAccounts.get(document.currentAccountId).name,
  documentDate: document.documentDate,
  kind: document.kind,
  net: netAmount(document.lines).toFixed(2),
  currency: document.currency,
});

/** In percent; nothing without a plan. */
export const usageOf = (spent: number, planned: string | null | undefined) =>
  Number(planned) > 0 ? roundHalfUp((100 * spent) / Number(planned), 1) : null;

/** This month and the eleven before it. */
export function lastTwelveMonths() {
  const today = turkishDay(now());
  return monthsOf({ dateFrom: `${addMonths(today, -11).slice(0, 7)}-01`, dateTo: today });
}
