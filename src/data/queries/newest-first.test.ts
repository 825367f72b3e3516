/*
 * Starts a hundred reads in one go and notes the order in which they begin and the most that run
 * together.
 */
import { newestFirst } from './newest-first';

test('a list is read from its top, and after a long way through it what was drawn last', async () => {
  const started: number[] = [];
  let running = 0;
  let most = 0;
  const read = (row: number) =>
    newestFirst({
      key: `${row}`,
      async fetch() {
        started.push(row);
        running += 1;
        most = Math.max(most, running);
        await new Promise(setImmediate);
        running -= 1;
        // A failed read must free its slot as well, or the rest would share two.
        if (row === 1) throw new Error('Lost.');
      },
    }).fetch();
  const rows = Array.from({ length: 100 }, (_, index) => read(index + 1));
  await Promise.allSettled(rows);
  expect(most).toBe(3);
  // Rows 1 to 3 take the slots; 51 to 100 then wait in front, and 4 to 50 behind them, taken from
  // the end.
  expect(started.slice(0, 6)).toEqual([1, 2, 3, 51, 52, 53]);
  expect(started.slice(-2)).toEqual([5, 4]);
});
