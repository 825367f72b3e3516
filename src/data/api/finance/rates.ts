import type { CurrencyRateListQuery, DecimalString } from '@/domain';
import { compareTexts } from '@/lib';
import { createQueries, partOf } from '../../queries/queries';

export type CurrencyRate = {
  id: string;
  currency: string;
  rateDate: string;
  /** Published by the central bank, or entered by hand. */
  source: 'TCMB' | 'MANUAL';
  /** Lira for one unit, as `selling`. */
  buying: DecimalString;
  selling: DecimalString;
};

const { get } = createQueries('finance:rates:');

const lastDayFirst = (rates: readonly CurrencyRate[]) =>
  [...rates].sort((a, b) => compareTexts(b.rateDate, a.rateDate));

/** What a currency was worth, the last day first, in whichever order the service tells it. */
export const rates = (query: CurrencyRateListQuery) =>
  partOf(get<CurrencyRate[]>('currency-rates', { query }), lastDayFirst);
