import type { z } from 'zod';
import {
  currencyRateListQuerySchema,
  type DecimalString,
  fetchTcmbRatesRequestSchema,
  roundMoney,
  TRACKED_CURRENCIES,
  upsertCurrencyRateRequestSchema,
} from '@/domain';
import { addDays, daysBetween, isoWeekday, turkishDay } from '@/lib';
import { exchangeRates } from '../history';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { get, post, requireMember } from '../route';
import { derived, now, type Stored } from '../store';

/** What a unit of a currency is worth in lira on a day. */
export type CurrencyRate = {
  currency: string;
  rateDate: string;
  source: 'TCMB' | 'MANUAL';
  buying: DecimalString;
  selling: DecimalString;
};

const usualRates: Record<(typeof TRACKED_CURRENCIES)[number], number> = {
  USD: Number(exchangeRates.USD),
  EUR: Number(exchangeRates.EUR),
  GBP: 55.4,
  CHF: 51.6,
  JPY: 0.2765,
  SAR: 11.06,
  AUD: 27.3,
  CAD: 29.85,
  RUB: 0.512,
  CNY: 5.83,
};

/** The central bank publishes no rates on weekends; the last ones count until it does. */
const lastBulletinDay = (day: string) => addDays(day, -Math.max(0, isoWeekday(day) - 5));

/** What the central bank published on a day: never far from the usual rates, and never the same. */
const bulletinOf = (rateDate: string): CurrencyRate[] =>
  TRACKED_CURRENCIES.map((currency, index) => {
    const drift = 0.01 * Math.sin(daysBetween('2020-01-01', rateDate) / 9 + index);
    const selling = usualRates[currency] * (1 + drift);
    return {
      currency,
      rateDate,
      source: 'TCMB',
      buying: (selling * 0.998).toFixed(4),
      selling: selling.toFixed(4),
    };
  });

const keepRate = ({ currencyRates }: CompanyRecords, rate: CurrencyRate, earlier?: Stored<CurrencyRate>) =>
  earlier ? currencyRates.update(earlier.id, rate) : currencyRates.create(rate);

/** Stores the rates that held on a day, but for those that somebody has entered for it. */
export function fetchBulletin(records: CompanyRecords, day = turkishDay(now())) {
  const bulletinDate = lastBulletinDay(day);
  const known = new Map(
    records.currencyRates.with('rateDate', bulletinDate).map((rate) => [rate.currency, rate]),
  );
  const published = bulletinOf(bulletinDate).filter(
    ({ currency }) => known.get(currency)?.source !== 'MANUAL',
  );
  for (const rate of published) keepRate(records, rate, known.get(rate.currency));
  return { bulletinDate, saved: published.length };
}

/** Stores a rate that somebody enters. One that the central bank has published stays. */
export function enterRate(
  records: CompanyRecords,
  request: z.output<typeof upsertCurrencyRateRequestSchema>,
) {
  const { currency, rateDate } = request;
  const earlier = records.currencyRates.with('rateDate', rateDate).find((rate) => rate.currency === currency);
  if (earlier?.source === 'TCMB') {
    throw conflict(`${currency} için bu günün TCMB kuru var; elle girilen kur onun üzerine yazılmaz.`);
  }
  return keepRate(records, { ...request, source: 'MANUAL' }, earlier);
}

/** The rates of each currency, the newest first. */
const byCurrency = derived((rates: readonly Stored<CurrencyRate>[]) => {
  const newestFirst = [...rates].sort((a, b) => b.rateDate.localeCompare(a.rateDate));
  return new Map(
    [...new Set(rates.map(({ currency }) => currency))].map((currency) => [
      currency,
      newestFirst.filter((rate) => rate.currency === currency),
    ]),
  );
});

/** The rate that held on a day, or holds today: the last one for a day until then. */
export const rateOn = ({ currencyRates }: CompanyRecords, currency: string, day = turkishDay(now())) =>
  byCurrency(currencyRates)
    .get(currency)
    ?.find(({ rateDate }) => rateDate <= day);

type Exchange = { from: string; to?: string; day?: string };

/** What a unit of a currency is worth in another, at the selling rates of a day; undefined where one of them is missing. */
export function rateBetween(records: CompanyRecords, { from, to = 'TRY', day }: Exchange) {
  const liraFor = (currency: string) =>
    currency === 'TRY' ? 1 : Number(rateOn(records, currency, day)?.selling);
  const rate = liraFor(from) / liraFor(to);
  return Number.isNaN(rate) ? undefined : rate;
}

/** The same for an amount. */
export function convert(records: CompanyRecords, amount: number, exchange: Exchange): number | undefined {
  if (exchange.from === (exchange.to ?? 'TRY')) return amount;
  const rate = rateBetween(records, exchange);
  return rate === undefined ? undefined : roundMoney(amount * rate);
}

const historyDays = 30;

export const rateRoutes = [
  get('currency-rates/latest', requireMember(), ({ records }) =>
    [...byCurrency(records.currencyRates).keys()].flatMap((currency) => rateOn(records, currency) ?? []),
  ),
  get('currency-rates', requireMember(), ({ records, query }) => {
    const { currency, dateFrom, dateTo } = query(currencyRateListQuerySchema);
    const from = dateFrom ?? addDays(turkishDay(now()), -historyDays);
    const rates = currency
      ? (byCurrency(records.currencyRates).get(currency) ?? [])
      : [...byCurrency(records.currencyRates).values()].flat();
    return rates.filter(({ rateDate }) => rateDate >= from && (!dateTo || rateDate <= dateTo));
  }),
  post(
    'currency-rates',
    requireMember(['cash.manage', 'accounting.manage', 'settings.update']),
    ({ records, body }) => enterRate(records, body(upsertCurrencyRateRequestSchema)),
  ),
  post(
    'currency-rates/fetch-tcmb',
    requireMember(['cash.manage', 'accounting.manage', 'settings.update']),
    ({ records, body }) => fetchBulletin(records, body(fetchTcmbRatesRequestSchema).date),
  ),
];
