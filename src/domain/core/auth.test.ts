/*
 * Checks the account request schemas: which codes, confirmations and passwords they take, how a
 * typed code is rewritten, and which sign-in answers count as a challenge.
 */
import {
  acceptInvitationRequestSchema,
  deleteAccountRequestSchema,
  enableTwoFactorRequestSchema,
  isTwoFactorChallenge,
  twoFactorCodeSchema,
} from './auth';

// The middle hyphen is optional and is kept as typed; `undefined` stands for a refused code, as a
// failed parse has no data.
test.each([
  [' 123 456 ', '123456'],
  ['abcde-12345', 'ABCDE-12345'],
  ['abcde12345', 'ABCDE12345'],
  ['abcd-e12345', undefined],
  ['1234567', undefined],
  ['abcdef', undefined],
])('second factor "%s"', (typed, code) => {
  const result = twoFactorCodeSchema.safeParse(typed);
  expect(result.data).toBe(code);
  if (!result.success) expect(result.error.issues[0]?.message).toBe('Geçersiz doğrulama kodu.');
});

test('a recovery code cannot switch the second factor on', () => {
  expect(enableTwoFactorRequestSchema.parse({ code: '123 456' })).toEqual({ code: '123456' });
  expect(enableTwoFactorRequestSchema.safeParse({ code: 'ABCDE12345' }).success).toBe(false);
});

// Dotted and dotless i are different letters here: "hesabimi" becomes "HESABİMİ", which misses the
// phrase.
test.each([
  [' hesabımı sil ', true],
  ['HESABIMI SİL', true],
  ['HESABIMI SIL', false],
  ['hesabimi sil', false],
])('account deletion confirmed by "%s"', (confirmation, confirmed) => {
  expect(deleteAccountRequestSchema.safeParse({ password: 'x', confirmation }).success).toBe(confirmed);
});

// Eight small letters would fail the strong password rule, but an invitation asks for length
// alone.
test('an invited user may choose a password of small letters', () => {
  const request = { token: 't', password: 'abcdefgh', firstName: 'Ada', lastName: 'Er' };
  expect(acceptInvitationRequestSchema.safeParse(request).success).toBe(true);
});

test('only a true flag makes a challenge', () => {
  expect(isTwoFactorChallenge({ twoFactorRequired: true, challengeToken: 't' })).toBe(true);
  expect(isTwoFactorChallenge({ twoFactorRequired: 'true' })).toBe(false);
  expect(isTwoFactorChallenge({ accessToken: 't' })).toBe(false);
});
