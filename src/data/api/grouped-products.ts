/*
 * Reads and changes products that are sold in variants. The list gives a summary with stock and a
 * price range, and the detail adds the variants and the warehouses. Writes name the whole `inv:`
 * range, which includes this file's own reads, and the finance reports.
 */
import type {
  AddGroupedVariantsRequest,
  CreateGroupedProductRequest,
  DecimalString,
  GroupedProductListQuery,
  UpdateProductVariantRequest,
  VariantAttributes,
  VariantOption,
} from '@/domain';
import { apiPath } from '../http/api-path';
import { createQueries, type ListFilters } from '../queries/queries';
import { createWrites } from '../queries/writes';

export type GroupedProductSummary = {
  id: string;
  code: string;
  name: string;
  unitCode: string;
  variantCount: number;
  totalStock: DecimalString;
  minSalePrice?: DecimalString;
  maxSalePrice?: DecimalString;
  options: VariantOption[];
};

export type GroupedVariant = {
  id: string;
  /** The general variant, which has no attributes. */
  isDefault: boolean;
  attributes: VariantAttributes;
  sku: string;
  barcode?: string;
  /** Missing, like the purchase price, where the product's own applies. */
  salePrice?: DecimalString;
  purchasePrice?: DecimalString;
  onHand: DecimalString;
  byWarehouse: Record<string, DecimalString>;
  isActive: boolean;
};

export type GroupedProduct = {
  id: string;
  code: string;
  name: string;
  unitCode: string;
  /**
   * Applies to each variant without a `salePrice`. With 100 here, a variant priced 120 sells at
   * 120 and one with no price at 100.
   */
  defaultSalePrice?: DecimalString;
  options: VariantOption[];
  variants: GroupedVariant[];
  warehouses: { id: string; name: string }[];
};

const { get, list } = createQueries('inv:grouped-products:');
const { post, patch } = createWrites('inv:', 'finance:reports:');

export const groupedProducts = {
  list: (query: ListFilters<GroupedProductListQuery>) =>
    list<GroupedProductSummary>('product-groups', { query }),
  // Calls the `get` taken from `createQueries` above, not itself.
  get: (id: string) => get<GroupedProduct>(apiPath`product-groups/${id}`),
  create: (body: CreateGroupedProductRequest) => post<{ id: string }>('product-groups', body),
  // Answers with the whole product, including its variants, whereas `create` gives only an id.
  addVariants: (id: string, body: AddGroupedVariantsRequest) =>
    post<GroupedProduct>(apiPath`product-groups/${id}/variants`, body, { about: null }),
  // Answers with the changed variant alone, so a caller that holds the product has to fit it in or
  // read again.
  updateVariant: (id: string, variantId: string, body: UpdateProductVariantRequest) =>
    patch<GroupedVariant>(apiPath`product-groups/${id}/variants/${variantId}`, body),
};
