/*
 * Checks the requests that create and update units, tax rates, product categories and brands. Each
 * create schema sets the limits, and its update schema is built from it through `partialOf`, so a
 * limit is changed in one place. The request types come from `z.input`, the shape before defaults
 * apply, so a caller may leave out fields such as `isActive`.
 */
import { codeSchema } from '../core/common';
import { coercedNumber, id, partialOf, schema } from '../core/common/schema';
import { requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** Units of measure. */
export const createUnitRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(20),
    name: requiredText(60),
    isActive: z.boolean().default(true),
  }),
);
export type CreateUnitRequest = z.input<typeof createUnitRequestSchema>;

export const updateUnitRequestSchema = schema(() => partialOf(createUnitRequestSchema));
export type UpdateUnitRequest = z.input<typeof updateUnitRequestSchema>;

export const taxRateAppliesToSchema = schema(() => z.enum(['PURCHASE', 'SALES', 'BOTH']));
export type TaxRateAppliesTo = z.infer<typeof taxRateAppliesToSchema>;

/**
 * Both bounds of `rate` are included, so 0 and 100 pass. The schema sees one tax rate at a time
 * and can't tell whether another is already the default.
 */
export const createTaxRateRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(30),
    name: requiredText(100),
    rate: coercedNumber().min(0).max(100),
    appliesTo: taxRateAppliesToSchema.default('BOTH'),
    isDefault: z.boolean().default(false),
    isActive: z.boolean().default(true),
  }),
);
export type CreateTaxRateRequest = z.input<typeof createTaxRateRequestSchema>;

export const updateTaxRateRequestSchema = schema(() => partialOf(createTaxRateRequestSchema));
export type UpdateTaxRateRequest = z.input<typeof updateTaxRateRequestSchema>;

/** Categories form a tree; a top-level one has no parent. */
export const createProductCategoryRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(30),
    name: requiredText(150),
    parentId: id().nullish(),
    isActive: z.boolean().default(true),
  }),
);
export type CreateProductCategoryRequest = z.input<typeof createProductCategoryRequestSchema>;

/**
 * Whether a new `parentId` lies below the category itself, which would close a loop in the tree,
 * can't be told from the request alone.
 */
export const updateProductCategoryRequestSchema = schema(() => partialOf(createProductCategoryRequestSchema));
export type UpdateProductCategoryRequest = z.input<typeof updateProductCategoryRequestSchema>;

export const createBrandRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(30),
    name: requiredText(150),
    isActive: z.boolean().default(true),
  }),
);
export type CreateBrandRequest = z.input<typeof createBrandRequestSchema>;

export const updateBrandRequestSchema = schema(() => partialOf(createBrandRequestSchema));
export type UpdateBrandRequest = z.input<typeof updateBrandRequestSchema>;
