/*
 * Derives the unit and product types from the output of their request schemas, and adds a route
 * that returns the names of the price levels.
 */
import type { z } from 'zod';
import type { createProductRequestSchema, createUnitRequestSchema, ProductStatus } from '@/domain';
import { get, member } from './route';

export type Unit = z.output<typeof createUnitRequestSchema>;

export type Product = z.output<typeof createProductRequestSchema> & { code: string; status: ProductStatus };

export const productRoutes = [
  get('price-lists/level-names', member(), ({ records }) => ({ names: records.priceLevelNames })),
];
