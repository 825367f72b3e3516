/*
 * Checks the cross-field rules of `upsertCampaignRequestSchema` by varying one valid campaign.
 * Each row spreads its changes over that base, parses the result and compares the issues in full,
 * so an extra, missing or reordered issue fails the row.
 */
import { upsertCampaignRequestSchema } from './campaigns';

const campaign = { name: 'Yaz indirimi', type: 'PERCENT_DISCOUNT', value: '10', startsAt: '2026-06-01' };

/**
 * Gives an empty array when parsing succeeds, since `error` is then undefined. A change to
 * `undefined` overrides the base value, so `value: undefined` lets the schema's default '0' apply
 * and the amount check fail.
 */
const issuesOf = (changes: object) =>
  upsertCampaignRequestSchema
    .safeParse({ ...campaign, ...changes })
    .error?.issues.map(({ path, message }) => [path.join('.'), message]) ?? [];

const rate = ['value', 'İndirim oranı 0 ile 100 arasında olmalıdır.'];
const buy = ['buyQuantity', '"Al" adedi en az 2 olan tam sayı olmalıdır.'];
const pay = ['payQuantity', '"Öde" adedi 1 ile "Al" adedi arasında bir tam sayı olmalıdır.'];
const hours = ['endTime', 'Saat aralığı için başlangıç ve bitiş saatini birlikte girin.'];

test.each<[string, object, string[][]]>([
  ['a percentage', {}, []],
  ['a percentage of 0', { value: '0' }, [rate]],
  ['a percentage above 100', { type: 'CART_PERCENT', value: '150' }, [rate]],
  ['no amount', { type: 'CART_AMOUNT', value: undefined }, [['value', 'Tutar sıfırdan büyük olmalıdır.']]],
  ['a campaign price of 0', { type: 'FIXED_PRICE', value: '0' }, []],
  ['buy 3, pay 2', { type: 'BUY_X_GET_Y', buyQuantity: '3', payQuantity: '2' }, []],
  ['buy 2, pay 2', { type: 'BUY_X_GET_Y', buyQuantity: '2', payQuantity: '2' }, [pay]],
  ['buy and pay nothing', { type: 'BUY_X_GET_Y' }, [buy, pay]],
  ['a single day', { endsAt: '2026-06-01' }, []],
  [
    'an end before the start',
    { endsAt: '2026-05-31' },
    [['endsAt', 'Bitiş tarihi başlangıçtan önce olamaz.']],
  ],
  ['half a time window', { startTime: '09:00' }, [hours]],
  ['an empty scope', { scope: 'BRANDS' }, [['brandIds', 'En az bir marka seçin.']]],
  [
    'several faults at once',
    { value: '0', endTime: '18:00', scope: 'PRODUCTS' },
    [rate, hours, ['productIds', 'En az bir ürün seçin.']],
  ],
])('%s', (_, changes, issues) => {
  // Order counts: issues come out in the order of the schema's `check` calls, so the rate precedes
  // the hours and the products.
  expect(issuesOf(changes)).toEqual(issues);
});
