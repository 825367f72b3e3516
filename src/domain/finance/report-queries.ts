/*
 * Checks the queries of the reports. The one for business reports is put together from key lists:
 * each lookup, select and toggle key gets a field from one of the three builders below, so a key
 * added to a list is accepted here as well. The other queries are written out by hand and fill in
 * defaults of their own.
 */
import { isoDateSchema } from '../core/common';
import { emptyToAbsent, id, schema } from '../core/common/schema';
import { currencyText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { REPORT_LOOKUP_FILTERS, REPORT_SELECT_KEYS, REPORT_TOGGLE_KEYS } from './business-reports';
import { forEvery } from './field-rules';

/**
 * An empty text has to become absent before `id()` sees it, or an unset filter would be refused.
 */
const lookup = () => emptyToAbsent(id().optional());

/**
 * Trimming comes before the checks, so " SALES " passes as "SALES". Lower case and digits are
 * refused.
 */
const option = () =>
  emptyToAbsent(
    z
      .string()
      .trim()
      .max(40)
      .regex(/^[A-Z_]+$/)
      .optional(),
  );

/**
 * The texts are compared one by one because 'false' and '0' are truthy in JavaScript. A missing
 * flag stays undefined and can be told from false; the number 1 is refused.
 */
const flag = () =>
  z
    .union([z.boolean(), z.enum(['true', 'false', '1', '0'])])
    .transform((value) => value === true || value === 'true' || value === '1')
    .optional();

/** The query of any business report. It doesn't check which values that report offers. */
export const businessReportQuerySchema = schema(() =>
  z.object({
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    asOf: isoDateSchema.optional(),
    ...forEvery(REPORT_LOOKUP_FILTERS, lookup),
    search: emptyToAbsent(optionalText(100)),
    ...forEvery(REPORT_SELECT_KEYS, option),
    ...forEvery(REPORT_TOGGLE_KEYS, flag),
  }),
);
export type BusinessReportQuery = z.input<typeof businessReportQuerySchema>;

export const dailyActivityQuerySchema = schema(() =>
  z.object({ dateFrom: isoDateSchema, dateTo: isoDateSchema }),
);
export type DailyActivityQuery = z.input<typeof dailyActivityQuerySchema>;

export const currentAccountBalanceReportQuerySchema = schema(() =>
  z.object({
    asOf: isoDateSchema.optional(),
    type: z.enum(['CUSTOMER', 'SUPPLIER', 'BOTH']).optional(),
    groupBy: z.enum(['NONE', 'SALES_REP', 'GROUP', 'TYPE']).default('NONE'),
    currency: currencyText().optional(),
    salesRepId: id().optional(),
    groupId: id().optional(),
    nonZero: z.coerce.boolean<boolean | string>().default(true),
    direction: z.enum(['DEBIT', 'CREDIT']).optional(),
  }),
);
export type CurrentAccountBalanceReportQuery = z.input<typeof currentAccountBalanceReportQuerySchema>;

/**
 * Both dates are required, while a query that gives nothing else asks for collections in TRY.
 */
export const collectionReportQuerySchema = schema(() =>
  z.object({
    dateFrom: isoDateSchema,
    dateTo: isoDateSchema,
    type: z.enum(['COLLECTION', 'PAYMENT']).default('COLLECTION'),
    reportCurrency: currencyText().default('TRY'),
    currentAccountId: id().optional(),
  }),
);
export type CollectionReportQuery = z.input<typeof collectionReportQuerySchema>;
