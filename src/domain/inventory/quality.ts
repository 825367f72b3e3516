/*
 * Defines quality plans, the inspections made under them and the decision that closes one, and
 * judges single results. A plan lists criteria, each a measurement with limits or a yes/no check;
 * a result points to its criterion by index and carries a value or a flag to match. Limits and
 * values travel as decimal text and become numbers only when they are compared.
 */
import { percentageSchema } from '../core/common';
import { positiveQuantityText, quantityText } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** The moments at which goods are inspected. */
export const QUALITY_TRIGGERS = ['RECEIPT', 'PRODUCTION', 'MANUAL'] as const;
export type QualityTrigger = (typeof QUALITY_TRIGGERS)[number];

export const QUALITY_TRIGGER_LABELS = labelled<QualityTrigger>({
  RECEIPT: 'Mal kabul',
  PRODUCTION: 'Üretim çıkışı',
  MANUAL: 'Elle',
});

export const QUALITY_CRITERION_KINDS = ['MEASURE', 'CHECK'] as const;
export type QualityCriterionKind = (typeof QUALITY_CRITERION_KINDS)[number];

export const QUALITY_CRITERION_KIND_LABELS = labelled<QualityCriterionKind>({
  MEASURE: 'Ölçüm (alt/üst sınır)',
  CHECK: 'Kontrol (uygun / uygunsuz)',
});

export const QUALITY_INSPECTION_STATUSES = ['PENDING', 'ACCEPTED', 'PARTIAL', 'REJECTED'] as const;
export type QualityInspectionStatus = (typeof QUALITY_INSPECTION_STATUSES)[number];

export const QUALITY_INSPECTION_STATUS_LABELS = labelled<QualityInspectionStatus>({
  PENDING: 'Bekliyor',
  ACCEPTED: 'Kabul',
  PARTIAL: 'Kısmi kabul',
  REJECTED: 'Red',
});

/**
 * Takes a dot and one to four decimals, with an optional minus: '-0.5' passes, while '1,5', '.5'
 * and '+1' are refused. The text is trimmed first and is not turned into a number.
 */
const measuredValue = () =>
  z
    .string()
    .trim()
    .regex(/^-?\d+(\.\d{1,4})?$/, 'Geçerli bir sayı girin.');

/**
 * A measurement needs at least one limit, and null counts as missing. The limits are compared as
 * numbers because as text '9' would rank above '10'. Equal limits are allowed and admit exactly
 * one value.
 */
export const qualityCriterionSchema = schema(() =>
  z
    .object({
      name: z.string().trim().min(1, 'Kriter adı girin.').max(100),
      kind: z.enum(QUALITY_CRITERION_KINDS),
      unit: nullableText(20),
      min: measuredValue().nullish(),
      max: measuredValue().nullish(),
    })
    .refine(({ kind, min, max }) => kind !== 'MEASURE' || min != null || max != null, {
      path: ['min'],
      error: 'Ölçüm kriterinde alt ya da üst sınır girin.',
    })
    .refine(({ min, max }) => min == null || max == null || !(Number(min) > Number(max)), {
      path: ['max'],
      error: 'Alt sınır üst sınırdan büyük olamaz.',
    }),
);
export type QualityCriterion = z.input<typeof qualityCriterionSchema>;

/**
 * A plan needs at least one trigger and one criterion. Without a percentage it samples 10 %.
 */
export const qualityPlanUpsertSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Plan adı en az 2 karakter olmalı.').max(120),
    productId: id().nullish(),
    triggers: z.array(z.enum(QUALITY_TRIGGERS)).min(1, 'En az bir kontrol anı seçin.'),
    samplePercent: percentageSchema.default(10),
    criteria: z.array(qualityCriterionSchema).min(1, 'En az bir kriter ekleyin.').max(40),
    active: z.boolean().default(true),
  }),
);
export type QualityPlanUpsert = z.input<typeof qualityPlanUpsertSchema>;

export const qualityInspectionCreateSchema = schema(() =>
  z.object({
    trigger: z.enum(QUALITY_TRIGGERS),
    productId: id(),
    warehouseId: id(),
    quantity: positiveQuantityText(3, 'Miktar sıfırdan büyük olmalı.'),
    documentLineId: id().optional(),
    productionOrderId: id().optional(),
    planId: id().optional(),
    lotCode: optionalText(60),
  }),
);
export type QualityInspectionCreate = z.input<typeof qualityInspectionCreateSchema>;

/**
 * Neither value nor flag is required, so a result may be sent while it is still undecided.
 */
export const qualityResultSchema = schema(() =>
  z.object({
    /** Position of the criterion in the inspection. */
    index: wholeNumber().min(0),
    /** For measurements. */
    value: measuredValue().nullish(),
    /** For checks. */
    passed: z.boolean().nullish(),
    note: nullableText(200),
  }),
);

/**
 * Either quantity may be '0' but not both: '0' accepted with '2' rejected passes. Both are
 * converted before adding, since the plus sign would join texts.
 */
export const qualityInspectionDecideSchema = schema(() =>
  z
    .object({
      sampleSize: quantityText(3).optional(),
      results: z.array(qualityResultSchema).max(40),
      acceptedQuantity: quantityText(3),
      rejectedQuantity: quantityText(3),
      quarantineWarehouseId: id().nullish(),
      note: nullableText(1000),
    })
    .refine(
      ({ acceptedQuantity, rejectedQuantity }) => Number(acceptedQuantity) + Number(rejectedQuantity) > 0,
      { path: ['acceptedQuantity'], error: 'Kabul ya da red miktarı girin.' },
    ),
);
export type QualityInspectionDecide = z.input<typeof qualityInspectionDecideSchema>;

/**
 * Whether one result meets its criterion, limits included; null while it is undecided.
 * Takes the measured value for a measurement and the flag for a check.
 */
export function criterionPassed(
  criterion: Pick<QualityCriterion, 'kind' | 'min' | 'max'>,
  value?: string | null,
  passed?: boolean | null,
): boolean | null {
  // The ?? operator keeps false as a failed check and turns only a missing flag into null.
  if (criterion.kind === 'CHECK') return passed ?? null;
  // Number('') and Number(' ') are 0, so without this line a blank field would be judged as a
  // measurement of 0.
  if (!value?.trim()) return null;
  const measured = Number(value);
  // Both comparisons below are false for NaN, so an unreadable text such as 'abc' would otherwise
  // pass.
  if (!Number.isFinite(measured)) return null;
  const { min, max } = criterion;
  // The limits are texts, so '0' is truthy and still applies, while null and '' mean no limit.
  // Only strictly lower or higher values fail: with 10 to 20, 20 passes and 20.01 does not.
  return !(min && measured < Number(min)) && !(max && measured > Number(max));
}

/** How many units of the quantity to inspect: whole ones and at least one, but never more than there are. */
export function suggestedSampleSize(quantity: number, samplePercent: number): number {
  // Must come before the minimum of one unit, which has no meaning where there is nothing to
  // inspect.
  if (quantity <= 0) return 0;
  // A sample that is whole up to floating-point noise must not gain a unit.
  const sample = Math.ceil((quantity * Math.max(0, samplePercent)) / 100 - 1e-9);
  // The cap comes last, so it wins over the minimum: of 0.5 units the sample is 0.5, not 1. A
  // negative percentage counts as 0 and still gives one unit.
  return Math.min(quantity, Math.max(1, sample));
}
