/*
 * Pins down what account, list and custom field requests accept, through the schemas alone and
 * without a service. Several cases hold boundaries: 100 against 100.01 percent, or 50 ids against
 * 51.
 */
import { currentAccountListQuerySchema } from './account-list';
import { createCurrentAccountRequestSchema, updateCurrentAccountRequestSchema } from './current-accounts';
import { createCustomFieldDefinitionRequestSchema, setCustomFieldValueRequestSchema } from './custom-fields';

const someId = '00000000-0000-0000-0000-000000000000';

test('a new account fills in its defaults, an update adds nothing', () => {
  // The schema has no status, so the BLOCKED that was sent is dropped without an error, and the
  // name is trimmed.
  expect(createCurrentAccountRequestSchema.parse({ name: ' Örnek ', status: 'BLOCKED' })).toEqual({
    kind: 'CORPORATE',
    type: 'CUSTOMER',
    name: 'Örnek',
    currency: 'TRY',
    tagIds: [],
  });
  // No default may show up here; otherwise an update of one field would also reset kind, currency
  // or tags.
  expect(updateCurrentAccountRequestSchema.parse({ version: 3 })).toEqual({ version: 3 });
  expect(updateCurrentAccountRequestSchema.safeParse({ version: '3' }).success).toBe(false);
  expect(updateCurrentAccountRequestSchema.safeParse({ name: 'Örnek' }).success).toBe(false);
});

// Both ends of the range count, two decimals are the limit, and a decimal comma is refused.
test.each([
  ['0', true],
  ['100', true],
  ['12.75', true],
  ['100.01', false],
  ['12.755', false],
  ['12,5', false],
  ['-1', false],
])('a discount of %s', (discountRate, accepted) => {
  const { error } = createCurrentAccountRequestSchema.safeParse({ name: 'Örnek', discountRate });
  expect(error?.issues[0]?.message).toBe(accepted ? undefined : 'İskonto 0 ile 100 arasında olmalıdır.');
});

test('the list takes up to 50 ids in one text', () => {
  const idsOf = (ids: string) => currentAccountListQuerySchema.safeParse({ ids }).data?.ids;
  // Blank pieces are skipped, while a repeated id is kept twice.
  expect(idsOf(` ${someId} ,, ${someId},`)).toEqual([someId, someId]);
  expect(idsOf(',')).toEqual([]);
  expect(idsOf(Array(50).fill(someId).join(','))).toHaveLength(50);
  expect(idsOf(Array(51).fill(someId).join(','))).toBeUndefined();
  // One bad id refuses the whole text instead of being left out.
  expect(idsOf(`${someId},1`)).toBeUndefined();
});

test('custom fields have a plain key, and null clears a value', () => {
  const isKey = (key: string) =>
    createCustomFieldDefinitionRequestSchema.safeParse({ key, label: 'Bölge', fieldType: 'TEXT' }).success;
  expect(['bolge', 'satisBolgesi_2'].every(isKey)).toBe(true);
  expect(['Bolge', '2bolge', '_bolge', 'bölge', 'satis bolgesi'].some(isKey)).toBe(false);

  expect(setCustomFieldValueRequestSchema.safeParse({ fieldDefinitionId: someId, value: null }).success).toBe(
    true,
  );
  // A missing value is an error, so clearing always takes an explicit null.
  expect(setCustomFieldValueRequestSchema.safeParse({ fieldDefinitionId: someId }).success).toBe(false);
});
