/*
 * Checks weights, scrap, parts per plate and stock quantities for sheet metal, mostly against one
 * plate of 1000 × 2000 × 2 mm.
 */
import { calculateSheet, guessSheetConsumeUnit, partsPerSheet, sheetConsumeQuantity } from './sheet-metal';

const plate = { widthMm: 1000, lengthMm: 2000, thicknessMm: 2, density: 7.85, sheetCount: 3 };

test('plates are weighed against the parts cut from them', () => {
  // One plate weighs 1000 × 2000 × 2 × 7.85 / 1,000,000 = 31.4 kg, three weigh 94.2. Twenty parts
  // of 1.884 kg make 37.68, which leaves 56.52 or 60 % as scrap. At 15 to a plate, 20 parts need
  // 1.33 plates, so 2.
  expect(calculateSheet({ ...plate, parts: [{ widthMm: 300, lengthMm: 400, quantity: 20 }] })).toEqual({
    sheetWeightKg: 31.4,
    consumedKg: 94.2,
    partsKg: 37.68,
    scrapKg: 56.52,
    scrapRate: 60,
    parts: [{ unitWeightKg: 1.884, totalWeightKg: 37.68, perSheet: 15 }],
    suggestedSheets: 2,
    oversized: false,
  });
});

test('a part that fits on no plate is marked, weighed and left out of the plates needed', () => {
  // 1100 mm exceeds the width, and turning the part puts 2000 mm there. The parts outweigh the
  // plates, so scrap stops at 0.
  const parts = [{ widthMm: 1100, lengthMm: 2000, quantity: 6 }];
  expect(calculateSheet({ ...plate, parts })).toMatchObject({
    partsKg: 207.24,
    scrapKg: 0,
    scrapRate: 0,
    suggestedSheets: 0,
    oversized: true,
  });
});

test.each([
  [4, 1],
  [5, 2],
])('%d parts, four to a plate, need %d plates', (quantity, plates) => {
  const parts = [{ widthMm: 500, lengthMm: 1000, quantity }];
  expect(calculateSheet({ ...plate, parts }).suggestedSheets).toBe(plates);
});

// A 3 mm cut lowers the count along the length from 5 to 4: 2003 / 403 is just under 5.
test.each([
  ['the better way round', [1000, 2000, 300, 400], 15],
  ['with a cut between the parts', [1000, 2000, 300, 400, 3], 12],
  ['three that fit exactly', [1000.8, 100, 333.6, 100], 3],
  ['a part without a width', [1000, 2000, 0, 400], 0],
] as const)('parts per plate: %s', (_, [width, length, partWidth, partLength, kerf = 0], count) => {
  expect(partsPerSheet(width, length, partWidth, partLength, kerf)).toBe(count);
});

test('the stock gives kilograms, square metres or plates', () => {
  expect(sheetConsumeQuantity('KG', 3, 31.4, 1000, 2000)).toBe(94.2);
  expect(sheetConsumeQuantity('M2', 3, 31.4, 1000, 2000)).toBe(6);
  expect(sheetConsumeQuantity('SHEET', 3, 31.4, 1000, 2000)).toBe(3);
});

// 'KİLO' needs Turkish lower-casing to begin with 'kilo'.
test.each([
  ['Kg', 'KG'],
  ['KİLO', 'KG'],
  ['M²', 'M2'],
  ['Metrekare', 'M2'],
  ['AD', 'SHEET'],
  [undefined, 'SHEET'],
])('the unit %s is consumed as %s', (unit, expected) => {
  expect(guessSheetConsumeUnit(unit)).toBe(expected);
});
