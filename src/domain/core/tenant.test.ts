/*
 * Pins down how company and branch requests treat blank, missing and wrong values.
 */
import {
  createBranchRequestSchema,
  createCompanyRequestSchema,
  updateBranchRequestSchema,
  updateCompanyRequestSchema,
} from './tenant';

test('a company needs a name; blank tax fields count as missing', () => {
  expect(createCompanyRequestSchema.parse({ name: 'Mavi', taxIdentifier: '  ', taxOffice: '' })).toEqual({
    name: 'Mavi',
    defaultCurrency: 'TRY',
    timezone: 'Europe/Istanbul',
  });
  // Each wrong field is spread over a valid name, so the name cannot be what fails. Null is
  // refused although blank text is accepted.
  for (const wrong of [{ taxIdentifier: '123' }, { taxIdentifier: null }, { defaultCurrency: 'TL' }]) {
    expect(createCompanyRequestSchema.safeParse({ name: 'Mavi', ...wrong }).success).toBe(false);
  }
});

test('blank branch fields are cleared', () => {
  const branch = { name: 'Merkez', code: 'MRK' };
  expect(createBranchRequestSchema.parse(branch)).toEqual({ ...branch, isHeadquarters: false });
  // Null tells a field to be cleared, unlike an absent one, which stays as it is.
  expect(updateBranchRequestSchema.parse({ city: ' ', email: '', managerUserId: '' })).toEqual({
    city: null,
    email: null,
    managerUserId: null,
  });
  expect(updateBranchRequestSchema.safeParse({ email: 'abc' }).error?.issues[0]?.message).toBe(
    'Geçerli bir e-posta girin.',
  );
});

test('an empty update changes nothing', () => {
  // The create defaults must not leak in here, or an empty update would reset currency and time
  // zone.
  expect(updateCompanyRequestSchema.parse({})).toEqual({});
  expect(updateBranchRequestSchema.parse({})).toEqual({});
});
