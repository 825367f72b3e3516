/*
 * Defines how the detailed stock list can be filtered and sorted, with labels for its stock
 * filters. The `as const` list feeds the type and the query's enum, so a new filter starts there.
 */
import { paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

export const DETAILED_STOCK_FILTERS = ['ALL', 'IN_STOCK', 'OUT_OF_STOCK', 'NEGATIVE', 'BELOW_MIN'] as const;
export type DetailedStockFilter = (typeof DETAILED_STOCK_FILTERS)[number];

export const DETAILED_STOCK_FILTER_LABELS = labelled<DetailedStockFilter>({
  ALL: 'Tümü',
  IN_STOCK: 'Stokta olanlar',
  OUT_OF_STOCK: 'Stokta olmayanlar',
  NEGATIVE: 'Eksi bakiyeli',
  BELOW_MIN: 'Kritik seviyenin altında',
});

/**
 * Without parameters of its own the query means active products by name, whatever their stock.
 * Passive ones appear only when `status` asks for `PASSIVE` or `ALL`.
 */
export const detailedStockQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    categoryId: id().optional(),
    brandId: id().optional(),
    warehouseId: id().optional(),
    stock: z.enum(DETAILED_STOCK_FILTERS).default('ALL'),
    status: z.enum(['ACTIVE', 'PASSIVE', 'ALL']).default('ACTIVE'),
    sortBy: z.enum(['code', 'name', 'onHand', 'stockValue', 'lastMovement']).default('name'),
  }),
);
export type DetailedStockQuery = z.input<typeof detailedStockQuerySchema>;
