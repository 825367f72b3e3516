import type { Area } from '../area';
import { Collection } from '../store';
import { type PurchaseRequest, purchaseRequestRoutes } from './requests';
import { requestHistory } from './requests.seed';

class PurchasingRecords {
  readonly purchaseRequests = new Collection<PurchaseRequest>();
}

export const purchasing: Area<PurchasingRecords> = {
  records: PurchasingRecords,
  routes: purchaseRequestRoutes,
  history: { furniture: requestHistory },
};
