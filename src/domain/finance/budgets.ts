import { roundHalfUp } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedNumber, schema } from '../core/common/schema';
import { nullableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { calendarYear } from './field-rules';

/** The budget lines whose actual amounts come from invoices. */
export const BUDGET_SYSTEM_LINES = ['SALES', 'PURCHASES'] as const;
export type BudgetSystemLine = (typeof BUDGET_SYSTEM_LINES)[number];

export const BUDGET_SYSTEM_LINE_LABELS = labelled<BudgetSystemLine>({
  SALES: 'Satışlar (faturalı)',
  PURCHASES: 'Alışlar (faturalı)',
});

/** Short month names, January first. */
export const MONTH_LABELS = [
  'Oca',
  'Şub',
  'Mar',
  'Nis',
  'May',
  'Haz',
  'Tem',
  'Ağu',
  'Eyl',
  'Eki',
  'Kas',
  'Ara',
] as const;

export const budgetLineSchema = schema(() =>
  z.object({
    /** A system line, or a key that the service gives. */
    key: z.string().min(1).max(40),
    /** January first. */
    months: z.array(coercedNumber().min(0, 'Tutar negatif olamaz.').max(1_000_000_000_000)).length(12),
  }),
);

export const budgetUpsertSchema = schema(() =>
  z.object({
    year: calendarYear(),
    name: z.string().trim().min(2, 'Ad en az 2 karakter olmalı.').max(80),
    note: nullableText(500),
    lines: z.array(budgetLineSchema).max(300),
  }),
);
export type BudgetUpsert = z.input<typeof budgetUpsertSchema>;

/** Asks for a budget proposed from the actual amounts of a past year. */
export const budgetSeedSchema = schema(() =>
  z.object({
    fromYear: calendarYear(),
    growthPercent: coercedNumber().min(-100).max(1000).default(0),
  }),
);
export type BudgetSeed = z.input<typeof budgetSeedSchema>;

/** By how many percent the actual amount exceeds the plan, to one decimal; null without a plan. */
export const budgetVariance = (planned: number, actual: number) =>
  planned > 0 ? roundHalfUp((actual / planned - 1) * 1000, 0) / 10 : null;
