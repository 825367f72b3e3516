/*
 * Checks how allocateCosts splits a total by each method, and that the cents add up whenever some
 * line has a basis.
 */
import { type AllocationMethod, allocateCosts, type CostAllocationLine } from './trade-files';

const worth = (value: number) => ({ value, quantity: 1 });

test.each<[number, AllocationMethod, CostAllocationLine[], number[]]>([
  [100, 'VALUE', [worth(1), worth(1), worth(1)], [33.33, 33.33, 33.34]],
  [100, 'VALUE', [worth(1), worth(1), worth(0)], [50, 50, 0]],
  [100.01, 'VALUE', [worth(1), worth(1), worth(-5)], [50.01, 50, 0]],
  [100, 'VALUE', [worth(0), worth(-1)], [0, 0]],
  [
    90,
    'QUANTITY',
    [
      { value: 5, quantity: 1 },
      { value: 5, quantity: 2 },
    ],
    [30, 60],
  ],
  [
    80,
    'WEIGHT',
    [
      { value: 1, quantity: 2, weight: 1.5 },
      { value: 9, quantity: 4 },
    ],
    [80, 0],
  ],
  [100, 'VALUE', [], []],
])('%d spread by %s over %j', (total, method, lines, shares) => {
  // For 100.01 over two equal lines, each share of 50.005 rounds to 50.01; the last line with a
  // basis gives back the extra cent and gets 50.
  expect(allocateCosts(lines, total, method)).toEqual(shares);
});
