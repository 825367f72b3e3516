import { apiPath, createQueries, createWrites, entryOf, type FetchOptions } from '@/data';
import type { CompleteOperation, ProductionOperationStatus, RoutingUpsert, WorkCenterUpsert } from '@/domain';

/** A machine, a line or a team that production runs through. */
export type WorkCenter = {
  id: string;
  code: string;
  name: string;
  hoursPerDay: number;
  /** How many of them work side by side. */
  parallelUnits: number;
  /** In lira. */
  hourlyCost: number;
  /** ISO weekdays: 1 is Monday. */
  workDays: number[];
  active: boolean;
};

export type RoutingStep = {
  workCenterId: string;
  name: string;
  setupMinutes: number;
  /** For one unit. */
  runMinutes: number;
};

/** The way of a recipe's product through the work centers; without steps it has none yet. */
export type Routing = {
  bomId: string;
  bomName: string;
  productCode: string;
  steps: RoutingStep[];
  /** Both are for one unit, the cost in lira. */
  unitMinutes: number;
  unitCost: number;
};

/** A step of an order on its way through the work centers. */
export type ProductionOperation = {
  id: string;
  /** From 1. */
  sequence: number;
  name: string;
  workCenterName: string;
  status: ProductionOperationStatus;
  plannedMinutes?: number;
  actualMinutes?: number;
  /** Both are absent when the plan doesn't reach as far. */
  scheduledStart?: string;
  scheduledEnd?: string;
};

export type QueuedOperation = ProductionOperation & { orderNumber: string };

export type PlannedDay = { date: string; capacityMinutes: number; loadMinutes: number };

export type PlannedWorkCenter = {
  workCenterId: string;
  code: string;
  name: string;
  /** The work that finds no room in the days of the plan. */
  overflowMinutes: number;
  days: PlannedDay[];
};

export type PlannedOrder = {
  orderId: string;
  orderNumber: string;
  productName: string;
  plannedDate: string;
  /** Absent when the order isn't done within the days of the plan. */
  estimatedFinish?: string;
  /** 0 when there is nothing to plan. */
  remainingMinutes: number;
  /** Whether it will be done after its day. */
  late: boolean;
};

export type CapacityPlan = { workCenters: PlannedWorkCenter[]; orders: PlannedOrder[] };

const { get } = createQueries('inv:production:capacity:');
const { post, put } = createWrites('inv:', 'finance:reports:');

/** Orders, recipes and work centers all move the plan, so that nothing of it counts as fresh. */
const staleMs = 0;

const routings = () => get<Routing[]>('production/capacity/routings', { staleMs });

export const capacityApi = {
  plan: () => get<CapacityPlan>('production/capacity/plan', { query: { days: 14 }, staleMs }),
  queue: () => get<QueuedOperation[]>('production/capacity/queue', { staleMs }),

  workCenters: () => get<WorkCenter[]>('production/capacity/work-centers', { staleMs }),
  createWorkCenter: (body: WorkCenterUpsert) => post('production/capacity/work-centers', body),
  updateWorkCenter: (id: string, body: WorkCenterUpsert) =>
    put(apiPath`production/capacity/work-centers/${id}`, body),

  routings,
  /** One recipe's, out of the list. */
  routing: (bomId: string) => {
    const { key, fetch } = routings();
    const rows = async (options?: FetchOptions) =>
      (await fetch(options)).map((routing) => ({ id: routing.bomId, ...routing }));
    return entryOf({ key, fetch: rows }, bomId);
  },
  updateRouting: (bomId: string, body: RoutingUpsert) =>
    put(apiPath`production/capacity/routings/${bomId}`, body),

  operations: (orderId: string) =>
    get<ProductionOperation[]>(apiPath`production/capacity/orders/${orderId}/operations`, { staleMs }),
  startOperation: (id: string) => post(apiPath`production/capacity/operations/${id}/start`, {}),
  /** Without its minutes, it took the time since its start. */
  completeOperation: (id: string, body: CompleteOperation) =>
    post(apiPath`production/capacity/operations/${id}/complete`, body),
};
