/*
 * Covers what parsing a lead fills in by itself, and which message a bad field brings.
 */
import { createLeadRequestSchema } from './leads';

const lead = { fullName: 'Ayşe Demir', email: 'ayse@ornek.test', consentAccepted: true };

test('a lead is completed and cleaned', () => {
  // toEqual passes over keys that are undefined, so the blank phone and the missing module list
  // need not be named here.
  expect(createLeadRequestSchema.parse({ ...lead, phone: ' ', interestedModules: undefined })).toEqual({
    ...lead,
    type: 'DEMO_REQUEST',
    interestedModules: [],
    source: 'website',
  });
  expect(createLeadRequestSchema.parse({ ...lead, phone: '0532 123 45 67' }).phone).toBe('0532 123 45 67');
});

// Consent sent as the text "true" fails: the schema wants the boolean itself and converts nothing.
test.each([
  ['phone', '12345', 'Geçerli bir telefon numarası giriniz.'],
  ['email', '', 'Bu alan zorunludur.'],
  ['consentAccepted', undefined, 'Devam etmek için KVKK aydınlatma metnini onaylamanız gerekir.'],
  ['consentAccepted', 'true', 'Devam etmek için KVKK aydınlatma metnini onaylamanız gerekir.'],
])('%s %j is refused', (field, value, message) => {
  // Only the first issue is compared, as one value may break several rules.
  expect(createLeadRequestSchema.safeParse({ ...lead, [field]: value }).error?.issues[0]).toMatchObject({
    path: [field],
    message,
  });
});
