/*
 * Turns the steps of a recipe into the operations of an order, plans them onto work centers and
 * moves them from PENDING through IN_PROGRESS to DONE. Operations are created once, when the order
 * is opened, while their planned start and end are worked out anew whenever they are read.
 * Starting an operation also starts an order that is still planned, but completing the last one
 * doesn't complete the order: that moves stock and has its own route.
 */
import type { z } from 'zod';
import {
  completeOperationSchema,
  isOpenProductionOrder as isOpen,
  operationMinutes,
  type ProductionOperationStatus,
  scheduleOperations,
  type workCenterUpsertSchema,
} from '@/domain';
import type { ProductionOperation } from '@/features/production/capacity-api';
import { roundHalfUp, turkishDay } from '@/lib';
import type { Sent } from '../http';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { get, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import type { Bom } from './boms';
import type { ProductionOrder } from './orders';

export type WorkCenter = z.output<typeof workCenterUpsertSchema>;

/**
 * The work center and name are copied from the step, and the minutes are fixed for the order's
 * quantity, so later changes to the recipe don't reach it.
 */
export type Operation = Pick<Bom['steps'][number], 'workCenterId' | 'name'> & {
  orderId: string;
  sequence: number;
  status: ProductionOperationStatus;
  plannedMinutes: number;
  /**
   * Set by startOperation; completeOperation measures the time from it.
   */
  startedAt?: string;
  actualMinutes?: number;
};

/** Sends an order through the steps of its recipe. */
export function createOperations(records: CompanyRecords, order: Stored<ProductionOrder>, { steps }: Bom) {
  // Setup and run minutes go into one planned figure for the whole order and aren't kept apart. A
  // recipe without steps gives an order without operations.
  for (const [index, { setupMinutes, runMinutes, ...step }] of steps.entries()) {
    records.operations.create({
      ...step,
      orderId: order.id,
      sequence: index + 1,
      status: 'PENDING',
      plannedMinutes: operationMinutes(setupMinutes, runMinutes, Number(order.quantity)),
    });
  }
}

/**
 * Two units running 8 hours side by side give 960 minutes a day.
 */
export const dailyMinutes = ({ hoursPerDay, parallelUnits }: WorkCenter) => 60 * hoursPerDay * parallelUnits;

/** How many days the plan looks ahead unless asked for another number. */
const horizon = 14;

/** Books what is still to be done onto the work centers in use, the order that is due first before the others. */
export function planOperations(records: CompanyRecords, dayCount = horizon) {
  const { operations, productionOrders, workCenters } = records;
  const today = turkishDay(now());
  // What is done, or belongs to an order that is no longer open, takes up no capacity. An
  // operation already running still counts with all its planned minutes.
  const toDo = operations.all().flatMap((operation) => {
    const order = productionOrders.get(operation.orderId);
    if (operation.status === 'DONE' || !isOpen(order)) return [];
    return [
      {
        ...operation,
        priority: Date.parse(order.plannedDate),
        releaseDate: today,
        remainingMinutes: operation.plannedMinutes,
      },
    ];
  });
  const inUse = workCenters.with('active', true).map((workCenter) => ({
    id: workCenter.id,
    workDays: workCenter.workDays,
    minutesPerDay: dailyMinutes(workCenter),
  }));
  return scheduleOperations(inUse, toDo, today, dayCount);
}

/** These operations as they are answered, in the order given. */
export function operationViews(
  records: CompanyRecords,
  operations: readonly Stored<Operation>[],
): Sent<ProductionOperation>[] {
  // The plan covers all open orders and not just the operations asked for, because they compete
  // for the same work centers. What the plan leaves out, such as a finished operation, is answered
  // with null for its start and end.
  const plan = new Map(planOperations(records).operations.map((planned) => [planned.id, planned]));
  return operations.map(({ id, sequence, name, workCenterId, status, plannedMinutes, actualMinutes }) => ({
    id,
    sequence,
    name,
    workCenterName: records.workCenters.get(workCenterId).name,
    status,
    plannedMinutes,
    actualMinutes: actualMinutes ?? null,
    scheduledStart: plan.get(id)?.start ?? null,
    scheduledEnd: plan.get(id)?.end ?? null,
  }));
}

/** An operation that can be moved on from this status. */
function operationIn(records: CompanyRecords, id: string, status: ProductionOperationStatus) {
  const operation = records.operations.get(id);
  const order = records.productionOrders.get(operation.orderId);
  // Both must hold: a second start of the same operation is refused, and so is moving one on after
  // its order was completed or cancelled.
  if (operation.status !== status || !isOpen(order)) throw conflict('Operasyonun durumu buna uygun değil.');
  return { operation, order };
}

export function startOperation(records: CompanyRecords, operationId: string) {
  const { operation, order } = operationIn(records, operationId, 'PENDING');
  records.operations.update(operation.id, { status: 'IN_PROGRESS', startedAt: now().toISOString() });
  // Only the first start finds the order still planned; later ones leave its status alone.
  if (order.status === 'PLANNED') records.productionOrders.update(order.id, { status: 'IN_PROGRESS' });
}

function completeOperation(records: CompanyRecords, operationId: string, actualMinutes?: number) {
  const { operation } = operationIn(records, operationId, 'IN_PROGRESS');
  // Milliseconds divided by 60,000 are minutes, so 5,400,000 gives 90. It is used only if the
  // request names no minutes of its own.
  const passed = (now().getTime() - Date.parse(operation.startedAt ?? '')) / 60_000;
  records.operations.update(operation.id, {
    status: 'DONE',
    actualMinutes: actualMinutes ?? roundHalfUp(passed),
  });
}

export const operationRoutes = [
  get('production/capacity/orders/:id/operations', requireMember('production.view'), ({ records, param }) =>
    operationViews(records, records.operations.with('orderId', param('id'))),
  ),
  post('production/capacity/operations/:id/start', requireMember('production.manage'), ({ records, param }) =>
    startOperation(records, param('id')),
  ),
  post(
    'production/capacity/operations/:id/complete',
    requireMember('production.manage'),
    ({ records, param, body }) =>
      completeOperation(records, param('id'), body(completeOperationSchema).actualMinutes),
  ),
];
