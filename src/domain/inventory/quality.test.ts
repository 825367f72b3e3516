/*
 * Covers the rules that tie fields of the quality schemas together, and the two functions that
 * judge a result and size a sample.
 */
import {
  criterionPassed,
  qualityCriterionSchema,
  qualityInspectionDecideSchema,
  suggestedSampleSize,
} from './quality';

/**
 * Gives an empty list for a successful parse, so accepted and refused cases share one comparison.
 */
const messages = (result: { error?: { issues: { message: string }[] } }) =>
  result.error?.issues.map((issue) => issue.message) ?? [];

// A single limit is enough for a measurement, a null limit counts as none, and a check needs no
// limits.
test.each([
  [{ kind: 'MEASURE', min: '-0.5' }, []],
  [{ kind: 'CHECK' }, []],
  [{ kind: 'MEASURE', max: null }, ['Ölçüm kriterinde alt ya da üst sınır girin.']],
  [{ kind: 'MEASURE', min: '10', max: '9' }, ['Alt sınır üst sınırdan büyük olamaz.']],
  [{ kind: 'MEASURE', min: '1,5' }, ['Geçerli bir sayı girin.']],
])('the criterion %j', (fields, expected) => {
  expect(messages(qualityCriterionSchema.safeParse({ name: 'Çap', ...fields }))).toEqual(expected);
});

test('a decision accepts or rejects something', () => {
  const decide = (rejectedQuantity: string) =>
    messages(
      qualityInspectionDecideSchema.safeParse({ results: [], acceptedQuantity: '0', rejectedQuantity }),
    );
  expect(decide('2')).toEqual([]);
  expect(decide('0')).toEqual(['Kabul ya da red miktarı girin.']);
});

// Values equal to a limit pass. An empty limit is no limit, yet '0' is a real one. Blank,
// unreadable or null values stay undecided instead of failing.
test.each([
  ['10', '20', '10', true],
  ['10', '20', '20', true],
  ['10', '20', '9.99', false],
  ['10', '20', '20.01', false],
  ['10', '', '1000', true],
  [null, '0', '0.1', false],
  ['10', '20', ' ', null],
  ['10', '20', 'abc', null],
  ['10', '20', null, null],
])('limits %s to %s judge %s as %s', (min, max, value, passed) => {
  expect(criterionPassed({ kind: 'MEASURE', min, max }, value)).toBe(passed);
});

test('a check is undecided until it has its flag', () => {
  expect(criterionPassed({ kind: 'CHECK' }, null, false)).toBe(false);
  expect(criterionPassed({ kind: 'CHECK' }, null)).toBeNull();
});

// Of 2.5 units at 100 %, rounding up gives 3, which is cut back to 2.5. 3000 × 1.1 / 100 lands
// slightly above 33 in floating point and must not become 34.
test.each([
  [250, 10, 25],
  [3, 10, 1],
  [2.5, 100, 2.5],
  [3000, 1.1, 33],
  [5, -10, 1],
  [-5, 10, 0],
])('of %d units at %d %%, %d are inspected', (quantity, percent, size) => {
  expect(suggestedSampleSize(quantity, percent)).toBe(size);
});
