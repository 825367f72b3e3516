/*
 * Checks how an amount turns into whole points, and the limits on points moved by hand.
 */
import { loyaltyAdjustRequestSchema, loyaltyPointsFor, loyaltyRedeemRequestSchema } from './loyalty';

// 250 lira make 2.5 points and lose the half. In the last row 11,000 × 0.7 / 100 lands just below
// 77 in floating point and must still earn 77.
test.each([
  [250, 1, 2],
  [99.99, 1, 0],
  [100, 1, 1],
  [-50, 1, 0],
  [11_000, 0.7, 77],
])('%d lira at %d points per 100 earn %d', (amount, pointsPer100, points) => {
  expect(loyaltyPointsFor(amount, { pointsPer100 })).toBe(points);
});

test('points are redeemed upwards of one and adjusted either way', () => {
  expect(loyaltyRedeemRequestSchema.parse({ points: '5' })).toEqual({ points: 5 });
  expect(loyaltyRedeemRequestSchema.safeParse({ points: 0 }).error?.issues).toMatchObject([
    { message: 'Puan sıfırdan büyük olmalı.' },
  ]);
  expect(loyaltyAdjustRequestSchema.safeParse({ points: -5, note: 'Sayım' }).success).toBe(true);
  // Both messages arrive together, in the order of the fields.
  expect(loyaltyAdjustRequestSchema.safeParse({ points: 0, note: 'a' }).error?.issues).toMatchObject([
    { message: 'Puan sıfır olamaz.' },
    { message: 'Açıklama girin.' },
  ]);
});
