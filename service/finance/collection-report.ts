/*
 * Reports the payments of a period by current account and payment channel, in one currency of the
 * caller's choice. Settlements are filtered, converted at the day of each payment and then summed
 * for each account and overall. Payments that cannot be converted stay out of the sums and are
 * counted apart.
 */
import { collectionReportQuerySchema, currencyCodeSchema, PAYMENT_CHANNELS } from '@/domain';
import { invalid } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import type { CashTransaction } from './cash';
import { settlements } from './cash-transactions';
import { convert } from './rates';

/**
 * A payment without a channel gets one from its account: 'CASH' for a cash account, 'TRANSFER' for
 * other kinds.
 */
const channelOf = ({ cashAccounts }: CompanyRecords, { channel, cashAccountId }: CashTransaction) =>
  channel ?? (cashAccounts.get(cashAccountId).kind === 'CASH' ? 'CASH' : 'TRANSFER');

function report({ records, query }: MemberContext) {
  const { dateFrom, dateTo, type, reportCurrency, currentAccountId } = query(collectionReportQuerySchema);
  // Checked before the conversions, so an unknown currency is refused instead of leaving each
  // payment unconverted.
  if (!currencyCodeSchema.safeParse(reportCurrency).success) {
    throw invalid(`${reportCurrency} bilinen bir para birimi değil.`);
  }
  const found = settlements(records, type)
    .filter(
      (one) =>
        one.transactionDate >= dateFrom &&
        one.transactionDate <= dateTo &&
        (!currentAccountId || one.currentAccountId === currentAccountId),
    )
    .map((one) => ({
      accountId: one.currentAccountId ?? '',
      channel: channelOf(records, one),
      amount: convert(records, Number(one.amount), {
        from: records.cashAccounts.get(one.cashAccountId).currency,
        to: reportCurrency,
        day: one.transactionDate,
      }),
    }));
  // Drops what has no amount in the report currency. With 10 found and 8 converted, `unconverted`
  // is 2 and the counts add up to 8.
  const entries = found.flatMap(({ amount, ...entry }) => (amount === undefined ? [] : { ...entry, amount }));
  // Without an account it sums all entries, which gives the bottom line from the same code as the
  // rows.
  const totalsOf = (accountId?: string) => {
    const own = accountId ? entries.filter((entry) => entry.accountId === accountId) : entries;
    const sumOf = (channel?: string) =>
      total(own.flatMap((entry) => (!channel || entry.channel === channel ? entry.amount : []))).toFixed(2);
    // Channels keep the order of PAYMENT_CHANNELS, and those without a payment are left out.
    const used = PAYMENT_CHANNELS.filter((channel) => own.some((entry) => entry.channel === channel));
    return {
      byChannel: Object.fromEntries(used.map((channel) => [channel, sumOf(channel)])),
      count: own.length,
      total: sumOf(),
    };
  };
  return {
    reportCurrency,
    unconverted: found.length - entries.length,
    rows: [...new Set(entries.map(({ accountId }) => accountId))]
      .map((id) => {
        const { code, name } = records.currentAccounts.get(id);
        return { currentAccountId: id, code, name, ...totalsOf(id) };
      })
      .sort((a, b) => Number(b.total) - Number(a.total)),
    totals: totalsOf(),
  };
}

export const collectionReportRoutes = [
  get('operations-reports/collections', requireMember('cash.view'), report),
];
