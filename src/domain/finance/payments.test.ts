/*
 * Runs the request schemas for gateway settings, payment links, checkout and subscriptions on
 * small inputs. The sound objects at the top are spread into the cases, which change only a field
 * or two, so a failure points at the changed field. The tests cover what parsing fills in,
 * subscriptions that just satisfy the rules between fields, and the exact message of each refusal.
 */
import { updatePaymentGatewaySettingRequestSchema } from './payment-gateways';
import { createPaymentLinkRequestSchema, startPaymentCheckoutRequestSchema } from './payment-links';
import {
  DEFAULT_SUBSCRIPTION_MESSAGE,
  upsertPaymentSubscriptionRequestSchema,
} from './payment-subscriptions';

const id = 'a3bb189e-8bf9-4888-9912-ace4e6543002';
const setting = {
  provider: 'PAYTR',
  testMode: false,
  isEnabled: true,
  cashAccountId: null,
  maxInstallment: 12,
};
const payer = { name: 'Ayşe Yılmaz', email: 'ayse@ornek.test', phone: '(0532) 123-45-67' };
const subscription = {
  currentAccountId: id,
  name: 'Bakım',
  amount: '250.00',
  frequency: 'MONTHLY',
  nextRunDate: '2024-05-01',
};

test('requests are completed and cleaned', () => {
  // `setting` has no credentials, and parsing adds an empty object for them.
  expect(updatePaymentGatewaySettingRequestSchema.parse(setting)).toEqual({ ...setting, credentials: {} });
  expect(createPaymentLinkRequestSchema.parse({ currentAccountId: id, amount: '1' }).validDays).toBe(7);
  expect(startPaymentCheckoutRequestSchema.parse(payer).phone).toBe('05321234567');
  expect(upsertPaymentSubscriptionRequestSchema.parse(subscription)).toEqual({
    ...subscription,
    sendVia: 'NONE',
    linkValidDays: 7,
    isActive: true,
  });
});

// In turn: an end on the very day of the next run, a message without a link that isn't sent, a
// blank message that counts as none, and the default message itself.
test.each([
  { endDate: '2024-05-01' },
  { sendVia: 'NONE', message: 'Ödemeniz var.' },
  { sendVia: 'EMAIL', message: ' ' },
  { sendVia: 'SMS', message: DEFAULT_SUBSCRIPTION_MESSAGE },
])('a subscription may have %j', (change) => {
  expect(upsertPaymentSubscriptionRequestSchema.safeParse({ ...subscription, ...change }).success).toBe(true);
});

// A null `cashAccountId` passes in the test above, but an empty text is refused. "532 123 45 6"
// has 12 characters, of which 9 are left once the spaces go, one short of the minimum.
test.each([
  [updatePaymentGatewaySettingRequestSchema, { ...setting, cashAccountId: '' }, 'Banka hesabı seçin.'],
  [updatePaymentGatewaySettingRequestSchema, { ...setting, maxInstallment: 4 }, 'Geçersiz taksit sayısı.'],
  [createPaymentLinkRequestSchema, { currentAccountId: id, amount: '0' }, 'Tutar sıfırdan büyük olmalıdır.'],
  [startPaymentCheckoutRequestSchema, { ...payer, phone: '532 123 45 6' }, 'Geçerli bir telefon girin.'],
  [
    upsertPaymentSubscriptionRequestSchema,
    { ...subscription, endDate: '2024-04-30' },
    'Bitiş tarihi ilk tahsilat tarihinden önce olamaz.',
  ],
  [
    upsertPaymentSubscriptionRequestSchema,
    { ...subscription, sendVia: 'SMS', message: 'Ödemeniz var.' },
    'Mesajda {{odeme_linki}} değişkeni olmalı.',
  ],
])('refusal %#: %j', (rule, value, message) => {
  // The whole list is compared, so a case also fails if its value raises a second message.
  expect(rule.safeParse(value).error?.issues.map((issue) => issue.message)).toEqual([message]);
});
