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
import type { InventoryClient } from './client';

type CatalogRecord = { id: string; code: string; name: string; isActive: boolean };

export type Unit = CatalogRecord;
export type Brand = CatalogRecord;
export type ProductCategory = CatalogRecord & { parentId: string | null };
export type TaxRate = CatalogRecord & {
  rate: DecimalString;
  appliesTo: TaxRateAppliesTo;
  isDefault: boolean;
};
type ProductTag = { id: string; name: string };

/** The short lists that product cards choose from. */
export function catalogCalls(client: InventoryClient) {
  const writes = <Create, Update>(list: string) => ({
    create: (body: Create) => client.post(list, body),
    update: (id: string, body: Update) => client.patch(apiPath`${list}/${id}`, body),
    remove: (id: string) => client.delete(apiPath`${list}/${id}`),
  });

  /** They seldom change, so the forms opened within five minutes share one answer. */
  const shortList = <Item>(family: QueryFamily, path: string, search?: string) =>
    createQueries(family, client).get<Item[]>(path, { query: { search }, staleMs: 300_000 });

  return {
    units: {
      list: (search?: string) => shortList<Unit>('ref:units:', 'units', search),
      ...writes<CreateUnitRequest, UpdateUnitRequest>('units'),
    },
    brands: {
      list: (search?: string) => shortList<Brand>('ref:brands:', 'brands', search),
      ...writes<CreateBrandRequest, UpdateBrandRequest>('brands'),
    },
    categories: {
      list: () => shortList<ProductCategory>('ref:categories:', 'product-categories'),
      ...writes<CreateProductCategoryRequest, UpdateProductCategoryRequest>('product-categories'),
    },
    taxRates: {
      list: () => shortList<TaxRate>('ref:tax-rates:', 'tax-rates'),
      ...writes<CreateTaxRateRequest, UpdateTaxRateRequest>('tax-rates'),
    },
    tags: {
      list: () => shortList<ProductTag>('ref:tags:', 'product-tags'),
      create: (body: CreateProductTagRequest) => client.post('product-tags', body),
      remove: (id: string) => client.delete(apiPath`product-tags/${id}`),
    },
  };
}
