import { apiClient, apiPath, createQueries } from '@/data';
import type { CompleteOperation, ProductionOperationStatus } from '@/domain';

/** A step of an order on its way through the work centers. */
export type ProductionOperation = {
  id: string;
  /** From 1. */
  sequence: number;
  name: string;
  workCenterName: string;
  status: ProductionOperationStatus;
  plannedMinutes: number | null;
  actualMinutes: number | null;
  /** Both are null when the plan doesn't reach as far. */
  scheduledStart: string | null;
  scheduledEnd: string | null;
};

const { get } = createQueries('inv:production:capacity:');

export const capacityApi = {
  /** Asked for anew each time: what stands before it in the plan moves an operation as well. */
  operations: (orderId: string) =>
    get<ProductionOperation[]>(apiPath`production/capacity/orders/${orderId}/operations`, { staleMs: 0 }),
  startOperation: (id: string) => apiClient.post(apiPath`production/capacity/operations/${id}/start`, {}),
  /** Without its minutes, it took the time since its start. */
  completeOperation: (id: string, body: CompleteOperation) =>
    apiClient.post(apiPath`production/capacity/operations/${id}/complete`, body),
};
