/*
 * Serves sales representatives with their sales, collections and commission. salesRepOf decides
 * whose sale a document is, and the row, the performance report and the deletion all rely on it,
 * so they agree on the answer. The report reads the documents and collections of a period, picks
 * the commission base from them and hides what would give costs away. Sales are assigned when they
 * are read, so changing who looks after an account also moves its past documents that name no
 * representative.
 */
import { z } from 'zod';
import {
  paginationQuerySchema,
  type SalesRepCommissionBasis,
  salesRepCommission,
  salesRepPerformanceQuerySchema,
  salesRepRequestSchema,
} from '@/domain';
import { queryFlag } from '@/domain/core/common/schema';
import { sum, turkishDay } from '@/lib';
import { costOfGoods, currency, invoicesOf, isReturn, monthsOf, signOf } from '../finance/accruals';
import { countedEntries } from '../finance/cash-transactions';
import { groupedBy } from '../grouped-by';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, remove, requireMember } from '../route';
import { now, type Stored } from '../store';
import type { TradeDocument } from '../trade/documents';
import { linkedDocument, netInLira, totalOf, usageOf } from './linked-costs';

export type SalesRep = z.output<typeof salesRepRequestSchema>;

/** Who sold it: the representative that the document names, or who looks after the account. */
export function salesRepOf(
  { salesReps, currentAccounts }: CompanyRecords,
  { salesRepId, currentAccountId }: Pick<TradeDocument, 'salesRepId' | 'currentAccountId'>,
): Stored<SalesRep> | undefined {
  // The one named on the document wins over the one who looks after the account.
  const named = salesReps.find(salesRepId ?? '');
  // Despite the shared name, the account's salesRepId holds the id of a user, while the document's
  // holds that of a representative. Hence the new name and the second search by userId; if several
  // representatives share a user, the first one counts.
  const { salesRepId: userId } = currentAccounts.get(currentAccountId);
  return named ?? (userId ? salesReps.with('userId', userId)[0] : undefined);
}

/**
 * Both days belong to the period.
 */
type Period = { dateFrom: string; dateTo: string };

const salesOf = (records: CompanyRecords, { id }: Stored<SalesRep>, period: Period) =>
  invoicesOf(records, 'SALES', period).filter((document) => salesRepOf(records, document)?.id === id);

/** What came in for the sales of a representative, in lira. */
function collectionsOf(records: CompanyRecords, { id }: Stored<SalesRep>, { dateFrom, dateTo }: Period) {
  return countedEntries(records, records.cashTransactions.with('type', 'COLLECTION')).flatMap((entry) => {
    const { transactionDate: date, tradeDocumentId, amount } = entry;
    const document = records.tradeDocuments.find(tradeDocumentId ?? '');
    // A collection counts through the document it settles. One that is tied to no document belongs
    // to nobody's sales.
    const isOurs = document && salesRepOf(records, document)?.id === id;
    if (!isOurs || date < dateFrom || date > dateTo) return [];
    // Converted at the rate of the document, not at one of the day the money came: 100.00
    // collected for an invoice at 32.5 counts as 3250. Without a rate the amount is taken as it
    // is.
    return [{ date, amount: Number(amount) * Number(document.exchangeRate ?? 1) }];
  });
}

function repRow(rep: Stored<SalesRep>, { records, service }: MemberContext) {
  const today = turkishDay(now());
  // From the first of the current month up to today, so the rate compares a month still running
  // with the target of a whole one.
  const sales = salesOf(records, rep, { dateFrom: `${today.slice(0, 7)}-01`, dateTo: today });
  const sold = total(sales.map(netInLira));
  return {
    ...rep,
    userName: service.nameOf(rep.userId) || null,
    monthNetSales: sold.toFixed(2),
    monthTargetRate: usageOf(sold, rep.monthlyTarget),
  };
}

/** What was sold most, by the key of whatever it is about. */
function topOf<Row extends { amount: number }>(rows: readonly Row[], keyOf: (row: Row) => string) {
  // Sorts the list that map has just made, so the rows passed in keep their order. At most ten
  // groups are left.
  return groupedBy(rows, keyOf)
    .map(([id, group]) => ({ id, group, netSales: totalOf(group) }))
    .sort((a, b) => b.netSales - a.netSales)
    .slice(0, 10);
}

function performance(context: MemberContext) {
  const { records, service, can } = context;
  const rep = records.salesReps.get(context.param('id'));
  const period = context.query(salesRepPerformanceQuerySchema);
  const documents = salesOf(records, rep, period);
  const sales = documents.map((document) => ({
    document,
    date: document.documentDate,
    amount: netInLira(document),
  }));
  const collections = collectionsOf(records, rep, period);
  // The sign lets the cost of returned goods come off again, to match net sales, from which
  // returns are taken as well.
  const cost = total(documents.map((document) => signOf(document) * costOfGoods(records, document)));
  const netSales = totalOf(sales);
  // All three are worked out whatever the representative's own basis is, as the report also shows
  // gross profit and collections by themselves.
  const bases: Record<SalesRepCommissionBasis, number> = {
    NET_SALES: netSales,
    GROSS_PROFIT: total([netSales, -cost]),
    COLLECTIONS: totalOf(collections),
  };
  const base = bases[rep.commissionBasis];
  const months = monthsOf(period);
  // The target is set for a month and grows with the period: 150000 over three months is 450000.
  // Without a target it stays null, which is not the same as a target of 0.
  const target = rep.monthlyTarget ? Number(rep.monthlyTarget) * months.length : null;
  const maySeeCosts = can(['stock.viewCost', 'product.viewCost']);
  // A commission on gross profit would let the reader work out the costs from it, so it is hidden
  // together with its base unless costs may be seen.
  const maySeeBase = rep.commissionBasis !== 'GROSS_PROFIT' || maySeeCosts;
  const lines = documents.flatMap((document) =>
    document.lines.flatMap((line) => {
      // Lines without a known product are left out of the top products; their amounts are still in
      // the net sales.
      const product = records.products.find(line.productId ?? '');
      // A copy of the document with this one line, so that the line goes through the same
      // conversion to lira as a whole document.
      const amount = netInLira({ ...document, lines: [line] });
      return product ? [{ product, amount, quantity: signOf(document) * Number(line.quantity) }] : [];
    }),
  );
  // Goes by the start of the date, so the month has to be written the way dates begin.
  const within = (month: string, amounts: readonly { date: string; amount: number }[]) =>
    totalOf(amounts.filter(({ date }) => date.startsWith(month))).toFixed(2);

  // Hidden figures come in two forms: gross profit and commission turn null, while the cost and
  // the commission base read '0.00'.
  return {
    rep: { ...rep, userName: service.nameOf(rep.userId) || null },
    currency,
    netSales: netSales.toFixed(2),
    returns: Math.abs(totalOf(sales.filter(({ document }) => isReturn(document)))).toFixed(2),
    invoiceCount: documents.filter((document) => !isReturn(document)).length,
    grossProfit: maySeeCosts ? bases.GROSS_PROFIT.toFixed(2) : null,
    cost: maySeeCosts ? cost.toFixed(2) : '0.00',
    collections: bases.COLLECTIONS.toFixed(2),
    commission: maySeeBase ? salesRepCommission(base, rep.commissionRate).toFixed(2) : null,
    commissionBase: maySeeBase ? base.toFixed(2) : '0.00',
    target: target?.toFixed(2) ?? null,
    targetRate: usageOf(netSales, target?.toFixed(2)),
    months: months.map(({ month }) => ({
      month,
      netSales: within(month, sales),
      collections: within(month, collections),
    })),
    topAccounts: topOf(sales, ({ document }) => document.currentAccountId).map(({ id, group, netSales }) => {
      const { code, name } = records.currentAccounts.get(id);
      // Returns lower the net sales of an account but are not counted: three invoices and one
      // return show as 3.
      const invoiceCount = group.filter(({ document }) => !isReturn(document)).length;
      return { id, code, name, invoiceCount, netSales: netSales.toFixed(2) };
    }),
    topProducts: topOf(lines, ({ product }) => product.id).map(({ id, group, netSales }) => {
      const { code, name } = records.products.get(id);
      // Quantities are not money, so they are not cut to two decimals.
      const quantity = String(sum(group.map((line) => line.quantity)));
      return { id, code, name, quantity, netSales: netSales.toFixed(2) };
    }),
    documents: documents.map((document) => linkedDocument(records, document)).reverse(),
  };
}

/**
 * Shared by the list and the report, so whoever can open one can open the other.
 */
const readers = ['sales.view', 'purchase.view', 'currentAccount.view'] as const;

export const salesRepRoutes = [
  ...resource('sales-reps', {
    collection: ({ salesReps }) => salesReps,
    view: repRow,
    can: { read: readers, write: 'sales.manage' },
    query: z.object({ ...paginationQuerySchema.shape, includeInactive: queryFlag() }),
    paged: false,
    filters: { includeInactive: ({ isActive }, all) => all || isActive },
    sortBy: ({ code }) => code,
    create: salesRepRequestSchema,
    update: salesRepRequestSchema,
    updateMethod: 'PUT',
    unique: 'code',
  }),
  get('sales-reps/:id/performance', requireMember(readers), performance),
  remove('sales-reps/:id', requireMember('sales.manage'), ({ records, param }) => {
    const { id } = records.salesReps.get(param('id'));
    // Asks salesRepOf instead of comparing salesRepId. A representative whom no document names may
    // still own sales through an account, and deleting them would leave those sales with nobody.
    const deactivated = records.tradeDocuments.all().some((one) => salesRepOf(records, one)?.id === id);
    if (deactivated) records.salesReps.update(id, { isActive: false });
    else records.salesReps.delete(id);
    // Tells the caller which of the two happened: true means that the representative was kept but
    // made inactive.
    return { deactivated };
  }),
];
