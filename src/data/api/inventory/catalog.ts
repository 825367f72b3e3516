/*
 * Builds the calls for units, brands, categories, tax rates and tags, which differ only in path,
 * family and types. Two generic helpers do the work: one makes the cached list query, the other
 * the three writes. Each record type combines them under the same family, so that its writes name
 * the list they change.
 */
import type {
  CreateBrandRequest,
  CreateProductCategoryRequest,
  CreateProductTagRequest,
  CreateTaxRateRequest,
  CreateUnitRequest,
  DecimalString,
  TaxRateAppliesTo,
  UpdateBrandRequest,
  UpdateProductCategoryRequest,
  UpdateTaxRateRequest,
  UpdateUnitRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import type { QueryFamily } from '../../queries/families';
import { createQueries } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';

type CatalogRecord = { id: string; code: string; name: string; isActive: boolean };

export type Unit = CatalogRecord;
export type Brand = CatalogRecord;
export type ProductCategory = CatalogRecord & { parentId?: string };
export type TaxRate = CatalogRecord & {
  rate: DecimalString;
  appliesTo: TaxRateAppliesTo;
  isDefault: boolean;
};
/**
 * Has no code or active state, unlike the other records here, so it does not build on
 * `CatalogRecord`.
 */
type ProductTag = { id: string; name: string };

/** The short lists that product cards choose from. */
export function catalogCalls(client: InventoryClient) {
  /** Products and documents show the names of what they are in. */
  function writes<Create, Update>(family: QueryFamily, path: string) {
    // The record's own family has to be named as well, because a `ref:` family such as
    // `ref:units:` falls under neither `inv:` nor `finance:`.
    const { post, patch, remove } = writesOver(client)(family, 'inv:', 'finance:');
    return {
      create: (body: Create) => post(path, body),
      // The path is the list's own with the id added: `units` and id 7 give `units/7`.
      update: (id: string, body: Update) => patch(apiPath`${path}/${id}`, body),
      remove: (id: string) => remove(apiPath`${path}/${id}`),
    };
  }

  /** They seldom change, so the forms opened within five minutes share one answer. */
  const shortList = <Item>(family: QueryFamily, path: string, search?: string) =>
    createQueries(family, client).get<Item[]>(path, { query: { search }, staleMs: 300_000 });

  return {
    units: {
      // Units and brands can be searched; the other lists take no search and are asked for whole.
      list: (search?: string) => shortList<Unit>('ref:units:', 'units', search),
      ...writes<CreateUnitRequest, UpdateUnitRequest>('ref:units:', 'units'),
    },
    brands: {
      list: (search?: string) => shortList<Brand>('ref:brands:', 'brands', search),
      ...writes<CreateBrandRequest, UpdateBrandRequest>('ref:brands:', 'brands'),
    },
    categories: {
      list: () => shortList<ProductCategory>('ref:categories:', 'product-categories'),
      ...writes<CreateProductCategoryRequest, UpdateProductCategoryRequest>(
        'ref:categories:',
        'product-categories',
      ),
    },
    taxRates: {
      list: () => shortList<TaxRate>('ref:tax-rates:', 'tax-rates'),
      ...writes<CreateTaxRateRequest, UpdateTaxRateRequest>('ref:tax-rates:', 'tax-rates'),
    },
    tags: {
      // With `never` as the type of its body, `update` exists on tags but can't be called with any
      // value that type-checks.
      list: () => shortList<ProductTag>('ref:tags:', 'product-tags'),
      ...writes<CreateProductTagRequest, never>('ref:tags:', 'product-tags'),
    },
  };
}
