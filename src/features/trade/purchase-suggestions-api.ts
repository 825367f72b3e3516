import { createQueries, createWrites } from '@/data';
import type { CreateSuggestedOrdersRequest } from '@/domain';

const { get } = createQueries('inv:purchase-suggestions:');
const { post } = createWrites('finance:', 'inv:');

export const purchaseSuggestions = {
  list: (warehouseId?: string) =>
    get('purchase-suggestions', { query: { warehouseId: warehouseId || undefined } }),
  createOrders: (body: CreateSuggestedOrdersRequest) => post('purchase-suggestions/orders', body),
};
