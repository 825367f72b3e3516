/*
 * Checks the text formats that scans and vehicle lists accept, and the values they fall back on.
 */
import { vehicleListQuerySchema, vehicleStockCheckScanRequestSchema } from './vehicles';

test('a scan counts one unless it says otherwise', () => {
  // The operation id has exactly the eight characters that are the minimum.
  const scan = { clientOperationId: 'tarama-1', code: '869' };
  expect(vehicleStockCheckScanRequestSchema.parse(scan).quantityDelta).toBe('1');
  const accepts = (quantityDelta: string) =>
    vehicleStockCheckScanRequestSchema.safeParse({ ...scan, quantityDelta }).success;
  // Refused are a plus sign, a decimal comma and a leading space, as the text isn't trimmed.
  expect(['-2', '0.5', '+1', '1,5', ' 1'].map(accepts)).toEqual([true, true, false, false, false]);
});

test('the vehicle list reads its flag from text and has smaller pages', () => {
  // Plain boolean coercion would turn the text "false" into true.
  expect(vehicleListQuerySchema.parse({ isActive: 'false' }).isActive).toBe(false);
  expect(vehicleListQuerySchema.safeParse({ pageSize: 150 }).success).toBe(false);
});
