import {
  calcTradeTotals,
  type DateRangeQuery,
  expenseVoucherTotals,
  type IncomeExpenseKind,
  LOAN_CASH_TRANSACTION_TYPES,
  TRADE_DOCUMENT_KIND_META,
  type TradeSide,
} from '@/domain';
import { addMonths, sum } from '@/lib';
import { principalIn } from '../cards/loans';
import { countedDays } from '../company/fiscal-periods';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import type { TradeDocument } from '../trade/documents';
import type { CashTransaction } from './cash';
import { countedEntries } from './cash-transactions';
import { incomeAndExpenses, withoutCategory } from './income-expense';

/** Reports are in lira and only count what stands in other currencies. */
export const currency = 'TRY';

/** The posted invoices and returns among some documents, and what cancels those of a closed period. */
export const countedInvoices = (documents: readonly Stored<TradeDocument>[]) =>
  documents
    .filter(({ kind }) => TRADE_DOCUMENT_KIND_META[kind].category === 'INVOICE')
    .flatMap((document) =>
      countedDays(document, document.status === 'POSTED').map(({ day, sign }) =>
        sign > 0 ? document : { ...document, documentDate: day, isReversal: true },
      ),
    );

/** Those of one side in a period, in every currency. */
export const invoicesOf = (
  { tradeDocuments }: CompanyRecords,
  side: TradeSide,
  { dateFrom, dateTo }: DateRangeQuery,
) =>
  countedInvoices(tradeDocuments.all()).filter(
    ({ kind, documentDate }) =>
      TRADE_DOCUMENT_KIND_META[kind].side === side && documentDate >= dateFrom && documentDate <= dateTo,
  );

/** Whether it takes back a sale or purchase; what cancels an invoice does so, too. */
export const isReturn = ({ kind, isReversal = false }: TradeDocument) =>
  TRADE_DOCUMENT_KIND_META[kind].isReturn !== isReversal;

/** Returns count as less. */
export const signOf = (document: TradeDocument) => (isReturn(document) ? -1 : 1);

/** Without VAT. */
export function netAmount(lines: TradeDocument['lines']): number {
  const { subtotal, discountTotal } = calcTradeTotals(lines);
  return subtotal - discountTotal;
}

/** Whether the warehouse keeps what a line is about; anything else is used up as it is bought. */
export const isStocked = ({ products }: CompanyRecords, { productId }: { productId?: string | null }) =>
  products.find(productId ?? '')?.type === 'STOCKED';

/** The waybills that have moved goods of an invoice before it was written. */
export function waybillsOf({ tradeDocuments }: CompanyRecords, { consignmentId, sourceId }: TradeDocument) {
  const source = tradeDocuments.find(sourceId ?? '');
  const earlier = consignmentId
    ? tradeDocuments.with('consignmentId', consignmentId)
    : source
      ? [source]
      : [];
  return earlier.filter(({ kind }) => TRADE_DOCUMENT_KIND_META[kind].category === 'DELIVERY');
}

/** What has moved the goods of a document: itself, or the order or repair that it was written for. */
export function moverOf({ ecommerceOrders, serviceTickets }: CompanyRecords, { id }: Stored<TradeDocument>) {
  const [order] = ecommerceOrders.with('tradeDocumentId', id);
  const [ticket] = serviceTickets.with('tradeDocumentId', id);
  return (order ?? ticket)?.id ?? id;
}

/** What the goods of each line of an invoice have cost, whatever had moved them. */
export function costsOfLines(records: CompanyRecords, document: Stored<TradeDocument>): number[] {
  const movedBy = (id: string) =>
    records.stockMovements
      .with('referenceId', id)
      .filter(({ reversalOfId }) => !reversalOfId)
      .flatMap(({ lines }) => lines);
  const waybills = waybillsOf(records, document);
  return document.lines.map(({ sourceLineId, productId, productVariantId, quantity }) => {
    const waybill = waybills.find(({ lines }) => lines.some(({ id }) => id === sourceLineId));
    const goods = movedBy(waybill?.id ?? moverOf(records, document)).filter(
      (line) => line.productId === productId,
    );
    const moved = goods.find((line) => line.productVariantId === productVariantId) ?? goods[0];
    return Number(quantity) * Number(moved?.unitCost ?? 0);
  });
}

export const costOfGoods = (records: CompanyRecords, document: Stored<TradeDocument>) =>
  sum(costsOfLines(records, document));

/** What was earned or spent without an invoice, and the line of a budget or report that it belongs to. */
type Accrual = { date: string; kind: IncomeExpenseKind; line: string; amount: number };

/** The lines beside the categories. */
export const OTHER_LINES: Record<string, { kind: IncomeExpenseKind; name: string }> = {
  OTHER_INCOME: { kind: 'INCOME', name: withoutCategory },
  OTHER_EXPENSE: { kind: 'EXPENSE', name: withoutCategory },
  LOAN_COSTS: { kind: 'EXPENSE', name: 'Kredi faiz ve masrafları' },
};

export const nameOfLine = ({ incomeExpenseCategories }: CompanyRecords, line: string): string =>
  (incomeExpenseCategories.find(line) ?? OTHER_LINES[line])?.name ?? withoutCategory;

/** What loans have cost, in every currency: all that was paid beyond the loan itself. */
function loanCosts(records: CompanyRecords, { dateFrom, dateTo }: DateRangeQuery) {
  return countedEntries(
    records,
    LOAN_CASH_TRANSACTION_TYPES.flatMap((type) => [...records.cashTransactions.with('type', type)]),
  )
    .filter(({ transactionDate }) => transactionDate >= dateFrom && transactionDate <= dateTo)
    .map((entry) => {
      const amount = Number(entry.amount);
      const beyond = total([Math.abs(amount), -Number(principalIn(records, entry))]);
      return { ...entry, cost: Math.sign(amount) * (entry.direction === 'OUT' ? beyond : -beyond) };
    })
    .filter(({ cost }) => cost !== 0);
}

/** How many incomes, expenses and costs of loans stand in other currencies. */
export function countForeignAccruals(records: CompanyRecords, range: DateRangeQuery): number {
  const entries = [...incomeAndExpenses(records, range), ...loanCosts(records, range)];
  return entries.filter((entry) => !isInLira(records, entry)).length;
}

const isInLira = ({ cashAccounts }: CompanyRecords, { cashAccountId }: CashTransaction) =>
  cashAccounts.get(cashAccountId).currency === currency;

/** The incomes and expenses in lira for which there is no invoice, without VAT. */
export function accruals(records: CompanyRecords, range: DateRangeQuery): Accrual[] {
  const { expenseVouchers } = records;
  // A voucher is an expense by its lines, whenever and however it is paid.
  const booked = incomeAndExpenses(records, range).filter(
    (entry) => isInLira(records, entry) && expenseVouchers.with('number', entry.documentNumber).length === 0,
  );
  const vouchers = expenseVouchers.all().flatMap((voucher) =>
    countedDays(voucher, voucher.status === 'POSTED')
      .filter(({ day }) => day >= range.dateFrom && day <= range.dateTo)
      .map((counted) => ({ ...voucher, ...counted })),
  );
  return [
    ...booked.map(({ transactionDate: date, type: kind, categoryId, amount, taxAmount }) => ({
      date,
      kind,
      line: categoryId ?? `OTHER_${kind}`,
      amount: Number(amount) - Number(taxAmount ?? 0),
    })),
    ...vouchers.map(({ day: date, sign, categoryId, lines, withholdingRate, amountBasis }) => {
      const { lineAmounts } = expenseVoucherTotals(lines, withholdingRate, amountBasis);
      const usedUp = lineAmounts.filter((_, index) => !isStocked(records, lines[index] ?? {}));
      return {
        date,
        kind: 'EXPENSE' as const,
        line: categoryId ?? 'OTHER_EXPENSE',
        amount: sign * sum(usedUp),
      };
    }),
    ...loanCosts(records, range)
      .filter((entry) => isInLira(records, entry))
      .map(({ transactionDate: date, cost }) => ({
        date,
        kind: 'EXPENSE' as const,
        line: 'LOAN_COSTS',
        amount: cost,
      })),
  ];
}

/** The part of a period that lies in each of its months, by "YYYY-MM". */
export function monthsOf({ dateFrom, dateTo }: DateRangeQuery) {
  const months: ({ month: string } & DateRangeQuery)[] = [];
  for (let first = `${dateFrom.slice(0, 7)}-01`; first <= dateTo; first = addMonths(first, 1)) {
    const month = first.slice(0, 7);
    const last = `${month}-31`;
    months.push({
      month,
      dateFrom: first > dateFrom ? first : dateFrom,
      dateTo: last < dateTo ? last : dateTo,
    });
  }
  return months;
}
