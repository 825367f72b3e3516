/*
 * Pins the money arithmetic of a trade document from the inside out: rounding and the withholding
 * fraction first, then one line, then the sums over several. The expected cents depend on where
 * rounding happens, since a line is rounded at each step before the totals add it up.
 */
import { calcTradeLine, calcTradeTotals, roundMoney, withholdingFraction } from './trade-totals';

// toBe tells 0 from -0, so the last row also holds that a tiny negative amount loses its sign.
test.each([
  [1.005, 1.01],
  [2.675, 2.68],
  [-1.005, -1.01],
  [-0.025, -0.03],
  [-0.001, 0],
])('%d rounds to %d', (amount, cents) => {
  expect(roundMoney(amount)).toBe(cents);
});

test.each([
  ['2/10', 0.2],
  ['10/10', 1],
  ['', 0],
  [null, 0],
  ['5', 0],
  ['x/10', 0],
  ['5/0', 0],
])('the withholding rate %p is %d', (rate, fraction) => {
  expect(withholdingFraction(rate)).toBe(fraction);
});

// Only the unit price is converted: 2 × 10 × 32.5 is 650, while the discount of 5 comes off as it
// stands.
test('a line in another currency with a fixed discount', () => {
  const line = { quantity: '2', unitPrice: '10', priceRate: '32.5', discountAmount: '5', taxRate: '20' };
  expect(calcTradeLine(line)).toEqual({ gross: 650, discount: 5, net: 645, tax: 129, total: 774 });
  expect(calcTradeLine({ ...line, priceRate: '' }).gross).toBe(20);
});

test('a discount above the gross makes the amounts negative', () => {
  const line = { quantity: '1', unitPrice: '100', discountRate: '50', discountAmount: '60', taxRate: '20' };
  expect(calcTradeLine(line)).toEqual({ gross: 100, discount: 110, net: -10, tax: -2, total: -12 });
});

describe('totals', () => {
  // The first line gives 100.005, rounded to 100.01, less 10.00, so 90.01 net. '20' and '20.0'
  // become one numeric key, with a base of 90.01 + 25 = 115.01.
  const lines = [
    { quantity: '3', unitPrice: '33.335', discountRate: '10', taxRate: '20' },
    { quantity: '1', unitPrice: '100', taxRate: '10' },
    { quantity: '2', unitPrice: '12.5', taxRate: '20.0' },
  ];

  test('add up the lines, withhold a share of the VAT and group it by rate', () => {
    expect(calcTradeTotals(lines, '5/10')).toEqual({
      subtotal: 225.01,
      discountTotal: 10,
      taxTotal: 33,
      withholdingTotal: 16.5,
      grandTotal: 231.51,
      taxBreakdown: [
        { rate: 10, base: 100, tax: 10 },
        { rate: 20, base: 115.01, tax: 23 },
      ],
    });
  });

  test('include the whole VAT without a withholding rate and none of it with 10/10', () => {
    expect(calcTradeTotals(lines).grandTotal).toBe(248.01);
    expect(calcTradeTotals(lines, '10/10').grandTotal).toBe(215.01);
  });

  test('show a number that could not be read instead of leaving it out', () => {
    expect(calcTradeTotals([...lines, { quantity: '1,5', unitPrice: '10' }]).grandTotal).toBeNaN();
  });
});
