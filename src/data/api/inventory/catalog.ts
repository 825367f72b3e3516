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
export type ProductTag = { id: string; name: string };

/** The short lists that product cards choose from. */
export function catalogCalls(client: InventoryClient) {
  const writes = <Create, Update>(list: string) => ({
    create: (body: Create) => client.post(list, body),
    update: (id: string, body: Update) => client.patch(apiPath`${list}/${id}`, body),
    remove: (id: string) => client.delete(apiPath`${list}/${id}`),
  });

  return {
    units: {
      list: (search?: string) => client.get<Unit[]>('units', { query: { search } }),
      ...writes<CreateUnitRequest, UpdateUnitRequest>('units'),
    },
    brands: {
      list: (search?: string) => client.get<Brand[]>('brands', { query: { search } }),
      ...writes<CreateBrandRequest, UpdateBrandRequest>('brands'),
    },
    categories: {
      list: () => client.get<ProductCategory[]>('product-categories'),
      ...writes<CreateProductCategoryRequest, UpdateProductCategoryRequest>('product-categories'),
    },
    taxRates: {
      list: () => client.get<TaxRate[]>('tax-rates'),
      ...writes<CreateTaxRateRequest, UpdateTaxRateRequest>('tax-rates'),
    },
    tags: {
      list: () => client.get<ProductTag[]>('product-tags'),
      create: (body: CreateProductTagRequest) => client.post('product-tags', body),
      remove: (id: string) => client.delete(apiPath`product-tags/${id}`),
    },
  };
}
