/*
 * Pins down what the product schemas accept and what parsing makes of it: defaults, normalised
 * barcodes, a rule across fields, partial updates and flags sent as text. Many cases compare the
 * whole result, so a new default or a second message makes them fail.
 */
import {
  createProductRequestSchema,
  productListQuerySchema,
  updateProductRequestSchema,
  updateProductSupplierRequestSchema,
} from './products';

const id = '3f2b8c1e-0000-4000-8000-000000000001';
const product = { name: 'Vida', baseUnitId: id };

/**
 * Gives pairs of path and message, or undefined when the product is accepted.
 */
const issuesOf = (fields: object) =>
  createProductRequestSchema
    .safeParse({ ...product, ...fields })
    .error?.issues.map((issue) => [issue.path.join('.'), issue.message]);

describe('a new product', () => {
  test('needs a name and a unit', () => {
    expect(createProductRequestSchema.parse(product)).toEqual({
      ...product,
      type: 'STOCKED',
      currency: 'TRY',
      hasVariants: false,
      isSerialTracked: false,
      isLotTracked: false,
      trackExpiry: false,
      tagIds: [],
    });
    // An empty code breaks two rules, and both are reported, in this order.
    expect(issuesOf({ code: '' })).toEqual([
      ['code', 'Bu alan zorunludur.'],
      ['code', 'Kod yalnızca harf, sayı, tire ve alt çizgi içerebilir.'],
    ]);
  });

  test('has its barcode normalised, and none where the field is blank', () => {
    const barcodeOf = (primaryBarcode: string) =>
      createProductRequestSchema.parse({ ...product, primaryBarcode }).primaryBarcode;
    expect(barcodeOf('８６９\t')).toBe('869');
    // A blank field means no barcode here, whereas the request that adds a barcode refuses it.
    expect(barcodeOf(' \t')).toBeUndefined();
  });

  test('has no serials or lots when it is a service', () => {
    const refusal = [['isSerialTracked', 'Hizmet kartlarında seri/lot takibi olamaz.']];
    // One rule covers both flags, so the issue is placed at `isSerialTracked` even when only lots
    // were asked for.
    expect(issuesOf({ type: 'SERVICE', isLotTracked: true })).toEqual(refusal);
    expect(issuesOf({ type: 'SERVICE', isSerialTracked: true })).toEqual(refusal);
    expect(issuesOf({ type: 'SERVICE' })).toBeUndefined();
  });
});

test('an update holds only what it changes, and the version that it was made from', () => {
  // None of the defaults of a new product appear; otherwise a partial update would reset fields
  // that it doesn't mention. Null is kept, as distinct from a field left out.
  expect(updateProductRequestSchema.parse({ version: 3, salePrice2: null })).toEqual({
    version: 3,
    salePrice2: null,
  });
  for (const version of [undefined, 0, '3']) {
    expect(updateProductRequestSchema.safeParse({ version }).success).toBe(false);
  }
  // The account isn't part of an update and is dropped without an error, while the days are read
  // from their text.
  expect(updateProductSupplierRequestSchema.parse({ currentAccountId: id, leadTimeDays: '5' })).toEqual({
    leadTimeDays: 5,
  });
});

test('flags of a list query are read from their texts', () => {
  expect(productListQuerySchema.parse({ hasVariants: 'true', lowStock: 'false' })).toMatchObject({
    hasVariants: true,
    lowStock: false,
  });
  // Flags left out stay absent instead of becoming false; only paging and sort direction have
  // defaults.
  expect(productListQuerySchema.parse({})).toEqual({ page: 1, pageSize: 25, sortDir: 'asc' });
  expect(productListQuerySchema.safeParse({ hasVariants: 'yes' }).success).toBe(false);
});
