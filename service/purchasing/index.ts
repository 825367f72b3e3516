/*
 * Joins the purchasing part of the service into one area: the collection of its requests, the
 * routes for requests and suggested orders, and a history for furniture.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type PurchaseRequest, purchaseRequestRoutes } from './requests';
import { requestHistory } from './requests.seed';
import { suggestedOrderRoutes } from './suggested-orders';

class PurchasingRecords {
  readonly purchaseRequests = new Collection<PurchaseRequest>();
}

export const purchasing: Area<PurchasingRecords> = {
  records: PurchasingRecords,
  routes: [...purchaseRequestRoutes, ...suggestedOrderRoutes],
  history: { furniture: requestHistory },
};
