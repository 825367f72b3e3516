import { addDays, compareTexts, daysBetween, isoWeekday, roundHalfUp } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedNumber, coercedWholeNumber, id, schema, wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';

export const PRODUCTION_OPERATION_STATUSES = ['PENDING', 'IN_PROGRESS', 'DONE'] as const;
export type ProductionOperationStatus = (typeof PRODUCTION_OPERATION_STATUSES)[number];

export const PRODUCTION_OPERATION_STATUS_LABELS = labelled<ProductionOperationStatus>({
  PENDING: 'Bekliyor',
  IN_PROGRESS: 'Çalışıyor',
  DONE: 'Bitti',
});

const minutes = () => coercedNumber().min(0, 'Süre negatif olamaz.').max(100_000);

export const workCenterUpsertSchema = schema(() =>
  z.object({
    code: z.string().trim().min(1, 'Kod girin.').max(30),
    name: z.string().trim().min(2, 'Ad en az 2 karakter olmalı.').max(120),
    hoursPerDay: coercedNumber().min(0.5, 'Günlük en az 0,5 saat.').max(24),
    /** ISO weekdays: 1 is Monday. */
    workDays: z.array(wholeNumber().min(1).max(7)).min(1, 'En az bir çalışma günü seçin.'),
    hourlyCost: coercedNumber().min(0).max(1_000_000).default(0),
    parallelUnits: coercedWholeNumber().min(1).max(100).default(1),
    active: z.boolean().default(true),
  }),
);
export type WorkCenterUpsert = z.input<typeof workCenterUpsertSchema>;

export const routingStepSchema = schema(() =>
  z.object({
    workCenterId: id(),
    name: z.string().trim().min(1, 'Operasyon adı girin.').max(120),
    setupMinutes: minutes().default(0),
    /** For one unit. */
    runMinutes: minutes(),
  }),
);

export const routingUpsertSchema = schema(() => z.object({ steps: z.array(routingStepSchema).max(50) }));
export type RoutingUpsert = z.input<typeof routingUpsertSchema>;

export const completeOperationSchema = schema(() => z.object({ actualMinutes: minutes().optional() }));
export type CompleteOperation = z.input<typeof completeOperationSchema>;

export { isoWeekday };

export const operationMinutes = (setupMinutes: number, runMinutesPerUnit: number, quantity: number) =>
  roundHalfUp(setupMinutes + runMinutesPerUnit * Math.max(0, quantity));

export type ScheduledWorkCenter = {
  id: string;
  /** ISO weekdays: 1 is Monday. */
  workDays: readonly number[];
  minutesPerDay: number;
};

export type OperationToSchedule = {
  id: string;
  orderId: string;
  workCenterId: string;
  /** Position among the operations of the order. */
  sequence: number;
  /** The lower one runs first. */
  priority: number;
  /** The first day on which the operation may run. */
  releaseDate: string;
  remainingMinutes: number;
};

export type ProductionSchedule = {
  /** In the order in which they were booked; `end` is null when the horizon is too short. */
  operations: { id: string; start: string | null; end: string | null }[];
  /** By work center: the minutes booked on each day of the horizon. */
  load: Record<string, number[]>;
  /** By work center: the minutes that found no room in the horizon. */
  overflow: Record<string, number>;
};

type PlannedDay = {
  index: number;
  date: string;
  capacity: number;
  load: number;
};

/** Minutes this small are what floating-point subtraction leaves behind. */
const negligibleMinutes = 1e-6;

/** Books as many of the minutes as the days have room for, filling each day before the next. */
function book(days: readonly PlannedDay[], minutesToBook: number) {
  let remaining = minutesToBook;
  let first: PlannedDay | undefined;
  let last: PlannedDay | undefined;
  for (const day of days) {
    const free = day.capacity - day.load;
    if (free <= negligibleMinutes) continue;
    const booked = Math.min(free, remaining);
    day.load += booked;
    remaining -= booked;
    first ??= day;
    last = day;
    if (remaining <= negligibleMinutes) return { first, last, remaining: 0 };
  }
  return { first, last, remaining };
}

const byPriority = (a: OperationToSchedule, b: OperationToSchedule) =>
  a.priority - b.priority || compareTexts(a.orderId, b.orderId) || a.sequence - b.sequence;

/**
 * Books the operations one after another onto the free capacity of their work centers. An
 * operation may start on the day on which the one before it in its order ends, and what is
 * booked never moves for a later one.
 */
export function scheduleOperations(
  workCenters: readonly ScheduledWorkCenter[],
  operations: readonly OperationToSchedule[],
  startDay: string,
  dayCount: number,
): ProductionSchedule {
  const dates = Array.from({ length: dayCount }, (_, index) => addDays(startDay, index));
  const plans = new Map(
    workCenters.map(({ id, workDays, minutesPerDay }) => {
      const days = dates.map((date, index): PlannedDay => {
        const capacity = workDays.includes(isoWeekday(date)) ? minutesPerDay : 0;
        return { index, date, capacity, load: 0 };
      });
      return [id, { days, overflow: 0 }];
    }),
  );
  const nextDayOfOrder = new Map<string, number>();

  const scheduled = [...operations].sort(byPriority).map((operation) => {
    const { id, orderId, remainingMinutes } = operation;
    const plan = plans.get(operation.workCenterId);
    if (!plan) return { id, start: null, end: null };

    // An unreadable release date holds nothing back.
    const releaseDay = daysBetween(startDay, operation.releaseDate) || 0;
    const firstDay = Math.max(0, releaseDay, nextDayOfOrder.get(orderId) ?? 0);
    if (remainingMinutes <= negligibleMinutes) {
      const date = dates[firstDay] ?? null;
      return { id, start: date, end: date };
    }

    const { first, last, remaining } = book(plan.days.slice(firstDay), remainingMinutes);
    const finished = remaining === 0 ? last : undefined;
    plan.overflow += remaining;
    nextDayOfOrder.set(orderId, finished?.index ?? dayCount);
    return { id, start: first?.date ?? null, end: finished?.date ?? null };
  });

  const planned = [...plans];
  return {
    operations: scheduled,
    load: Object.fromEntries(planned.map(([id, plan]) => [id, plan.days.map((day) => day.load)])),
    overflow: Object.fromEntries(planned.map(([id, plan]) => [id, plan.overflow])),
  };
}
