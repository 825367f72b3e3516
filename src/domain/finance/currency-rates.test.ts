/*
 * Checks one hand-entered rate with a single field changed per case, and the fetch request without
 * a body.
 */
import { fetchTcmbRatesRequestSchema, upsertCurrencyRateRequestSchema } from './currency-rates';

test.each([
  [{ selling: '30' }, []],
  [{ currency: 'ZZZ' }, []],
  [{ selling: '29.9' }, ['Satış kuru alış kurundan küçük olamaz.']],
  [{ buying: '0' }, ['Kur sıfırdan büyük olmalıdır.']],
  [{ buying: '1.1234567' }, ['Geçerli bir kur giriniz.']],
  [{ currency: 'usd' }, ['Para birimi üç harfli kod olmalıdır (USD, EUR…).']],
  [{ currency: 'TRY' }, ['TL için kur girilmez.']],
])('a rate with %j', (fields, messages) => {
  const rate = { rateDate: '2025-03-01', currency: 'USD', buying: '30', selling: '30.5', ...fields };
  // The whole list of messages is compared, so a case fails on extra issues too. Selling at 30
  // equals buying and passes; 29.9 lies below it.
  const issues = upsertCurrencyRateRequestSchema.safeParse(rate).error?.issues ?? [];
  expect(issues.map((issue) => issue.message)).toEqual(messages);
});

test('rates can be fetched without a body', () => {
  expect(fetchTcmbRatesRequestSchema.parse(undefined)).toEqual({});
});
