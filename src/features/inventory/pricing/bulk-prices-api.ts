import { apiClient, apiPath, createQueries, createWrites, type Query } from '@/data';
import type { BulkPriceField, BulkPriceOperation, BulkPriceRequest, DecimalString } from '@/domain';

export type BulkPriceAnswer = {
  /** How many products the filter selects. */
  matched: number;
  /** How many prices the rule would change. */
  changed: number;
  rows: {
    productId: string;
    /** On the row of a variant with a price of its own. */
    variantId?: string;
    code: string;
    name: string;
    oldPrice?: DecimalString;
    /** Missing where there is no price to work it out from. */
    newPrice?: DecimalString;
    currency: string;
    /** The price stays as it is. */
    skipped: boolean;
  }[];
};

/** A rule that was applied. */
export type BulkPriceEntry = {
  id: string;
  field: BulkPriceField;
  operation: BulkPriceOperation;
  value: number;
  changed: number;
  createdAt: string;
  createdByName?: string;
  revertedAt?: string;
};

const { get } = createQueries('inv:bulk-prices:');
const { post } = createWrites('inv:', 'finance:reports:');

/** What a rule would make of the prices. */
const preview = (rule: BulkPriceRequest): Query<BulkPriceAnswer> => ({
  key: `inv:bulk-prices:preview:${JSON.stringify(rule)}`,
  fetch: (options) => apiClient.post('bulk-prices/preview', rule, { ...options, readOnly: true }),
});

export const bulkPrices = {
  history: () => get<BulkPriceEntry[]>('bulk-prices/history', { staleMs: 0 }),
  preview,
  apply: (rule: BulkPriceRequest) =>
    post<{ changed: number }>('bulk-prices/apply', rule, { about: preview(rule).key }),
  revert: (id: string) =>
    post<{ reverted: number; skipped: number }>(apiPath`bulk-prices/history/${id}/revert`, {}),
};
