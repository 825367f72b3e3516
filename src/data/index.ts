export * from './api/campaigns';
export * from './api/card-options';
export * from './api/cards';
export * from './api/company-users';
export * from './api/crud-calls';
export * from './api/custom-fields';
export * from './api/finance';
export type * from './api/finance/accounts';
export type * from './api/finance/cash';
export type * from './api/finance/operations';
export type * from './api/finance/payment-links';
export type * from './api/finance/rates';
export type * from './api/finance/trade';
export * from './api/grouped-products';
export * from './api/inventory';
export type * from './api/inventory/catalog';
export type * from './api/inventory/import-export';
export { IMPORT_CHANGES } from './api/inventory/import-export';
export type * from './api/inventory/price-lists';
export type * from './api/inventory/products';
export type * from './api/inventory/stock';
export { lineCountOf } from './api/inventory/stock';
export type * from './api/inventory/stock-reports';
export type * from './api/inventory/vehicles';
export type * from './api/inventory/warehouses';
export * from './api/message-campaigns';
export * from './api/price-level-names';
export * from './api/providers';
export * from './api/reference-data';
export * from './http/api-client';
export * from './http/api-path';
export {
  ApiClient,
  generateRequestId,
  type PagedResult,
  type PageMeta,
  publicCall,
  type QueryParams,
  type RequestOptions,
} from './http/client';
export * from './http/describe-error';
export * from './http/env';
export * from './http/errors';
export * from './http/idempotency-key';
export { endKey, keepOpenWrites, noteWrites, recallKeys, type WriteKeys } from './http/open-writes';
export * from './http/upload';
export * from './offline/connectivity';
export { countRecords, countsOnDevice } from './offline/count-records';
export * from './offline/device-store';
export * from './offline/offline-cache';
export * from './offline/offline-sync';
export * from './offline/outbox';
export * from './offline/vehicle-drafts';
export * from './preferences/appearance';
export * from './preferences/preferences-record';
export * from './preferences/use-company-modules';
export * from './preferences/user-preferences';
export * from './preferences/work-preferences';
export * from './queries/combine-queries';
export { alreadyMerged, changedMeanwhile, decidedOn, type Sight, takeSight } from './queries/decisions';
export type * from './queries/families';
export * from './queries/newest-first';
export * from './queries/offline-search';
export * from './queries/prefetch';
export * from './queries/queries';
export {
  clearQueryCache,
  holdReaders,
  invalidateQueries,
  isWithin,
  onQueriesInvalidated,
  onQueryCacheCleared,
  readAnew,
  refreshQuery,
  setQueryData,
  untilReadAgain,
} from './queries/query-cache';
export * from './queries/use-is-screen-focused';
export * from './queries/use-paginated-query';
export * from './queries/use-query';
export * from './queries/writes';
export * from './session/auth';
export * from './session/permission-catalog';
export * from './session/permissions';
export * from './session/roles';
export * from './session/tenant';
