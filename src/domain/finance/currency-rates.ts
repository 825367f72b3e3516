import { isoDateSchema } from '../core/common';
import { schema } from '../core/common/schema';
import { currencyText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { exchangeRate } from './field-rules';

/** The foreign currencies whose rates the company keeps. */
export const TRACKED_CURRENCIES = [
  'USD',
  'EUR',
  'GBP',
  'CHF',
  'JPY',
  'SAR',
  'AUD',
  'CAD',
  'RUB',
  'CNY',
] as const;

/** A rate against the lira, entered by hand. */
export const upsertCurrencyRateRequestSchema = schema(() =>
  z
    .object({
      rateDate: isoDateSchema,
      currency: z
        .string()
        .trim()
        .regex(/^[A-Z]{3}$/, 'Para birimi üç harfli kod olmalıdır (USD, EUR…).')
        .refine((code) => code !== 'TRY', 'TL için kur girilmez.'),
      buying: exchangeRate(),
      selling: exchangeRate(),
    })
    .refine(({ buying, selling }) => Number(selling) >= Number(buying), {
      path: ['selling'],
      error: 'Satış kuru alış kurundan küçük olamaz.',
    }),
);
export type UpsertCurrencyRateRequest = z.input<typeof upsertCurrencyRateRequestSchema>;

export const currencyRateListQuerySchema = schema(() =>
  z.object({
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    currency: currencyText().optional(),
  }),
);
export type CurrencyRateListQuery = z.input<typeof currencyRateListQuerySchema>;

/** Asks the service to fetch the published rates of the central bank; the body may be absent. */
export const fetchTcmbRatesRequestSchema = schema(() =>
  z.object({ date: isoDateSchema.optional() }).default({}),
);
export type FetchTcmbRatesRequest = z.input<typeof fetchTcmbRatesRequestSchema>;
