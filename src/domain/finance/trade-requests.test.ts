/*
 * Runs the trade request schemas on plain objects and compares the issues they report by field
 * path and message. The base line and document are valid, and each test spreads its changes over
 * them, so an issue comes from the change alone.
 */
import type { z } from '../core/common/zod';
import {
  convertTradeDocumentRequestSchema,
  createTradeDocumentRequestSchema,
  postTradeDocumentRequestSchema,
  tradeDocumentLineInputSchema,
} from './trade-requests';

const someId = '0b5f5a52-7c1e-4c39-9a55-2f1a6f1c9d10';
/**
 * Worth 1 × 100 = 100, the figure that the discount tests play against.
 */
const line = { description: 'Nakliye', quantity: '1', unitPrice: '100' };
const document = { kind: 'SALES_INVOICE', currentAccountId: someId, documentDate: '2025-03-01' };

/**
 * Lists the issues as pairs of dotted path and message; input that passes gives an empty list.
 */
const problems = (schema: z.ZodType, value: unknown) =>
  schema.safeParse(value).error?.issues.map(({ path, message }) => [path.join('.'), message]) ?? [];

test('a plain line gets its defaults', () => {
  expect(tradeDocumentLineInputSchema.parse(line)).toEqual({
    ...line,
    discountRate: '0',
    discountAmount: '0',
    taxRate: '0',
  });
});

// The rate `0` is text and so counts as given: only the rule for positive rates reports it, not
// the one that asks for a rate. A discount of 100.01 leaves a net of -0.01, just past the limit.
test.each([
  [{ taxRate: '100.5' }, 'taxRate', 'KDV oranı 0 ile 100 arasında olmalıdır.'],
  [{ discountRate: '12.3456' }, 'discountRate', 'İskonto 0 ile 100 arasında olmalıdır.'],
  [{ productId: someId }, 'unitId', 'Ürün satırında birim seçilmelidir.'],
  [{ priceCurrency: 'USD' }, 'priceRate', 'Farklı para birimli fiyat için kur girilmelidir.'],
  [{ priceCurrency: 'USD', priceRate: '0' }, 'priceRate', 'Kur sıfırdan büyük olmalıdır.'],
  [{ discountAmount: '100.01' }, 'discountAmount', 'İskonto satır tutarını aşamaz.'],
])('a line with %j is refused', (fields, path, message) => {
  // Comparing the whole list also proves that no second rule reports the same mistake.
  expect(problems(tradeDocumentLineInputSchema, { ...line, ...fields })).toEqual([[path, message]]);
});

// A net of exactly 0 is allowed; only a negative one is refused.
test('a discount may take the whole line', () => {
  expect(problems(tradeDocumentLineInputSchema, { ...line, discountAmount: '100' })).toEqual([]);
});

test('a document holds 1 to 300 lines and reports what is wrong with each', () => {
  const check = (lines: unknown[]) => problems(createTradeDocumentRequestSchema, { ...document, lines });
  expect(check([])).toEqual([['lines', 'En az bir satır girilmelidir.']]);
  expect(check(Array(300).fill(line))).toEqual([]);
  // Only the number of issues is checked, as the upper limit has no message of its own.
  expect(check(Array(301).fill(line))).toHaveLength(1);
  // The index in the path is that of the faulty line, counted from 0, and the sound line before it
  // reports nothing.
  expect(check([line, { ...line, productId: someId }])).toEqual([
    ['lines.1.unitId', 'Ürün satırında birim seçilmelidir.'],
  ]);
});

// Leaving `lines` out and sending an empty list differ: the first means the whole document, the
// second is refused.
test('a conversion takes the whole document or at least one line', () => {
  const check = (fields: object) =>
    problems(convertTradeDocumentRequestSchema, { targetKind: 'SALES_INVOICE', ...fields });
  expect(check({})).toEqual([]);
  expect(check({ lines: [] })).toEqual([['lines', 'En az bir satır seçilmelidir.']]);
});

test('posting works without a body and refuses payments of nothing', () => {
  // The schema's default turns a missing body into an empty object.
  expect(postTradeDocumentRequestSchema.parse(undefined)).toEqual({});
  expect(
    problems(postTradeDocumentRequestSchema, { payments: [{ cashAccountId: someId, amount: '0.00' }] }),
  ).toEqual([['payments.0.amount', 'Tutar sıfırdan büyük olmalıdır.']]);
});
