/*
 * Runs the scheduler on two small work centers and compares the booked days, the load and the
 * overflow. The cases cover work that spills over, a horizon that is too short, the booking order,
 * release dates and rounding noise.
 */
import { isoWeekday, type OperationToSchedule, operationMinutes, scheduleOperations } from './routings';

// 2024-01-01 is a Monday.
const monday = '2024-01-01';
const weekdays = [1, 2, 3, 4, 5];
/**
 * Each center has 480 minutes on a weekday and none at the weekend. No center is called 'paint',
 * which one case below relies on.
 */
const centers = [
  { id: 'saw', workDays: weekdays, minutesPerDay: 480 },
  { id: 'press', workDays: weekdays, minutesPerDay: 480 },
];

/**
 * The order id defaults to the operation's id, so operations belong to separate orders unless a
 * case sets orderId.
 */
const operation = (id: string, fields: Partial<OperationToSchedule>): OperationToSchedule => ({
  id,
  orderId: id,
  workCenterId: 'saw',
  sequence: 1,
  priority: 1,
  releaseDate: monday,
  remainingMinutes: 60,
  ...fields,
});

test('weekdays run from Monday to Sunday', () => {
  expect([isoWeekday(monday), isoWeekday('2024-01-07')]).toEqual([1, 7]);
});

test('an operation takes its set-up and the run of each unit', () => {
  // 15 + 2.5 × 4 = 25. A negative quantity counts as 0, which leaves the set-up alone.
  expect(operationMinutes(15, 2.5, 4)).toBe(25);
  expect(operationMinutes(15, 2.5, -4)).toBe(15);
});

test('work spills over to the next day, and the next operation of the order follows on that day', () => {
  const schedule = scheduleOperations(
    centers,
    [
      operation('second', { orderId: 'A', sequence: 2, workCenterId: 'press' }),
      operation('first', { orderId: 'A', remainingMinutes: 600 }),
    ],
    monday,
    3,
  );
  // The first operation takes 480 minutes on Monday and 120 on Tuesday, so the second may start on
  // Tuesday. It is listed second although it was passed first, since the result follows the
  // booking order.
  expect(schedule).toEqual({
    operations: [
      { id: 'first', start: '2024-01-01', end: '2024-01-02' },
      { id: 'second', start: '2024-01-02', end: '2024-01-02' },
    ],
    load: { saw: [480, 120, 0], press: [0, 60, 0] },
    overflow: { saw: 0, press: 0 },
  });
});

test('what does not fit overflows and holds back the rest of its order', () => {
  const schedule = scheduleOperations(
    centers,
    [
      operation('long', { orderId: 'A', remainingMinutes: 1000 }),
      operation('after', { orderId: 'A', sequence: 2, workCenterId: 'press' }),
      operation('done', { orderId: 'A', sequence: 3, remainingMinutes: 0 }),
      operation('elsewhere', { orderId: 'B', workCenterId: 'paint' }),
    ],
    monday,
    2,
  );
  // 'long' starts but does not end, which pushes its order past the last day. 'done' has no
  // minutes left and still gets no date, and 'elsewhere' names an unknown center.
  expect(schedule.operations).toEqual([
    { id: 'long', start: '2024-01-01', end: null },
    { id: 'after', start: null, end: null },
    { id: 'done', start: null, end: null },
    { id: 'elsewhere', start: null, end: null },
  ]);
  // Two days hold 960 of the 1000 minutes, which leaves 40. 'after' finds no day at all, so its
  // full 60 overflow; the unknown center gets no entry.
  expect(schedule.overflow).toEqual({ saw: 40, press: 60 });
});

test('lower priorities run first, then orders by their ids', () => {
  const { operations } = scheduleOperations(
    centers,
    [operation('B', {}), operation('A', {}), operation('C', { priority: 0 })],
    monday,
    1,
  );
  // C has priority 0 and goes first; A and B tie on 1 and are ordered by order id.
  expect(operations.map(({ id }) => id)).toEqual(['C', 'A', 'B']);
});

test.each([
  ['a start on Saturday waits for Monday', '2024-01-06', '2024-01-06', '2024-01-08'],
  ['a release in the past starts at once', monday, '2023-12-20', monday],
  ['a release later on is waited for', monday, '2024-01-03', '2024-01-03'],
  ['an unreadable release holds nothing back', monday, '', monday],
])('%s', (_, startDay, releaseDate, start) => {
  // Seven days from any start include a Monday, so the Saturday case has room to wait.
  const { operations } = scheduleOperations(centers, [operation('A', { releaseDate })], startDay, 7);
  expect(operations).toEqual([{ id: 'A', start, end: start }]);
});

// The three add up to 480, but subtracting decimals can leave a tiny remainder. It must not push
// the end to Tuesday.
test('minutes that fill a day exactly end on that day', () => {
  const { operations } = scheduleOperations(
    centers,
    [100.1, 166.5, 213.4].map((remainingMinutes, index) => operation(`${index}`, { remainingMinutes })),
    monday,
    2,
  );
  expect(operations.map(({ end }) => end)).toEqual([monday, monday, monday]);
});
