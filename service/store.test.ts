/*
 * Tests that `atomically` undoes creations, updates, deletions and plain members when its work
 * throws, and that `checked` refuses null and blank numbers by the names of their fields.
 */
import { z } from 'zod';
import { AppError } from '@/domain';
import { checked } from './http';
import { atomically, Collection } from './store';

it('takes back what a refused write had done to anything', () => {
  const accounts = new Collection<{ name: string }>();
  const entries = new Collection<{ amount: string }>();
  const kept = accounts.create({ name: 'Kasa' });

  const holder = { accounts, prefix: 'K' };
  const refused = () =>
    atomically([holder, { entries }], () => {
      holder.prefix = 'B';
      entries.create({ amount: '10.00' });
      accounts.update(kept.id, { name: 'Banka' });
      accounts.delete(accounts.create({ name: 'Yeni' }).id);
      throw new Error('refused');
    });
  expect(refused).toThrow('refused');
  // `kept` is the record as first made. `update` had put another one in its place, so this also
  // shows that the old name and version are back.
  expect(accounts.all()).toEqual([kept]);
  expect(entries.all()).toEqual([]);
  expect(holder.prefix).toBe('K');
});

it('reads null and a blank text as no number, unlike the contracts', () => {
  // `z.coerce` by itself would read both null and a blank text as 0.
  const lines = z.object({ lines: z.array(z.object({ quantity: z.coerce.number<number | string>() })) });
  expect(checked(lines, { lines: [{ quantity: '2' }] })).toEqual({ lines: [{ quantity: 2 }] });
  try {
    checked(lines, { lines: [{ quantity: '2' }, { quantity: null }, { quantity: ' ' }] });
    // Lands in the `catch` below and is no `AppError`, so the test fails if the input is accepted.
    throw new Error('accepted');
  } catch (error) {
    expect(error).toBeInstanceOf(AppError);
    expect(error).toMatchObject({
      httpStatus: 422,
      fieldErrors: [{ field: 'lines.1.quantity' }, { field: 'lines.2.quantity' }],
    });
  }
});
