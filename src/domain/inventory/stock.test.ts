/*
 * Pins down the edge cases of the stock schemas: how notes are cleaned, what a count line must
 * hold, which movement types can be entered, and that updates add no defaults.
 */
import {
  addStockCountExtraLineRequestSchema,
  createManualStockMovementRequestSchema,
  stockCountLineNoteSchema,
  submitStockCountLinesRequestSchema,
  updateWarehouseRequestSchema,
} from './stock';

const id = '3f2b8c1e-0000-4000-8000-000000000001';

describe('the note of a counted line', () => {
  test.each([
    ['control characters go, line breaks stay', ' raf\u0000 3\r\n\tsol\u007f ', 'raf 3\r\n\tsol'],
    ['spaces alone are no note', '  ', null],
    ['null', null, null],
    ['the length counts after cleaning', 'a\u0001'.repeat(500), 'a'.repeat(500)],
  ])('%s', (_, typed, note) => {
    expect(stockCountLineNoteSchema.parse(typed)).toBe(note);
  });

  test('is refused when it is too long', () => {
    // 501 characters pass the raw limit of 1000 and fail only the second one, so the user sees the
    // message about 500.
    expect(stockCountLineNoteSchema.safeParse('a'.repeat(501)).error?.issues).toMatchObject([
      { message: 'Not en fazla 500 karakter olabilir.' },
    ]);
    // These characters would all be cleaned away, but the raw limit of 1000 is tested first.
    expect(stockCountLineNoteSchema.safeParse('\u0001'.repeat(1001)).success).toBe(false);
  });
});

test('a submitted count line holds a quantity or a note, an extra line may lack both', () => {
  const submit = (line: object) =>
    submitStockCountLinesRequestSchema.safeParse({ lines: [{ lineId: id, ...line }] });
  expect(submit({}).error?.issues).toMatchObject([
    { path: ['lines', 0], message: 'Her satırda sayılan miktar veya not bulunmalıdır.' },
  ]);
  // Zero is a valid count, so the rule must test for presence and not for truthiness.
  expect(submit({ countedQuantity: '0' }).success).toBe(true);
  // The blank note has become null by the time the rule runs, and null counts as given.
  expect(submit({ note: ' ' }).success).toBe(true);
  expect(addStockCountExtraLineRequestSchema.safeParse({ productVariantId: id }).success).toBe(true);
});

test('only manual movements are written by hand', () => {
  // Valid in all but the missing type, so the outcome depends on the type alone.
  const movement = {
    documentDate: '2026-03-01',
    lines: [{ productId: id, warehouseId: id, unitId: id, quantity: '2' }],
  };
  const accepts = (type: string) =>
    createManualStockMovementRequestSchema.safeParse({ ...movement, type }).success;
  expect(accepts('RETURN_OUT')).toBe(true);
  expect(accepts('TRANSFER_IN')).toBe(false);
});

test('a warehouse update resets nothing that it does not name', () => {
  // A default that survived, such as isActive: true, would show up here as an extra key.
  expect(updateWarehouseRequestSchema.parse({ version: 2, city: 'İzmir' })).toEqual({
    version: 2,
    city: 'İzmir',
  });
});
