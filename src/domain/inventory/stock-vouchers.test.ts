/*
 * Covers the three outcomes of the lookup: a stored kind that is known, the plain kind as
 * fallback, and null.
 */
import { stockVoucherKindOf } from './stock-vouchers';

test.each([
  ['MANUAL_OUT', 'WASTE', 'WASTE'],
  ['MANUAL_OUT', 'BILINMEYEN', 'OUT'],
  ['MANUAL_OUT', null, 'OUT'],
  ['MANUAL_IN', undefined, 'IN'],
  ['OPENING', undefined, 'OPENING'],
  ['TRANSFER_IN', undefined, null],
])('a movement %s stored as %s belongs to the voucher kind %s', (type, stored, kind) => {
  expect(stockVoucherKindOf(type, stored)).toBe(kind);
});
