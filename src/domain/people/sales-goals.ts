/*
 * Defines the metrics a sales goal can measure, how each is presented, and the requests that save
 * and list goals. The metric names come from one list, which types the table of labels, units and
 * hints and limits what a request may name.
 */
import { openTable } from '../core/common/open-table';
import { schema } from '../core/common/schema';
import { textOrNull } from '../core/common/texts';
import { z } from '../core/common/zod';
import { idOrNull, termDay, typedAmount } from './field-rules';

export const SALES_GOAL_METRICS = [
  'SALES_AMOUNT',
  'COLLECTION_AMOUNT',
  'NEW_CUSTOMERS',
  'ACTIVITIES',
  'OPPORTUNITIES_WON',
  'QUOTES',
] as const;
export type SalesGoalMetric = (typeof SALES_GOAL_METRICS)[number];

/** `unit` says what target and actual values are, `hint` what the service counts. */
export type SalesGoalMetricInfo = { label: string; unit: 'money' | 'count'; hint: string };

/**
 * Makes a complete entry from a label alone: it counts as a plain number, not money, and has an
 * empty hint.
 */
const unknownMetric = (label: string): SalesGoalMetricInfo => ({ label, unit: 'count', hint: '' });

export const SALES_GOAL_METRIC_INFO = openTable<SalesGoalMetric, SalesGoalMetricInfo>(unknownMetric, {
  SALES_AMOUNT: {
    label: 'Satış tutarı',
    unit: 'money',
    hint: 'Kesinleşmiş satış faturaları (KDV hariç), iadeler düşülür.',
  },
  COLLECTION_AMOUNT: {
    label: 'Tahsilat tutarı',
    unit: 'money',
    hint: 'Kasa ve bankaya giren cari tahsilatları.',
  },
  NEW_CUSTOMERS: {
    label: 'Yeni müşteri',
    unit: 'count',
    hint: 'Dönemde açılan müşteri cari kartları.',
  },
  ACTIVITIES: {
    label: 'CRM aktivitesi',
    unit: 'count',
    hint: 'Görüşme, ziyaret, arama ve e-posta kayıtları.',
  },
  OPPORTUNITIES_WON: {
    label: 'Kazanılan fırsat',
    unit: 'count',
    hint: 'Dönemde kazanıldı aşamasına geçen fırsatlar.',
  },
  QUOTES: {
    label: 'Verilen teklif',
    unit: 'count',
    hint: 'Dönemde oluşturulan satış teklifleri.',
  },
});

/**
 * A target stays text after parsing and is turned into a number only for the comparison, so '0.00'
 * fails because 0 is not above 0. The two days are compared as they are; equal ones pass, which
 * allows a goal for a single day. The error of the pair is put on `periodEnd`, so that a form can
 * show it at that field.
 */
export const upsertSalesGoalRequestSchema = schema(() =>
  z
    .object({
      title: z.string().trim().min(1, 'Başlık zorunludur.').max(150),
      metric: z.enum(SALES_GOAL_METRICS),
      /** Whose goal it is; null for one of the whole company. */
      userId: idOrNull(),
      periodStart: termDay(),
      periodEnd: termDay(),
      targetValue: typedAmount().refine((text) => Number(text) > 0, 'Hedef sıfırdan büyük olmalıdır.'),
      note: textOrNull(1000),
    })
    .refine(({ periodStart, periodEnd }) => periodEnd >= periodStart, {
      path: ['periodEnd'],
      error: 'Bitiş başlangıçtan önce olamaz.',
    }),
);
/**
 * What a caller sends, before parsing has trimmed or converted it.
 */
export type UpsertSalesGoalRequest = z.input<typeof upsertSalesGoalRequestSchema>;

export const salesGoalListQuerySchema = schema(() =>
  z.object({
    date: termDay().optional(),
    scope: z.enum(['mine', 'all']).default('all'),
  }),
);
export type SalesGoalListQuery = z.input<typeof salesGoalListQuerySchema>;
