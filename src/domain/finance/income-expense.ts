/*
 * Validates income and expense categories, the filters of the entry list and the date range of
 * reports. The kind schema is the common root: categories, list filters, labels and the starting
 * categories are all keyed by it. A report range passes two checks after its dates are parsed,
 * first the order and then the length. The order check compares the dates as text, which works
 * because ISO dates put the year first; equal dates pass, so a single day is a valid range.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { isOverFiveYears } from './field-rules';

export const incomeExpenseKindSchema = schema(() => z.enum(['INCOME', 'EXPENSE']));
export type IncomeExpenseKind = z.infer<typeof incomeExpenseKindSchema>;

export const INCOME_EXPENSE_KIND_LABELS = labelled<IncomeExpenseKind>({
  INCOME: 'Gelir',
  EXPENSE: 'Gider',
});

/** The categories that a new company starts with. */
export const DEFAULT_INCOME_EXPENSE_CATEGORIES: Record<IncomeExpenseKind, readonly string[]> = {
  EXPENSE: [
    'Kira',
    'Personel maaşları',
    'SGK ve vergi ödemeleri',
    'Elektrik',
    'Su',
    'Doğalgaz',
    'Akaryakıt',
    'Araç bakım ve onarım',
    'İnternet ve telefon',
    'Kargo ve nakliye',
    'Ofis ve kırtasiye',
    'Yemek',
    'Banka masrafları',
    'Muhasebe ve danışmanlık',
    'Reklam ve pazarlama',
    'Diğer giderler',
  ],
  INCOME: ['Hizmet geliri', 'Kira geliri', 'Faiz geliri', 'Kur farkı geliri', 'Diğer gelirler'],
};

/**
 * Trimming comes before the length checks, so " a " counts as one character and is refused.
 * Creating and renaming share this rule.
 */
const categoryName = () => z.string().trim().min(2, 'Kategori adı en az 2 karakter olmalıdır.').max(80);

export const createIncomeExpenseCategoryRequestSchema = schema(() =>
  z.object({ kind: incomeExpenseKindSchema, name: categoryName() }),
);
export type CreateIncomeExpenseCategoryRequest = z.input<typeof createIncomeExpenseCategoryRequestSchema>;

/**
 * The kind has no field here. An object schema drops unknown keys, so a kind sent along is ignored
 * and a category stays on the side it was created on.
 */
export const updateIncomeExpenseCategoryRequestSchema = schema(() =>
  z.object({ name: categoryName(), isActive: z.boolean() }),
);
export type UpdateIncomeExpenseCategoryRequest = z.input<typeof updateIncomeExpenseCategoryRequestSchema>;

/**
 * Leaving out categoryId sets no category condition, which is why entries without a category need
 * a value of their own.
 */
export const incomeExpenseListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    kind: incomeExpenseKindSchema.optional(),
    /** "none" asks for the entries without a category. */
    categoryId: z.union([id(), z.literal('none')]).optional(),
    cashAccountId: id().optional(),
    projectId: id().optional(),
    departmentId: id().optional(),
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    search: optionalText(100),
  }),
);
export type IncomeExpenseListQuery = z.input<typeof incomeExpenseListQuerySchema>;

/** The days that a report covers. */
export const dateRangeQuerySchema = schema(() =>
  z
    .object({ dateFrom: isoDateSchema, dateTo: isoDateSchema })
    .refine((range) => range.dateFrom <= range.dateTo, {
      path: ['dateFrom'],
      error: 'Başlangıç tarihi bitişten sonra olamaz.',
    })
    .refine((range) => !isOverFiveYears(range.dateFrom, range.dateTo), {
      path: ['dateTo'],
      error: 'Rapor aralığı en fazla 5 yıl olabilir.',
    }),
);
/**
 * Both dates are required here, unlike in the list query, where either may be missing.
 */
export type DateRangeQuery = z.input<typeof dateRangeQuerySchema>;
