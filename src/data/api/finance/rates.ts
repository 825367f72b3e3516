import type { CurrencyRateListQuery, DecimalString } from '@/domain';
import { createQueries } from '../../queries/queries';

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

/** What a currency was worth, day by day. */
export const rates = (query: CurrencyRateListQuery) =>
  createQueries('finance:rates:').get<CurrencyRate[]>('currency-rates', { query });
