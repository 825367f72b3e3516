import type { z } from 'zod';
import {
  createBrandRequestSchema,
  createProductCategoryRequestSchema,
  paginationQuerySchema,
  updateBrandRequestSchema,
  updateProductCategoryRequestSchema,
} from '@/domain';
import { resource } from '../resource';

export type Brand = z.output<typeof createBrandRequestSchema>;
export type ProductCategory = z.output<typeof createProductCategoryRequestSchema>;

export const catalogRoutes = [
  ...resource('brands', {
    collection: ({ brands }) => brands,
    view: (brand) => brand,
    can: { write: 'product.update' },
    query: paginationQuerySchema,
    paged: false,
    search: ({ code, name }) => [code, name],
    sortBy: ({ name }) => name,
    unique: 'code',
    create: createBrandRequestSchema,
    update: updateBrandRequestSchema,
    deletable: ({ id }, { records }) => records.products.with('brandId', id).length === 0,
  }),
  ...resource('product-categories', {
    collection: ({ productCategories }) => productCategories,
    view: (category) => category,
    can: { write: 'product.update' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    unique: 'code',
    create: createProductCategoryRequestSchema,
    update: updateProductCategoryRequestSchema,
    deletable: ({ id }, { records }) =>
      records.products.with('categoryId', id).length === 0 &&
      records.productCategories.with('parentId', id).length === 0,
  }),
];
