/*
 * Describes what callers may send about product cards: creating, changing and listing them, and
 * linking tags, files and suppliers. The types are read from the schemas with z.input, so they
 * show a request as written, before defaults and transforms apply. The update schema is built from
 * the create schema, and a field added to a new card therefore reaches updates too. One rule spans
 * several fields: a card of type SERVICE may have neither serial nor lot tracking, and the error
 * sits on isSerialTracked even when only isLotTracked is set.
 */
import {
  codeSchema,
  moneyAmountSchema,
  nonNegativeQuantitySchema,
  paginationQuerySchema,
  positiveQuantitySchema,
} from '../core/common';
import { coercedNumber, coercedWholeNumber, id, partialOf, schema } from '../core/common/schema';
import { currencyText, hexColor, optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { flagText, recordVersion } from './field-rules';
import { normalizeBarcode } from './product-barcodes';

export const productTypeSchema = schema(() => z.enum(['STOCKED', 'NON_STOCKED', 'SERVICE']));
export type ProductType = z.infer<typeof productTypeSchema>;

/**
 * Used by the list query as a filter. The create request has no status field of its own.
 */
export const productStatusSchema = schema(() => z.enum(['ACTIVE', 'PASSIVE', 'ARCHIVED']));
export type ProductStatus = z.infer<typeof productStatusSchema>;

/**
 * Shared by weight, volume and the three dimensions: 0 passes, a negative number is refused, and
 * the field may be left out.
 */
const measure = () => coercedNumber().min(0).optional();

/** A product card, for goods and services alike. */
export const createProductRequestSchema = schema(() =>
  z
    .object({
      /** The service assigns a code where none is given. */
      code: codeSchema.max(40).optional(),
      name: requiredText(200),
      shortDescription: optionalText(500),
      description: optionalText(10_000),
      type: productTypeSchema.default('STOCKED'),
      categoryId: id().optional(),
      brandId: id().optional(),
      baseUnitId: id(),
      defaultPurchasePrice: moneyAmountSchema.optional(),
      defaultSalePrice: moneyAmountSchema.optional(),
      salePrice2: moneyAmountSchema.nullish(),
      salePrice3: moneyAmountSchema.nullish(),
      currency: currencyText().default('TRY'),
      purchaseTaxRateId: id().optional(),
      salesTaxRateId: id().optional(),
      /** With null the product follows the policy that it inherits. */
      allowNegativeStock: z.boolean().nullish(),
      hasVariants: z.boolean().default(false),
      isSerialTracked: z.boolean().default(false),
      isLotTracked: z.boolean().default(false),
      trackExpiry: z.boolean().default(false),
      minStock: nonNegativeQuantitySchema.optional(),
      maxStock: nonNegativeQuantitySchema.optional(),
      reorderLevel: nonNegativeQuantitySchema.optional(),
      weightKg: measure(),
      volumeM3: measure(),
      widthCm: measure(),
      heightCm: measure(),
      depthCm: measure(),
      countryOfOrigin: z.string().trim().length(2).optional(),
      manufacturerCode: optionalText(60),
      primaryBarcode: z
        .string()
        .transform((text) => normalizeBarcode(text) || undefined)
        .optional(),
      tagIds: z.array(id()).max(30).default([]),
    })
    .refine((product) => product.type !== 'SERVICE' || !(product.isSerialTracked || product.isLotTracked), {
      path: ['isSerialTracked'],
      error: 'Hizmet kartlarında seri/lot takibi olamaz.',
    }),
);
/**
 * Fields with a default are optional here although parsing fills them in: a card without a type
 * comes out as STOCKED, with currency TRY and an empty tag list. A primaryBarcode that normalizes
 * to an empty text comes out as undefined, as if none had been sent.
 */
export type CreateProductRequest = z.input<typeof createProductRequestSchema>;

/**
 * The version is added after partialOf has run, so it keeps exactly the rule that recordVersion
 * gives it and is not loosened along with the card's fields.
 */
export const updateProductRequestSchema = schema(() =>
  partialOf(createProductRequestSchema).extend({ version: recordVersion() }),
);
export type UpdateProductRequest = z.input<typeof updateProductRequestSchema>;

/**
 * The filters follow the spread of the pagination fields, so a filter of the same name would
 * replace a pagination field. The flags are read with flagText here, while the create request
 * takes real booleans for hasVariants, isSerialTracked and isLotTracked.
 */
export const productListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: productStatusSchema.optional(),
    type: productTypeSchema.optional(),
    categoryId: id().optional(),
    brandId: id().optional(),
    baseUnitId: id().optional(),
    hasVariants: flagText().optional(),
    isSerialTracked: flagText().optional(),
    isLotTracked: flagText().optional(),
    tagId: id().optional(),
    lowStock: flagText().optional(),
    warehouseId: id().optional(),
  }),
);
export type ProductListQuery = z.input<typeof productListQuerySchema>;

/**
 * The colour is trimmed before the pattern is tested, so surrounding spaces do not make it fail.
 */
export const createProductTagRequestSchema = schema(() =>
  z.object({
    name: requiredText(60),
    color: z.string().trim().regex(hexColor).optional(),
  }),
);
export type CreateProductTagRequest = z.input<typeof createProductTagRequestSchema>;

/**
 * Gives one tag to many products. An empty list is refused; repeated ids are not, as only the
 * length of the array is checked.
 */
export const bulkAssignProductTagRequestSchema = schema(() =>
  z.object({ productIds: z.array(id()).min(1), tagId: id() }),
);
export type BulkAssignProductTagRequest = z.input<typeof bulkAssignProductTagRequestSchema>;

/**
 * The same schema object as for assigning, so a change to one request changes the other as well.
 */
export const bulkRemoveProductTagRequestSchema = bulkAssignProductTagRequestSchema;
export type BulkRemoveProductTagRequest = BulkAssignProductTagRequest;

export const attachProductFileRequestSchema = schema(() =>
  z.object({ fileAssetId: id(), isPrimary: z.boolean().default(false) }),
);
export type AttachProductFileRequest = z.input<typeof attachProductFileRequestSchema>;

/**
 * The currency has no default, unlike that of the card, so a link sent without one stays without
 * one. A lead time of 0 days passes, while a priority runs from 1 to 99 and may be null.
 */
export const createProductSupplierRequestSchema = schema(() =>
  z.object({
    currentAccountId: id(),
    supplierProductCode: optionalText(60),
    purchasePrice: moneyAmountSchema.optional(),
    currency: currencyText().optional(),
    leadTimeDays: coercedWholeNumber().min(0).optional(),
    isPreferred: z.boolean().default(false),
    purchaseUnitId: id().nullish(),
    minOrderQuantity: positiveQuantitySchema.nullish(),
    priority: coercedWholeNumber().min(1).max(99).nullish(),
  }),
);
export type CreateProductSupplierRequest = z.input<typeof createProductSupplierRequestSchema>;

/** The supplier of a link never changes. */
export const updateProductSupplierRequestSchema = schema(() =>
  partialOf(createProductSupplierRequestSchema.omit({ currentAccountId: true })),
);
export type UpdateProductSupplierRequest = z.input<typeof updateProductSupplierRequestSchema>;
