/*
 * Validates the requests for general and sheet production vouchers and splits a production cost
 * over the outputs. Both kinds share a header; a general voucher lists its inputs and outputs,
 * while a sheet voucher gives the plate's measures and the parts to cut. Amounts and quantities
 * are validated as texts, whereas the cost split works on plain numbers, so a caller has to
 * convert in between. The split is a pure function and doesn't validate its input.
 */
import { roundHalfUp, sum } from '@/lib';
import {
  isoDateSchema,
  moneyAmountSchema,
  paginationQuerySchema,
  positiveQuantitySchema,
} from '../core/common';
import { decimalText } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { cancelReason, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { SHEET_CONSUME_UNITS, SHEET_MATERIALS } from './sheet-metal';

/** A general voucher lists materials and products; a sheet voucher cuts parts from plates. */
export const PRODUCTION_VOUCHER_KINDS = ['GENERAL', 'SHEET'] as const;
export type ProductionVoucherKind = (typeof PRODUCTION_VOUCHER_KINDS)[number];

export const PRODUCTION_VOUCHER_KIND_LABELS = labelled<ProductionVoucherKind>({
  GENERAL: 'Genel Üretim',
  SHEET: 'Sac Üretim',
});

/**
 * A general voucher can't ask for WEIGHT: its schema takes the other three, and its output lines
 * carry no weight.
 */
export const PRODUCTION_COST_METHODS = ['QUANTITY', 'PRICE', 'MANUAL', 'WEIGHT'] as const;
export type ProductionCostMethod = (typeof PRODUCTION_COST_METHODS)[number];

export const PRODUCTION_COST_METHOD_LABELS = labelled<ProductionCostMethod>({
  QUANTITY: 'Miktar oranında',
  PRICE: 'Satış fiyatı oranında',
  MANUAL: 'Elle yüzde',
  WEIGHT: 'Ağırlık oranında',
});

/**
 * Spread into both create requests, so a field added here appears in general and sheet vouchers
 * alike.
 */
const voucherHeader = () => ({
  documentDate: isoDateSchema,
  sourceWarehouseId: id(),
  targetWarehouseId: id(),
  extraCost: moneyAmountSchema.optional(),
  notes: optionalText(2000),
});

export const productionInputLineSchema = schema(() =>
  z.object({
    productId: id(),
    quantity: positiveQuantitySchema,
    note: optionalText(255),
  }),
);

export const productionOutputLineSchema = schema(() =>
  z.object({
    productId: id(),
    quantity: positiveQuantitySchema,
    /** Percentage of the total cost, for the manual method. */
    costShare: decimalText(6, 'Geçerli bir sayı girin.').optional(),
  }),
);

export const productionScrapSchema = schema(() =>
  z.object({
    productId: id(),
    quantity: positiveQuantitySchema,
    unitValue: moneyAmountSchema.default('0'),
  }),
);

/**
 * A missing share counts as 0, so manual outputs without shares are refused. The total may be off
 * by less than 0.01: 33.33, 33.33 and 33.34 pass, three times 33.33 doesn't. A small deviation
 * loses no cost, because `allocateProductionCost` divides by the actual total of the shares.
 */
export const createGeneralProductionRequestSchema = schema(() =>
  z
    .object({
      ...voucherHeader(),
      costMethod: z.enum(['QUANTITY', 'PRICE', 'MANUAL']).default('QUANTITY'),
      inputs: z
        .array(productionInputLineSchema)
        .min(1, 'En az bir girdi (sarf edilen malzeme) ekleyin.')
        .max(200),
      outputs: z.array(productionOutputLineSchema).min(1, 'En az bir çıktı (üretilen ürün) ekleyin.').max(50),
      scrap: productionScrapSchema.optional(),
    })
    .refine(
      ({ costMethod, outputs }) =>
        costMethod !== 'MANUAL' ||
        Math.abs(sum(outputs.map((output) => Number(output.costShare ?? 0))) - 100) < 0.01,
      { path: ['outputs'], error: 'Elle dağıtımda çıktı payları toplamı %100 olmalıdır.' },
    ),
);
export type CreateGeneralProductionRequest = z.input<typeof createGeneralProductionRequestSchema>;

/**
 * Two separate checks, so that '1.555' is told about its decimals and '0' about its size. The
 * value stays a text; the number serves the comparison only.
 */
const dimension = () =>
  decimalText(2, 'Ölçü mm cinsinden, en fazla 2 ondalık.').refine(
    (text) => Number(text) > 0,
    'Ölçü sıfırdan büyük olmalıdır.',
  );

export const sheetPartSchema = schema(() =>
  z.object({
    productId: id(),
    widthMm: dimension(),
    lengthMm: dimension(),
    quantity: positiveQuantitySchema,
  }),
);

/**
 * The density must lie strictly between 0 and 25. `kerfMm` doesn't use `dimension`, which would
 * refuse a kerf of 0. The accepted materials follow the keys of `SHEET_MATERIALS`.
 */
export const createSheetProductionRequestSchema = schema(() =>
  z.object({
    ...voucherHeader(),
    sheetProductId: id(),
    material: z.enum(SHEET_MATERIALS.map((material) => material.key)),
    density: decimalText(3).refine(
      (text) => Number(text) > 0 && Number(text) < 25,
      'Yoğunluk 0–25 g/cm³ arasında olmalıdır.',
    ),
    thicknessMm: dimension(),
    widthMm: dimension(),
    lengthMm: dimension(),
    sheetCount: positiveQuantitySchema,
    consumeUnit: z.enum(SHEET_CONSUME_UNITS),
    kerfMm: decimalText(2).default('0'),
    parts: z.array(sheetPartSchema).min(1, 'En az bir parça ekleyin.').max(100),
    extraInputs: z.array(productionInputLineSchema).max(50).default([]),
    scrapProductId: id().optional(),
    scrapUnitValue: moneyAmountSchema.default('0'),
  }),
);
export type CreateSheetProductionRequest = z.input<typeof createSheetProductionRequestSchema>;

export const cancelProductionVoucherRequestSchema = schema(() => z.object({ reason: cancelReason() }));
export type CancelProductionVoucherRequest = z.input<typeof cancelProductionVoucherRequestSchema>;

/**
 * Either end of the date range may be given alone, and the schema doesn't compare the two.
 */
export const productionVoucherListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    kind: z.enum(PRODUCTION_VOUCHER_KINDS).optional(),
    status: z.enum(['POSTED', 'CANCELLED']).optional(),
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
  }),
);
export type ProductionVoucherListQuery = z.input<typeof productionVoucherListQuerySchema>;

export type ProductionCostOutput = {
  /**
   * Needed whatever the method, because it is the basis to fall back on.
   */
  quantity: number;
  /** Percentage of the cost, for MANUAL. */
  share?: number | null;
  /** Weight of the whole output, for WEIGHT. */
  weight?: number | null;
  /** Sale price of one unit, for PRICE. */
  price?: number | null;
};

/**
 * What each output weighs in the split; only the proportions count, and a missing value is 0. A
 * price is per unit and is multiplied by the quantity: 2 at 10 and 1 at 30 give 20 and 30, which
 * splits 1000 into 400 and 600. A weight already covers the whole output and is taken as it is.
 */
const costBases: Record<ProductionCostMethod, (output: ProductionCostOutput) => number> = {
  QUANTITY: (output) => output.quantity,
  PRICE: (output) => (output.price ?? 0) * output.quantity,
  MANUAL: (output) => output.share ?? 0,
  WEIGHT: (output) => output.weight ?? 0,
};

/**
 * Splits the cost over the outputs to 4 decimals; the last output takes the remainder, so that
 * nothing is lost. Outputs that the method gives no basis share by quantity.
 */
export function allocateProductionCost(
  totalCost: number,
  outputs: readonly ProductionCostOutput[],
  method: ProductionCostMethod,
): number[] {
  const wanted = outputs.map(costBases[method]);
  // The fallback is for all outputs or none. If just one of them has a price, the others keep a
  // basis of 0 and don't share by quantity.
  const bases = sum(wanted) > 0 ? wanted : outputs.map(costBases.QUANTITY);
  const basisTotal = sum(bases);
  // When the quantities are all zero too, dividing would give NaN. The costs are 0 instead, and
  // the remainder then moves the whole total to the last output.
  const costs = bases.map((basis) => (basisTotal > 0 ? roundHalfUp((totalCost * basis) / basisTotal, 4) : 0));
  // Positive or negative, depending on how the shares were rounded: 100 over three equal outputs
  // leaves 0.0001. Rounding removes the noise of floating-point sums.
  const remainder = roundHalfUp(totalCost - sum(costs), 4);
  // Without outputs there is no last one, so the result is empty and the cost stays unassigned. A
  // total with more than 4 decimals is matched only to the fourth.
  return costs.map((cost, index) => (index === costs.length - 1 ? roundHalfUp(cost + remainder, 4) : cost));
}
