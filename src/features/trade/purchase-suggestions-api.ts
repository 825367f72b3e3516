/*
 * Reads purchase suggestions and turns chosen ones into orders, sending along which shortages the
 * user was looking at and the product ids of the lines across all orders.
 */
import { createQueries, createWrites } from '@/data';
import type { CreateSuggestedOrdersRequest } from '@/domain';

const { get } = createQueries('inv:purchase-suggestions:');
const { post } = createWrites('finance:', 'inv:');

export const purchaseSuggestions = {
  // An empty warehouse id becomes undefined, so it isn't passed on as a blank filter.
  list: (warehouseId?: string) =>
    get('purchase-suggestions', { query: { warehouseId: warehouseId || undefined } }),
  /** `readAs` is the key of the shortages that are ordered. */
  createOrders: (body: CreateSuggestedOrdersRequest, readAs: string) =>
    post('purchase-suggestions/orders', body, {
      about: {
        key: readAs,
        linesOf: body.orders.flatMap(({ lines }) => lines.map((line) => line.productId)),
      },
    }),
};
