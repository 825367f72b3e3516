/*
 * Sums up the sales of each channel over a period and adds the totals of the company. Orders are
 * picked by their day, cancelled and returned ones are only counted, and the rest make up the
 * gross from which the commission is taken. Amounts stay numbers until every sum is done and
 * become strings at the end.
 */
import { ecommerceReportQuerySchema } from '@/domain';
import { turkishDay } from '@/lib';
import { total } from '../money';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { commissionOf, totalOf } from './orders';

/** What each channel has sold, from the first of the month until today unless a period is asked for. */
function report({ records, query }: MemberContext) {
  const today = turkishDay(now());
  // Each end of the period has its own default. The days are compared as text, with both ends
  // included.
  const { from = `${today.slice(0, 7)}-01`, to = today } = query(ecommerceReportQuerySchema);
  const figures = records.ecommerceChannels.all().map(({ id, name, platform, commissionRate }) => {
    const orders = records.ecommerceOrders
      .with('channelId', id)
      .filter(({ orderDate }) => orderDate >= from && orderDate <= to);
    const cancelledCount = orders.filter(({ status }) => status === 'CANCELLED').length;
    const returnedCount = orders.filter(({ status }) => status === 'RETURNED').length;
    const sold = orders.filter(({ status }) => status !== 'CANCELLED' && status !== 'RETURNED');
    const gross = total(sold.map(totalOf));
    // Taken once on the channel's whole gross, not order by order, so it can differ slightly from
    // the sum of the commissions on the order cards.
    const commission = commissionOf(gross, commissionRate);
    const channel = { id, name, platform };
    return { channel, orderCount: sold.length, gross, commission, cancelledCount, returnedCount };
  });

  // Also used for the totals: 1000 with a commission of 100 and 500 with 100 give a net of
  // 1300.00.
  const amounts = ({ gross, commission }: { gross: number; commission: number }) => ({
    gross: gross.toFixed(2),
    commission: commission.toFixed(2),
    net: (gross - commission).toFixed(2),
  });
  // Looks at all orders of all channels, whatever period was asked for.
  const waiting = records.ecommerceOrders
    .all()
    .filter(({ status }) => status === 'NEW' || status === 'PREPARING');
  return {
    from,
    to,
    totals: {
      orderCount: figures.reduce((count, row) => count + row.orderCount, 0),
      ...amounts({
        gross: total(figures.map(({ gross }) => gross)),
        commission: total(figures.map(({ commission }) => commission)),
      }),
    },
    awaitingShipment: waiting.length,
    rows: figures.map((row) => ({ ...row, ...amounts(row) })),
  };
}

export const reportRoutes = [get('ecommerce/report', requireMember('ecommerce.view'), report)];
