export * from './api-client';
export * from './api-path';
export * from './auth';
export * from './card-options';
export type * from './cards/assets-and-loans';
export type * from './cards/organization';
export type * from './cards/register';
export type * from './cards/reports';
export * from './cards-api';
export {
  ApiClient,
  generateRequestId,
  type PagedResult,
  type PageMeta,
  type Query,
  type RequestOptions,
} from './client';
export * from './connectivity';
export * from './create-options';
export * from './describe-error';
export * from './device-store';
export * from './early-read';
export * from './env';
export * from './errors';
export type * from './extras/accounts';
export type * from './extras/campaigns';
export type * from './extras/production';
export type * from './extras/products';
export * from './extras-api';
export type * from './finance/cash';
export type * from './finance/cheques';
export type * from './finance/collections';
export type * from './finance/currency';
export type * from './finance/reports';
export type * from './finance/trade';
export * from './finance-api';
export * from './idempotency-key';
export * from './in-turn';
export type * from './inventory/catalog';
export type * from './inventory/client';
export type * from './inventory/import-export';
export type * from './inventory/price-lists';
export type * from './inventory/products';
export type * from './inventory/stock';
export type * from './inventory/stock-reports';
export type * from './inventory/vehicles';
export type * from './inventory/warehouses';
export * from './inventory-api';
export * from './join-queries';
export * from './offline-cache';
export * from './offline-sync';
export * from './outbox';
export * from './permission-catalog';
export * from './permissions';
export * from './preferences-record';
export * from './price-level-names';
export {
  clearQueryCache,
  invalidateQueries,
  onQueriesInvalidated,
  onQueryCacheCleared,
} from './query-cache';
export * from './reference-data';
export * from './roles';
export * from './signal';
export * from './tenant';
export * from './upload';
export * from './use-in-front';
export * from './use-paginated-query';
export * from './use-query';
export * from './vehicle-drafts';
