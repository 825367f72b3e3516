/*
 * Checks which price ends up on a line once the effective price for an account arrives: the list
 * price, the price of the user's level, or what was typed in between.
 */
import type { EffectivePrice } from '@/data';
import type { TradeSide } from '@/domain';
import { withEffectivePrice } from './line-sources';
import { emptyLine } from './trade-lines';

/**
 * Two levels are enough for a choice to be offered, and leaving out level 3 makes that case fall
 * back to the list price.
 */
const levels = [
  { level: 1 as const, label: 'Perakende', price: '100.00' },
  { level: 2 as const, label: 'Toptan', price: '90.00' },
];
const answer: EffectivePrice = { price: '95.00', currency: 'EUR', source: 'Liste', levels };
const price = { unitPrice: '100', priceCurrency: 'TRY' };
/**
 * The price equals its proposal, so the line counts as untouched; typing 80 over the 100 breaks
 * that match and keeps 80 TRY.
 */
const picked = { ...emptyLine, ...price, key: 'l1', productCurrency: 'TRY', proposal: price };

test.each<[string, side: TradeSide, level: number, typed: string, price: string, currency: string]>([
  ['the price of the list', 'SALES', 1, '100', '95', 'EUR'],
  ["the user's level", 'SALES', 2, '100', '90', 'TRY'],
  ['a level without a price', 'SALES', 3, '100', '95', 'EUR'],
  ['a purchase, which has no levels', 'PURCHASE', 2, '100', '95', 'EUR'],
  ['a price typed meanwhile', 'SALES', 1, '80', '80', 'TRY'],
])('the price that applies: %s', (_, side, level, unitPrice, price, currency) => {
  const line = withEffectivePrice({ ...picked, unitPrice }, answer, { side, priceLevel: level });
  expect(line).toMatchObject({ unitPrice: price, priceCurrency: currency });
  expect(line.priceLevels?.length).toBe(side === 'SALES' ? 2 : undefined);
});
