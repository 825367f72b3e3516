import { schema } from './common/schema';
import { z } from './common/zod';

/** The currencies that the central bank of Türkiye quotes, and the lira. */
export const SUPPORTED_CURRENCIES = [
  'TRY',
  'USD',
  'EUR',
  'GBP',
  'CHF',
  'AUD',
  'CAD',
  'DKK',
  'SEK',
  'NOK',
  'JPY',
  'KWD',
  'SAR',
  'AED',
  'QAR',
  'BGN',
  'RON',
  'RUB',
  'CNY',
  'KRW',
  'PKR',
  'AZN',
  'KZT',
  'IRR',
] as const;
export type CurrencyCode = (typeof SUPPORTED_CURRENCIES)[number];

export const currencyCodeSchema = schema(() => z.enum(SUPPORTED_CURRENCIES));
