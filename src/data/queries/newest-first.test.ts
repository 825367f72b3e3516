import { newestFirst } from './newest-first';

test('few requests run at a time, and what was asked for last goes next, also after a failure', async () => {
  const started: number[] = [];
  const ends: (() => void)[] = [];
  const rows = [1, 2, 3, 4, 5, 6].map((row) =>
    newestFirst({
      key: `${row}`,
      fetch() {
        started.push(row);
        return new Promise<void>((resolve, reject) => ends.push(row === 1 ? reject : resolve));
      },
    }).fetch(),
  );
  expect(started).toEqual([1, 2, 3]);
  ends[0]?.();
  await expect(rows[0]).rejects.toBeUndefined();
  ends[1]?.();
  await rows[1];
  await new Promise(setImmediate);
  expect(started).toEqual([1, 2, 3, 6, 5]);
});
