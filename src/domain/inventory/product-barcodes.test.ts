/*
 * Checks the stored form of barcodes directly, and then through the request schemas that apply it.
 */
import {
  addProductBarcodeRequestSchema,
  barcodeLookupQuerySchema,
  normalizeBarcode,
} from './product-barcodes';

test.each([
  ['full-width digits with a tab inside', ' ８６９\t０５２ ', '869052'],
  ['inner spaces stay', '\r869 052\n', '869 052'],
  ['nothing but control characters', ' \u0000\u001d\u007f ', ''],
])('%s', (_, typed, barcode) => {
  expect(normalizeBarcode(typed)).toBe(barcode);
});

// Ten control characters and 64 digits are 74 typed characters, yet they pass the limit of 64
// because they are measured after normalising.
test('the length counts after normalising', () => {
  const printable = '1'.repeat(64);
  expect(barcodeLookupQuerySchema.parse({ barcode: `${'\u001d'.repeat(10)}${printable}` })).toEqual({
    barcode: printable,
  });
  expect(barcodeLookupQuerySchema.safeParse({ barcode: `${printable}1` }).success).toBe(false);
  // A blank text is empty once normalised, so it counts as missing.
  expect(addProductBarcodeRequestSchema.safeParse({ barcode: ' \t' }).error?.issues[0]?.message).toBe(
    'Bu alan zorunludur.',
  );
});
