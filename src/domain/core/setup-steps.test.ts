/*
 * Checks that a set-up change carries at least one field and that only known step keys can be
 * acknowledged.
 */
import { updateSetupRequestSchema } from './setup-steps';

test('a set-up change has to change something', () => {
  // The empty path shows that the error belongs to the whole object, not to one field.
  expect(updateSetupRequestSchema.safeParse({}).error?.issues).toMatchObject([
    { path: [], message: 'Değişiklik yok.' },
  ]);
  // False is a real change, so the check must not test for truthiness.
  expect(updateSetupRequestSchema.safeParse({ dismissed: false }).success).toBe(true);
  expect(updateSetupRequestSchema.safeParse({ acknowledge: 'layout' }).success).toBe(true);
  expect(updateSetupRequestSchema.safeParse({ acknowledge: 'colours' }).success).toBe(false);
});
