/*
 * Checks that a quick card passes with an empty code, and that each faulty field reports its own
 * message.
 */
import { quickStockRowSchema } from './quick-stock';

test('a quick card may leave its code to the service', () => {
  const issuesOf = (fields: object) =>
    quickStockRowSchema
      .safeParse({ name: 'Vida', baseUnitId: '3f2b8c1e-0000-4000-8000-000000000001', ...fields })
      .error?.issues.map((issue) => issue.message);
  // A successful parse has no error, hence undefined and not an empty list.
  expect(issuesOf({ code: '', openingQuantity: '0' })).toBeUndefined();
  expect(issuesOf({ code: 'A 1', name: 'A', openingQuantity: '1,5' })).toEqual([
    'Kod yalnızca harf, rakam ve . _ / - içerebilir.',
    'Ad en az 2 karakter olmalıdır.',
    'Geçerli bir miktar girin.',
  ]);
});
