/*
 * Checks two rules of the e-commerce schemas: which details a shipped order needs, and how high a
 * channel's rates may go.
 */
import { changeEcommerceOrderStatusRequestSchema, upsertEcommerceChannelRequestSchema } from './ecommerce';

// A missing company is reported under `trackingNumber` as well, because the refinement has a
// single path. A blank number counts as missing.
test.each([
  ['a parcel', { status: 'SHIPPED', cargoCompany: 'UPS', trackingNumber: '1Z' }, []],
  [
    'a parcel with a blank number',
    { status: 'SHIPPED', cargoCompany: 'UPS', trackingNumber: '  ' },
    ['trackingNumber'],
  ],
  ['a parcel without a company', { status: 'SHIPPED', trackingNumber: '1Z' }, ['trackingNumber']],
  ['another status', { status: 'DELIVERED' }, []],
])('%s', (_, change, fields) => {
  const issues = changeEcommerceOrderStatusRequestSchema.safeParse(change).error?.issues ?? [];
  expect(issues.map(({ path }) => path.join('.'))).toEqual(fields);
});

// '1000' fails on its form, having four digits before the point, while '99.5' and '500.01' are
// well formed but above their limits. Only the first issue is compared.
test.each([
  [{ commissionRate: '99', priceMarkup: '500' }, undefined],
  [{ commissionRate: '99.5' }, 'Oran en fazla %99 olabilir.'],
  [{ commissionRate: '1000' }, 'Geçerli bir oran girin.'],
  [{ priceMarkup: '500.01' }, 'Oran en fazla %500 olabilir.'],
])('the rates of a channel: %j', (rates, message) => {
  const channel = { name: 'Mağaza', platform: 'OTHER', ...rates };
  expect(upsertEcommerceChannelRequestSchema.safeParse(channel).error?.issues[0]?.message).toBe(message);
});
