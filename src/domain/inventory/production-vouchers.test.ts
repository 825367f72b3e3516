/*
 * Checks how a production cost is split over outputs, to the last decimal, and which messages the
 * two voucher schemas give. The schema cases start from a valid voucher and vary a field or two,
 * so each expected list shows the effect of that change alone.
 */
import {
  allocateProductionCost,
  createGeneralProductionRequestSchema,
  createSheetProductionRequestSchema,
  type ProductionCostMethod,
  type ProductionCostOutput,
} from './production-vouchers';

const someId = '0b5f5a52-7c1e-4c39-9a55-2f1a6f1c9d10';
/**
 * One warehouse serves as source and target, which both schemas accept.
 */
const header = { documentDate: '2025-03-01', sourceWarehouseId: someId, targetWarehouseId: someId };

const one = { quantity: 1 };

// In the six-way split each share of 1 rounds up to 0.1667, which makes 1.0002, so the last output
// gives back 0.0002. Prices of zero or none leave no basis, so quantities of 2 and 1 decide. Where
// the quantities are zero as well, the last output takes the whole cost.
test.each<[number, ProductionCostMethod, ProductionCostOutput[], number[]]>([
  [100, 'QUANTITY', [one, one, one], [33.3333, 33.3333, 33.3334]],
  [1, 'QUANTITY', Array(6).fill(one), [0.1667, 0.1667, 0.1667, 0.1667, 0.1667, 0.1665]],
  [
    1000,
    'PRICE',
    [
      { quantity: 2, price: 10 },
      { quantity: 1, price: 30 },
    ],
    [400, 600],
  ],
  [1000, 'PRICE', [{ quantity: 2, price: 0 }, { quantity: 1 }], [666.6667, 333.3333]],
  [
    200,
    'MANUAL',
    [
      { quantity: 9, share: 25 },
      { quantity: 1, share: 75 },
    ],
    [50, 150],
  ],
  [
    90,
    'WEIGHT',
    [
      { quantity: 9, weight: 1 },
      { quantity: 1, weight: 2 },
    ],
    [30, 60],
  ],
  [10, 'QUANTITY', [{ quantity: 0 }, { quantity: 0 }], [0, 10]],
  [10, 'QUANTITY', [], []],
])('a cost of %d by %s over %j', (total, method, outputs, costs) => {
  expect(allocateProductionCost(total, outputs, method)).toEqual(costs);
});

// The shares add up to 100 in the first case and to 99.99 in the others. That is too far off for
// the manual method, while the quantity method ignores shares.
test.each([
  ['MANUAL', '33.34', []],
  ['MANUAL', '33.33', ['Elle dağıtımda çıktı payları toplamı %100 olmalıdır.']],
  ['QUANTITY', '33.33', []],
])('%s shares of 33.33, 33.33 and %s', (costMethod, lastShare, messages) => {
  const voucher = {
    ...header,
    costMethod,
    inputs: [{ productId: someId, quantity: '1' }],
    outputs: ['33.33', '33.33', lastShare].map((costShare) => ({
      productId: someId,
      quantity: '1',
      costShare,
    })),
  };
  // An accepted voucher has no error, which reads here as an empty list of issues.
  const issues = createGeneralProductionRequestSchema.safeParse(voucher).error?.issues ?? [];
  expect(issues.map((issue) => issue.message)).toEqual(messages);
});

const part = { productId: someId, widthMm: '300', lengthMm: '400', quantity: '20' };

// Both limits of the density are themselves refused. It may have three decimals, as in 7.855, but
// a dimension such as 1.555 may have only two.
test.each([
  [{ density: '7.855' }, []],
  [{ density: '25' }, ['Yoğunluk 0–25 g/cm³ arasında olmalıdır.']],
  [{ density: '0' }, ['Yoğunluk 0–25 g/cm³ arasında olmalıdır.']],
  [{ widthMm: '0' }, ['Ölçü sıfırdan büyük olmalıdır.']],
  [{ parts: [{ ...part, lengthMm: '1.555' }] }, ['Ölçü mm cinsinden, en fazla 2 ondalık.']],
])('a sheet voucher with %j', (fields, messages) => {
  const voucher = {
    ...header,
    sheetProductId: someId,
    material: 'DKP',
    density: '7.85',
    thicknessMm: '2',
    widthMm: '1000',
    lengthMm: '2000',
    sheetCount: '3',
    consumeUnit: 'KG',
    parts: [part],
    ...fields,
  };
  const issues = createSheetProductionRequestSchema.safeParse(voucher).error?.issues ?? [];
  expect(issues.map((issue) => issue.message)).toEqual(messages);
});
