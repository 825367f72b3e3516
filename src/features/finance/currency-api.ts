/*
 * Reads the latest exchange rates and the currency position, and posts rates that are either
 * fetched or entered by hand. Reads go under 'finance:rates:', while writes name the wider
 * 'finance:' and also 'inv:', because stock prices can follow a rate. Amounts arrive as decimal
 * strings, with the lira total already added up.
 */
import { type CurrencyRate, createQueries, createWrites } from '@/data';
import type { DecimalString, UpsertCurrencyRateRequest } from '@/domain';

export type CurrencyPosition = {
  totalNetTry: DecimalString;
  /** Currencies without a rate, which the total leaves out. */
  missingRates: string[];
  /** In the row's own currency but for `netTry`. */
  rows: {
    currency: string;
    cash: DecimalString;
    bank: DecimalString;
    receivables: DecimalString;
    payables: DecimalString;
    chequesReceivable: DecimalString;
    chequesPayable: DecimalString;
    net: DecimalString;
    rate?: DecimalString;
    netTry?: DecimalString;
  }[];
};

const { get } = createQueries('finance:rates:');
const { post } = createWrites('finance:', 'inv:');

export const currencyRates = {
  latest: () => get<CurrencyRate[]>('currency-rates/latest'),
  fetchTcmb: () =>
    post<{ bulletinDate: string; saved: number }>('currency-rates/fetch-tcmb', {}, { idempotent: true }),
  save: (body: UpsertCurrencyRateRequest) => post<CurrencyRate>('currency-rates', body, { idempotent: true }),
  position: () => get<CurrencyPosition>('currency-rates/position'),
};
