/*
 * Sets up the routes for units, product tags, brands and product categories, the lists that
 * products refer to. All four hand their rules to resource: the schema for what may be sent, the
 * field that must be unique, the permission to write and the order of the list. Their deletable
 * checks look into the products, so that none is left with an id that leads nowhere.
 */
import type { z } from 'zod';
import {
  createBrandRequestSchema,
  createProductCategoryRequestSchema,
  createProductTagRequestSchema,
  createUnitRequestSchema,
  paginationQuerySchema,
  updateBrandRequestSchema,
  updateProductCategoryRequestSchema,
  updateUnitRequestSchema,
} from '@/domain';
import { resource } from '../resource';

/**
 * Taken from the schemas for creating, so a new field there reaches the stored record's type as
 * well.
 */
export type Brand = z.output<typeof createBrandRequestSchema>;
export type ProductCategory = z.output<typeof createProductCategoryRequestSchema>;
export type ProductTag = z.output<typeof createProductTagRequestSchema>;

export const catalogRoutes = [
  ...resource('units', {
    collection: ({ units }) => units,
    view: (unit) => unit,
    can: { write: 'unit.manage' },
    query: paginationQuerySchema,
    paged: false,
    search: ({ code, name }) => [code, name],
    sortBy: ({ name }) => name,
    unique: 'code',
    create: createUnitRequestSchema,
    update: updateUnitRequestSchema,
    // A unit can go only when no product has it as its base unit.
    deletable: ({ id }, { records }) => records.products.with('baseUnitId', id).length === 0,
  }),
  ...resource('product-tags', {
    collection: ({ productTags }) => productTags,
    view: (tag) => tag,
    can: { write: 'product.manageTags' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    unique: 'name',
    create: createProductTagRequestSchema,
    // Each product holds a list of tags, so this goes through all products instead of looking up a
    // single id. One product with the tag is enough to keep it.
    deletable: ({ id }, { records }) => records.products.all().every(({ tagIds }) => !tagIds.includes(id)),
  }),
  ...resource('brands', {
    collection: ({ brands }) => brands,
    view: (brand) => brand,
    can: { write: 'brand.manage' },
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
    can: { write: 'category.manage' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    unique: 'code',
    create: createProductCategoryRequestSchema,
    update: updateProductCategoryRequestSchema,
    // Subcategories hold a category as firmly as products do: a branch has to be deleted from its
    // lowest categories upwards, or children would point to a parent that is gone.
    deletable: ({ id }, { records }) =>
      records.products.with('categoryId', id).length === 0 &&
      records.productCategories.with('parentId', id).length === 0,
  }),
];
