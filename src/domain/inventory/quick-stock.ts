/*
 * Describes a batch of simple product cards entered as rows, with optional prices and opening
 * stock. Each row is checked by itself, while warehouse, date and dry run apply to the whole batch
 * of 1 to 500 rows.
 */
import { isoDateSchema, moneyAmountSchema } from '../core/common';
import { quantityText } from '../core/common/decimals';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { productCode, productName } from './field-rules';

export const quickStockRowSchema = schema(() =>
  z.object({
    code: productCode(),
    name: productName(),
    type: z.enum(['STOCKED', 'SERVICE']).default('STOCKED'),
    barcode: optionalText(64),
    categoryId: id().optional(),
    brandId: id().optional(),
    baseUnitId: id(),
    taxRateId: id().optional(),
    purchasePrice: moneyAmountSchema.optional(),
    salePrice: moneyAmountSchema.optional(),
    openingQuantity: quantityText(6).optional(),
    minStock: quantityText(6).optional(),
  }),
);
/**
 * The type field accepts only STOCKED and SERVICE, not NON_STOCKED, and falls back to STOCKED.
 */
export type QuickStockRow = z.input<typeof quickStockRowSchema>;

/** Creates the cards of all rows or, where one row fails, of none. */
export const quickStockRequestSchema = schema(() =>
  z.object({
    rows: z.array(quickStockRowSchema).min(1, 'En az bir satır girilmelidir.').max(500),
    /** Where the opening quantities go. */
    warehouseId: id().optional(),
    documentDate: isoDateSchema.optional(),
    /** Checks every row and creates nothing. */
    dryRun: z.boolean().default(false),
  }),
);
/**
 * Only rows is required: dryRun is false when left out, so a batch is a real one unless the caller
 * says otherwise.
 */
export type QuickStockRequest = z.input<typeof quickStockRequestSchema>;
