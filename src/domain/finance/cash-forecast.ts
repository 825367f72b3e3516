/*
 * The rule for the query of the cash forecast, which accepts only the listed numbers of days.
 */
import { coercedWholeNumber, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/** How many days ahead the cash forecast can look. */
export const CASH_FORECAST_DAYS: readonly number[] = [30, 60, 90];

/**
 * The number is coerced before the list is searched, because `includes` compares strictly and the
 * text '60' would not match 60.
 */
export const cashForecastQuerySchema = schema(() =>
  z.object({
    days: coercedWholeNumber()
      .refine((days) => CASH_FORECAST_DAYS.includes(days), 'Gün 30, 60 veya 90 olmalıdır.')
      .default(30),
  }),
);
export type CashForecastQuery = z.input<typeof cashForecastQuerySchema>;
