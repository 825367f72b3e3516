import { plainLetters, turkishLowerCase } from '@/lib';
import { moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { decimalText, quantityText } from '../core/common/decimals';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { productCode, productName } from './field-rules';

const areDistinct = (texts: readonly string[]) => new Set(texts.map(turkishLowerCase)).size === texts.length;

/** A property in which the variants of a grouped product differ, such as colour or size. */
export const variantOptionSchema = schema(() =>
  z.object({
    name: z.string().trim().min(1, 'Özellik adı boş olamaz.').max(30),
    values: z
      .array(z.string().trim().min(1).max(40))
      .min(1, 'Her özellik için en az bir değer girin.')
      .max(40)
      .refine(areDistinct, 'Aynı değer iki kez girilmiş.'),
  }),
);
export type VariantOption = z.infer<typeof variantOptionSchema>;

/** A variant's value of each option, by the option's name. */
export type VariantAttributes = Record<string, string>;

const variantOptions = () =>
  z
    .array(variantOptionSchema)
    .min(1, 'En az bir özellik (ör. Renk) tanımlayın.')
    .max(3, 'En fazla 3 özellik tanımlanabilir.')
    .refine(
      (options) => areDistinct(options.map((option) => option.name)),
      'Aynı özellik adı iki kez girilmiş.',
    );

export const groupedVariantInputSchema = schema(() =>
  z.object({
    attributes: z.record(z.string(), z.string()),
    sku: z
      .string()
      .trim()
      .min(1)
      .max(60)
      .regex(/^[A-Za-z0-9._/-]+$/, 'SKU yalnızca harf, rakam ve . _ / - içerebilir.'),
    barcode: optionalText(64),
    purchasePrice: moneyAmountSchema.optional(),
    salePrice: moneyAmountSchema.optional(),
    openingQuantity: quantityText(6).optional(),
  }),
);
export type GroupedVariantInput = z.input<typeof groupedVariantInputSchema>;

export const createGroupedProductRequestSchema = schema(() =>
  z.object({
    code: productCode(),
    name: productName(),
    description: optionalText(2000),
    categoryId: id().optional(),
    brandId: id().optional(),
    baseUnitId: id(),
    purchaseTaxRateId: id().optional(),
    salesTaxRateId: id().optional(),
    defaultPurchasePrice: moneyAmountSchema.optional(),
    defaultSalePrice: moneyAmountSchema.optional(),
    minStock: decimalText(6).optional(),
    options: variantOptions(),
    variants: z.array(groupedVariantInputSchema).min(1, 'En az bir varyant seçin.').max(500),
    /** Where the opening quantities go. */
    warehouseId: id().optional(),
  }),
);
export type CreateGroupedProductRequest = z.input<typeof createGroupedProductRequestSchema>;

/** More variants of a grouped product, whose options may have grown. */
export const addGroupedVariantsRequestSchema = schema(() =>
  z.object({
    options: variantOptions(),
    variants: z.array(groupedVariantInputSchema).max(500),
    warehouseId: id().optional(),
  }),
);
export type AddGroupedVariantsRequest = z.input<typeof addGroupedVariantsRequestSchema>;

/** With null the variant has no price of its own. */
export const updateProductVariantRequestSchema = schema(() =>
  z.object({
    purchasePrice: moneyAmountSchema.nullish(),
    salePrice: moneyAmountSchema.nullish(),
    isActive: z.boolean().optional(),
  }),
);
export type UpdateProductVariantRequest = z.input<typeof updateProductVariantRequestSchema>;

export const groupedProductListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    categoryId: id().optional(),
    brandId: id().optional(),
  }),
);
export type GroupedProductListQuery = z.input<typeof groupedProductListQuerySchema>;

/** Every combination of the options' values, the first option varying slowest. */
export function combineVariantOptions(options: readonly VariantOption[]): VariantAttributes[] {
  if (options.length === 0) return [];
  return options.reduce<VariantAttributes[]>(
    (combinations, { name, values }) =>
      combinations.flatMap((attributes) => values.map((value) => ({ ...attributes, [name]: value }))),
    [{}],
  );
}

/** A short ASCII form of a text for use inside codes. Never empty. */
export function skuPart(text: string): string {
  const ascii = plainLetters(text).replace(/[^A-Za-z0-9]/g, '');
  return ascii.slice(0, 6).toUpperCase() || 'X';
}

/** The proposed SKU of a variant. Values that begin alike give the same one. */
export function variantSku(
  baseCode: string,
  attributes: VariantAttributes,
  options: readonly VariantOption[],
): string {
  return [baseCode, ...options.map(({ name }) => skuPart(attributes[name] ?? ''))].join('-');
}

/** A variant's values in the order of the options, as in "Kırmızı / XL". */
export function variantLabel(
  attributes: VariantAttributes | null | undefined,
  options?: readonly VariantOption[] | null,
): string {
  if (!attributes) return '';
  const names = options?.length ? options.map((option) => option.name) : Object.keys(attributes);
  return names
    .map((name) => attributes[name])
    .filter(Boolean)
    .join(' / ');
}

type NamedGoods = {
  name: string;
  variants: readonly { id: string; sku: string; isDefault: boolean; attributes?: VariantAttributes | null }[];
};

/** What a line calls a product, or the one of its variants that it is about: "Bar Taburesi · Siyah / 75 cm". */
export function goodsName({ name, variants }: NamedGoods, variantId?: string | null): string {
  const variant = variants.length > 1 ? variants.find(({ id }) => id === variantId) : undefined;
  if (!variant) return name;
  const label = variantLabel(variant.attributes) || (variant.isDefault ? '' : variant.sku);
  return [name, label].filter(Boolean).join(' · ');
}
