/*
 * Follows option lists through the helpers, from combinations to labels and SKU proposals, and
 * then checks what the request schema refuses. The two options at the top are shared by the helper
 * tests, while the schema tests build their own and compare issue paths and messages.
 */
import {
  addGroupedVariantsRequestSchema,
  combineVariantOptions,
  skuPart,
  variantLabel,
  variantSku,
} from './grouped-products';

const options = [
  { name: 'Renk', values: ['Kırmızı', 'Mavi'] },
  { name: 'Beden', values: ['S', 'M'] },
];

test('options combine with the first varying slowest', () => {
  expect(combineVariantOptions(options).map((variant) => variantLabel(variant, options))).toEqual([
    'Kırmızı / S',
    'Kırmızı / M',
    'Mavi / S',
    'Mavi / M',
  ]);
  // No options return early, since the reduce would otherwise leave its single empty seed, one
  // variant without attributes.
  expect(combineVariantOptions([])).toEqual([]);
  // One option without values empties the whole product, because each combination is multiplied by
  // zero values.
  expect(combineVariantOptions([...options, { name: 'Kumaş', values: [] }])).toEqual([]);
});

test.each([
  ['Kırmızı', 'KIRMIZ'],
  ['Çift Şerit', 'CIFTSE'],
  ['İstanbul', 'ISTANB'],
  ['42', '42'],
  ['é', 'X'],
  ['--', 'X'],
])('the code part of %s is %s', (text, part) => {
  expect(skuPart(text)).toBe(part);
});

test('a SKU follows the order of the options and fills gaps', () => {
  expect(variantSku('TSHIRT', { Beden: 'XL', Renk: 'Kırmızı' }, options)).toBe('TSHIRT-KIRMIZ-XL');
  // The missing colour reaches `skuPart` as an empty text, which becomes X, so each option keeps
  // its position in the code.
  expect(variantSku('TSHIRT', { Beden: 'XL' }, options)).toBe('TSHIRT-X-XL');
});

test('a label leaves out what a variant lacks', () => {
  expect(variantLabel({ Beden: 'XL', Renk: '' }, options)).toBe('XL');
  // Without options the order is that of the object's own keys, so the size comes first here.
  expect(variantLabel({ Beden: 'XL', Renk: 'Mavi' })).toBe('XL / Mavi');
  expect(variantLabel(null, options)).toBe('');
});

describe('the options of a grouped product', () => {
  const issuesOf = (given: { name: string; values: string[] }[]) =>
    addGroupedVariantsRequestSchema
      .safeParse({ options: given, variants: [] })
      .error?.issues.map((issue) => [issue.path.join('.'), issue.message]);
  const option = (name: string, ...values: string[]) => ({ name, values });

  test.each([
    ['Işık', 'ışık '],
    ['İnce', 'ince'],
  ])('%s and %s are one value', (first, second) => {
    // Values are trimmed before they are compared, so the trailing blank does not make the second
    // one distinct.
    expect(issuesOf([option('Ton', first, second)])).toEqual([
      ['options.0.values', 'Aynı değer iki kez girilmiş.'],
    ]);
    expect(issuesOf([option(first, 'a'), option(second, 'a')])).toEqual([
      ['options', 'Aynı özellik adı iki kez girilmiş.'],
    ]);
  });

  test('I and i are two values', () => {
    expect(issuesOf([option('Harf', 'I', 'i')])).toBeUndefined();
  });

  test('are three at most', () => {
    expect(issuesOf(['a', 'b', 'c', 'd'].map((name) => option(name, 'x')))).toEqual([
      ['options', 'En fazla 3 özellik tanımlanabilir.'],
    ]);
  });
});
