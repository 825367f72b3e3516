/*
 * Checks how campaigns discount a cart, from the clock and the eligibility of a single rule up to
 * the result of several rules together. Rules and carts are built from plain defaults and a few
 * changes, so a case names only what it is about. Line campaigns run before cart campaigns and
 * leave the lines changed for those that follow, so expected amounts can depend on order as well
 * as on the rules themselves.
 */
import {
  type CampaignCartLine,
  type CampaignContext,
  type CampaignRecord,
  type CampaignRule,
  campaignClock,
  campaignRuleFromDto,
  evaluateCampaigns,
  isCampaignEligible,
} from './campaign-evaluation';

const record: CampaignRecord = {
  id: 'rule',
  code: 'K1',
  name: 'Kampanya',
  type: 'PERCENT_DISCOUNT',
  value: '10.00',
  buyQuantity: null,
  payQuantity: null,
  minQuantity: null,
  minAmount: null,
  maxDiscount: null,
  startsAt: '2026-01-01',
  endsAt: null,
  daysOfWeek: [],
  startTime: null,
  endTime: null,
  channels: [],
  scope: 'ALL',
  productIds: [],
  categoryIds: [],
  brandIds: [],
  customerGroupIds: [],
  priority: 0,
  stackable: false,
  usageLimit: null,
  usageCount: 0,
  isActive: true,
};
/**
 * Goes through campaignRuleFromDto, so the text '10.00' becomes 10. A case that names no type,
 * value or scope is thus 10 percent off all lines, without stacking.
 */
const ruleOf = (changes: Partial<CampaignRule>): CampaignRule => ({
  ...campaignRuleFromDto(record),
  ...changes,
});

const context: CampaignContext = { date: '2026-06-10', dayOfWeek: 3, time: '12:00', channel: 'RETAIL' };

/**
 * The price serves as the key. Lines of equal price share one, which does no harm, as the
 * evaluation only hands the key back and never looks a line up by it.
 */
const lineOf = (unitPriceGross: number, quantity = 1, changes: Partial<CampaignCartLine> = {}) => ({
  key: `${unitPriceGross}`,
  productId: 'product',
  quantity,
  unitPriceGross,
  ...changes,
});

const evaluate = (rules: Partial<CampaignRule>[], cart: CampaignCartLine[]) =>
  evaluateCampaigns(rules.map(ruleOf), cart, context);

// 21:05 UTC is already 00:05 of the next day at UTC+3, so the date and weekday must move with the
// time. Sunday is 7, not 0.
test('the clock tells the time of Türkiye', () => {
  expect(campaignClock(new Date('2026-06-09T21:05:00Z'))).toEqual({
    date: '2026-06-10',
    dayOfWeek: 3,
    time: '00:05',
  });
  expect(campaignClock(new Date('2026-06-14T12:30:00Z')).dayOfWeek).toBe(7);
});

// Where the start is later than the end, a time fits if it is at or after the start or before the
// end, so 23:30 and 01:59 both lie within 22:00 to 02:00. Equal times admit no moment, and a
// window with only one of them set limits nothing.
test.each<[string, Partial<CampaignRule>, Partial<CampaignContext>, boolean]>([
  ['no limits', {}, {}, true],
  ['switched off', { isActive: false }, {}, false],
  ['used up', { usageLimit: 2, usageCount: 2 }, {}, false],
  ['not begun', { startsAt: '2026-06-11' }, {}, false],
  ['the last day', { endsAt: '2026-06-10' }, {}, true],
  ['the day after', { endsAt: '2026-06-09' }, {}, false],
  ['another weekday', { daysOfWeek: [1, 2] }, {}, false],
  ['late in a window past midnight', { startTime: '22:00', endTime: '02:00' }, { time: '23:30' }, true],
  ['its last minute', { startTime: '22:00', endTime: '02:00' }, { time: '01:59' }, true],
  ['its end', { startTime: '22:00', endTime: '02:00' }, { time: '02:00' }, false],
  ['before its start', { startTime: '22:00', endTime: '02:00' }, { time: '21:59' }, false],
  ['an empty window', { startTime: '09:00', endTime: '09:00' }, { time: '09:00' }, false],
  ['half a window', { startTime: '22:00' }, {}, true],
  ['another channel', { channels: ['SALES'] }, {}, false],
  ['a customer of the group', { customerGroupIds: ['a'] }, { customerGroupId: 'a' }, true],
  ['no customer', { customerGroupIds: ['a'] }, {}, false],
])('eligible: %s', (_, rule, moment, eligible) => {
  expect(isCampaignEligible(ruleOf(rule), { ...context, ...moment })).toBe(eligible);
});

test('line campaigns go first and keep their lines, the cart discount takes the rest', () => {
  const cart = [lineOf(10, 3, { productId: 'A' }), lineOf(20), lineOf(50)];
  const result = evaluate(
    [
      { id: 'sepet', code: 'SEPET', type: 'CART_AMOUNT', value: 10, stackable: true, priority: 99 },
      { id: 'p10', code: 'P10', value: 10, scope: 'PRODUCTS', productIds: ['A'] },
    ],
    cart,
  );
  // P10 locks the first line, so the 10 of SEPET is spread over the remaining 70: 10 × 20 / 70 is
  // 2.86 and 10 × 50 / 70 is 7.14. Its priority of 99 does not bring it ahead of a line campaign.
  expect(result).toEqual({
    lines: [
      { key: '10', gross: 30, discount: 3, discountRate: 10, campaignIds: ['p10'] },
      { key: '20', gross: 20, discount: 2.86, discountRate: 14.3, campaignIds: ['sepet'] },
      { key: '50', gross: 50, discount: 7.14, discountRate: 14.28, campaignIds: ['sepet'] },
    ],
    applied: [
      { id: 'p10', code: 'P10', name: 'Kampanya', type: 'PERCENT_DISCOUNT', discount: 3 },
      { id: 'sepet', code: 'SEPET', name: 'Kampanya', type: 'CART_AMOUNT', discount: 10 },
    ],
    grossTotal: 100,
    totalDiscount: 13,
    netTotal: 87,
  });
});

const stacked = { stackable: true };

// Cart amounts are shared in proportion and rounded line by line. With 5 over 300.25 each 100
// would get 1.67, but only 1.66 is left for the third. With 30 over 30.2 the parts reach 29.99,
// and the last cent goes back to the third line because the fourth has nothing left to discount. A
// cap of 0 yields a discount of 0 rather than null, so the campaign still locks its line.
test.each<[string, Partial<CampaignRule>[], CampaignCartLine[], number[]]>([
  [
    'thirds of an amount',
    [{ type: 'CART_AMOUNT', value: 10 }],
    [lineOf(10), lineOf(10), lineOf(10)],
    [3.33, 3.33, 3.34],
  ],
  [
    'parts that round up past the amount',
    [{ type: 'CART_AMOUNT', value: 5 }],
    [lineOf(100), lineOf(100), lineOf(100), lineOf(0.25)],
    [1.67, 1.67, 1.66, 0],
  ],
  [
    'a last line without room for the cents left over',
    [{ type: 'CART_AMOUNT', value: 30 }],
    [lineOf(9.9), lineOf(9.9), lineOf(9.9), lineOf(0.5)],
    [9.83, 9.83, 9.84, 0.5],
  ],
  ['more than the cart', [{ type: 'CART_AMOUNT', value: 99 }], [lineOf(10), lineOf(0)], [10, 0]],
  ['a capped percentage', [{ value: 20, maxDiscount: 20 }], [lineOf(100), lineOf(50)], [13.33, 6.67]],
  ['buy 3, pay 2', [{ type: 'BUY_X_GET_Y', buyQuantity: 3, payQuantity: 2 }], [lineOf(12.5, 7)], [25]],
  ['a campaign price', [{ type: 'FIXED_PRICE', value: 8 }], [lineOf(10, 2), lineOf(7)], [4, 0]],
  ['an amount off each piece', [{ type: 'AMOUNT_DISCOUNT', value: 4 }], [lineOf(10, 2), lineOf(3)], [8, 3]],
  [
    'two that stack',
    [
      { ...stacked, value: 10 },
      { ...stacked, value: 50 },
    ],
    [lineOf(100)],
    [55],
  ],
  [
    'one that does not stack, and one that does',
    [{ priority: 1 }, { ...stacked, value: 50 }],
    [lineOf(100)],
    [10],
  ],
  [
    'a cart campaign that does not stack, after another',
    [
      { scope: 'BRANDS', brandIds: ['b'] },
      { type: 'CART_PERCENT', value: 10 },
    ],
    [lineOf(100, 1, { brandId: 'b' }), lineOf(50)],
    [10, 0],
  ],
  [
    'a cap of 0, which still takes the line',
    [
      { priority: 1, maxDiscount: 0 },
      { ...stacked, value: 50 },
    ],
    [lineOf(100)],
    [0],
  ],
  [
    'an excluded line, which counts towards the minimum of a line campaign',
    [{ minAmount: 150 }],
    [lineOf(100), lineOf(50, 1, { excluded: true })],
    [10, 0],
  ],
  [
    'an excluded line, which does not for a cart campaign',
    [{ type: 'CART_PERCENT', value: 10, minAmount: 150 }],
    [lineOf(100), lineOf(50, 1, { excluded: true })],
    [0, 0],
  ],
  ['too few pieces', [{ minQuantity: 2 }], [lineOf(10), lineOf(10, 2)], [0, 2]],
])('discounts: %s', (_, rules, cart, discounts) => {
  const result = evaluate(rules, cart);
  expect(result.lines.map((line) => line.discount)).toEqual(discounts);
  // Adding cents as doubles can leave a trace of error, hence the comparison to nine places.
  expect(result.totalDiscount).toBeCloseTo(
    result.applied.reduce((sum, { discount }) => sum + discount, 0),
    9,
  );
});

// Without lines a line campaign finds no candidates and a cart campaign has a base of 0; both give
// null, which keeps them out of the applied list.
test('an empty cart has nothing to discount', () => {
  expect(evaluate([{}, { type: 'CART_AMOUNT', value: 5 }], [])).toEqual({
    lines: [],
    applied: [],
    grossTotal: 0,
    totalDiscount: 0,
    netTotal: 0,
  });
});
