/*
 * Answers for work centers, the routings of recipes, the queue of operations and the capacity
 * plan. Steps saved through a routing live on the recipe and reach an order only when it is
 * opened, so saving them leaves the operations of existing orders alone. The queue and the plan
 * are worked out by planOperations on each request and never stored, which is why they follow a
 * change to an order or a work center at once.
 */
import { z } from 'zod';
import {
  isOpenProductionOrder as isOpen,
  paginationQuerySchema,
  routingUpsertSchema,
  workCenterUpsertSchema,
} from '@/domain';
import type { CapacityPlan, QueuedOperation, Routing } from '@/features/production/capacity-api';
import { addDays, isoWeekday, roundHalfUp, sum, turkishDay } from '@/lib';
import type { Sent } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, put, requireMember } from '../route';
import { now, type Stored } from '../store';
import type { Bom } from './boms';
import { dailyMinutes, operationViews, planOperations } from './operations';

/**
 * Time and cost for one unit, from run minutes alone; setup isn't counted here. A step of 30
 * minutes at an hourly cost of 200 adds 100, and the cost is rounded once, after adding up.
 */
function routingOf({ products, workCenters }: CompanyRecords, { id, name, productId, steps }: Stored<Bom>) {
  const cost = steps.map(
    ({ runMinutes, workCenterId }) => (runMinutes / 60) * workCenters.get(workCenterId).hourlyCost,
  );
  return {
    bomId: id,
    bomName: name,
    productCode: products.get(productId).code,
    steps: [...steps],
    unitMinutes: sum(steps.map(({ runMinutes }) => runMinutes)),
    unitCost: roundHalfUp(sum(cost)),
  } satisfies Routing;
}

/** What waits and what runs, in the order in which it is planned. */
function queue({ records }: MemberContext): Sent<QueuedOperation>[] {
  // The plan gives the order of the queue; the stored operations are looked up again because the
  // views are made from those.
  const planned = planOperations(records).operations.map(({ id }) => records.operations.get(id));
  const views = operationViews(records, planned);
  // The views come back in the order they were asked for, so the same index pairs an operation
  // with its view.
  return planned.flatMap(({ orderId }, index) => {
    const view = views[index];
    return view ? [{ ...view, orderNumber: records.productionOrders.get(orderId).orderNumber }] : [];
  });
}

function plan({ records, query }: MemberContext): Sent<CapacityPlan> {
  // The number arrives as text and is coerced; left out it is 14, and 0, 91 or 1.5 is refused.
  const { days } = query(z.object({ days: z.coerce.number().int().min(1).max(90).default(14) }));
  const { operations, load, overflow } = planOperations(records, days);
  const today = turkishDay(now());
  // An operation without an end keeps its key here, so that has() still tells it from one that
  // isn't planned.
  const endOf = new Map(operations.map(({ id, end }) => [id, end]));
  return {
    workCenters: records.workCenters.with('active', true).map((workCenter) => {
      const { id, code, name, workDays } = workCenter;
      return {
        workCenterId: id,
        code,
        name,
        overflowMinutes: roundHalfUp(overflow[id] ?? 0),
        days: (load[id] ?? []).map((loadMinutes, index) => {
          // The first load entry is today's, and each further one is a day later.
          const date = addDays(today, index);
          const capacityMinutes = workDays.includes(isoWeekday(date)) ? dailyMinutes(workCenter) : 0;
          return { date, capacityMinutes, loadMinutes: roundHalfUp(loadMinutes) };
        }),
      };
    }),
    orders: records.productionOrders
      .all()
      .filter(isOpen)
      .map(({ id, orderNumber, productId, plannedDate }) => {
        const toDo = records.operations.with('orderId', id).filter((operation) => endOf.has(operation.id));
        const ends = toDo.map((operation) => endOf.get(operation.id) ?? null);
        // One operation without an end leaves the finish of the whole order unknown; otherwise the
        // last end counts. An unknown finish makes an order with work left late, finishing on the
        // planned day doesn't, and an order with nothing left to do is never late.
        const estimatedFinish = ends.includes(null) ? null : (ends.sort().at(-1) ?? null);
        return {
          orderId: id,
          orderNumber,
          productName: records.products.get(productId).name,
          plannedDate,
          estimatedFinish,
          remainingMinutes: sum(toDo.map(({ plannedMinutes }) => plannedMinutes)),
          late: toDo.length > 0 && (!estimatedFinish || estimatedFinish > plannedDate),
        };
      }),
  };
}

const mayView = requireMember('production.view');

export const capacityRoutes = [
  ...resource('production/capacity/work-centers', {
    collection: ({ workCenters }) => workCenters,
    view: (workCenter) => workCenter,
    can: { read: 'production.view', write: 'production.manage' },
    query: paginationQuerySchema,
    paged: false,
    search: ({ code, name }) => [code, name],
    sortBy: ({ createdAt }) => Date.parse(createdAt),
    create: workCenterUpsertSchema,
    update: workCenterUpsertSchema,
    updateMethod: 'PUT',
    unique: 'code',
  }),
  get('production/capacity/routings', mayView, ({ records }) =>
    records.boms.all().map((bom) => routingOf(records, bom)),
  ),
  put('production/capacity/routings/:id', requireMember('production.manage'), (context) => {
    const { records, param, body } = context;
    const { steps } = body(routingUpsertSchema);
    // These lookups come before the update, so one that fails leaves the recipe with the steps it
    // had.
    for (const { workCenterId } of steps) records.workCenters.get(workCenterId);
    return routingOf(records, records.boms.update(param('id'), { steps }));
  }),
  get('production/capacity/queue', mayView, queue),
  get('production/capacity/plan', mayView, plan),
];
