/*
 * Checks which request lines are refused and with which message, and how an order selection is
 * matched to one of its two forms.
 */
import { createPurchaseRequestSchema, purchaseRequestOrderSchema } from './purchase-requests';

const lineId = '0b5f5a52-7c1e-4c39-9a55-2f1a6f1c9d10';
const otherId = '6f0de4c1-3f0b-4a55-8f43-6cf2a7a0b2d4';

test.each([
  [{ quantity: '0' }, 'Miktar sıfırdan büyük olmalı.'],
  [{ quantity: '1.1234567' }, 'Geçerli bir miktar girin.'],
  [{ estimatedUnitPrice: '12.34567' }, 'Geçerli bir fiyat girin.'],
])('a request line with %j is refused', (fields, message) => {
  // The row's fields come last, so they replace the valid quantity and leave one fault per case.
  const lines = [{ description: 'Kağıt', quantity: '2', ...fields }];
  const issues = createPurchaseRequestSchema.safeParse({ lines }).error?.issues;
  expect(issues?.map((issue) => issue.message)).toEqual([message]);
});

test('a line is ordered by a quote, or from a supplier at a price', () => {
  const order = (selection: object) => purchaseRequestOrderSchema.safeParse({ selections: [selection] });
  const priced = { lineId, supplierId: otherId, unitPrice: '12.5' };
  expect(order(priced).data?.selections).toEqual([priced]);
  // With both a quote and a price, the quote form matches first and the supplier and price are
  // dropped.
  expect(order({ ...priced, quoteId: otherId }).data?.selections).toEqual([{ lineId, quoteId: otherId }]);
  // A supplier without a price fits neither form.
  expect(order({ lineId, supplierId: otherId }).success).toBe(false);
});
