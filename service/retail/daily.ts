/*
 * Works out the closing figures of one shop day from two lists of the same shape, the day's
 * receipts and its refunds. Refunds come with negative amounts, so one addition over both gives
 * the net figures. Nothing is stored: each call reads the records afresh, and a receipt cancelled
 * later changes the figures of the day it was sold on.
 */
import { retailDayQuerySchema } from '@/domain';
import { turkishDay } from '@/lib';
import { total } from '../money';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { refundsOf, salesOf } from './sales';

/** Adds rows up by their `key`, the largest total first. */
function byTotal<Row extends { key: string; name: string; count: number; total: number }>(rows: Row[]) {
  // The first row of a key gives the group its name; later ones only add to count and total.
  const groups = new Map<string, Pick<Row, 'key' | 'name' | 'count' | 'total'>>();
  for (const { key, name, count, total: amount } of rows) {
    const group = groups.get(key) ?? { key, name, count: 0, total: 0 };
    groups.set(key, { ...group, count: group.count + count, total: total([group.total, amount]) });
  }
  return [...groups.values()].sort((a, b) => b.total - a.total);
}

/** The end of a day: what was sold and taken in, less what was refunded, and without cancelled receipts. */
function summary({ service, records, query }: MemberContext) {
  // Without a date in the query the day is today in Türkiye by the service's own clock.
  const { date = turkishDay(now()) } = query(retailDayQuerySchema);
  const all = salesOf(service, records, date);
  const sales = all.filter(({ cancelled }) => !cancelled);
  const refunds = refundsOf(service, records, date);
  // Sales must stand before refunds: `byCashier` takes an index below `sales.length` for a
  // receipt. A refund thus lowers a cashier's total but doesn't count as a sale.
  const entries = [...sales, ...refunds];
  const sumOf = (amountOf: (entry: (typeof entries)[number]) => number) => total(entries.map(amountOf));
  const turnover = sumOf((entry) => Number(entry.total));
  return {
    date,
    total: turnover.toFixed(2),
    saleCount: sales.length,
    cancelledCount: all.length - sales.length,
    cash: sumOf(({ cashAmount, changeAmount }) => Number(cashAmount) - Number(changeAmount)).toFixed(2),
    card: sumOf(({ cardAmount }) => Number(cardAmount)).toFixed(2),
    averageBasket: (sales.length > 0 ? turnover / sales.length : 0).toFixed(2),
    taxTotal: sumOf(({ taxTotal }) => Number(taxTotal)).toFixed(2),
    byCashier: byTotal(
      entries.map((entry, index) => ({
        key: entry.createdBy ?? '',
        name: entry.cashierName,
        count: index < sales.length ? 1 : 0,
        total: Number(entry.total),
      })),
    ).map(({ key, total, ...cashier }) => ({ ...cashier, cashierId: key, total: total.toFixed(2) })),
    topProducts: byTotal(
      entries.flatMap(({ lines }) =>
        lines.map(({ productId, description, quantity, lineTotal }) => ({
          key: productId,
          name: description,
          count: Number(quantity),
          total: Number(lineTotal),
        })),
      ),
    )
      // Others have all come back.
      .filter(({ count }) => count > 0)
      .slice(0, 10)
      .map(({ key, name, count, total }) => ({
        productId: key,
        name,
        quantity: String(count),
        total: total.toFixed(2),
      })),
  };
}

export const retailDayRoutes = [get('retail/daily', requireMember('retail.sell'), summary)];
