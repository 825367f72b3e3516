/*
 * Exercises the common vocabulary as its users see it: field rules with their messages, schema
 * helpers for updates and queries, Turkish identifiers, masking and open label tables. Accepted
 * values are compared after parsing, so the tables also show what is trimmed, converted or left as
 * typed. Refused values are compared by their full list of messages, which makes the number and
 * order of issues part of the contract.
 */
import { SUPPORTED_CURRENCIES } from '../currencies';
import * as common from './';
import {
  blankToAbsent,
  blankToNull,
  coercedWholeNumber,
  id,
  partialOf,
  queryFlag,
  schema,
  wholeNumber,
} from './schema';
import { z } from './zod';

type Schema = z.ZodType;

/**
 * Gives the messages in the order they were raised, or an empty list when the value passes.
 */
const issuesOf = (rule: Schema, value: unknown) =>
  rule.safeParse(value).error?.issues.map((issue) => issue.message) ?? [];

describe('field rules', () => {
  const { messages } = common;

  // Amounts and quantities stay texts, while a percentage becomes a number. Grouping inside tax
  // and phone numbers survives, because those rules check the text without rewriting it.
  test.each<[string, Schema, unknown, unknown]>([
    ['money is trimmed', common.moneyAmountSchema, ' 12.5 ', '12.5'],
    ['the smallest quantity', common.positiveQuantitySchema, '0.000001', '0.000001'],
    ['a blank percentage is 0', common.percentageSchema, ' ', 0],
    ['a percentage may come as text', common.percentageSchema, '100.0', 100],
    ['a day', common.isoDateSchema, '2024-02-29', '2024-02-29'],
    ['a time with a zone', common.isoDateSchema, '2024-02-29T10:00:00+03:00', '2024-02-29T10:00:00+03:00'],
    ['a grouped tax number', common.taxIdentifierSchema, ' 123 456 7890 ', '123 456 7890'],
    ['a phone number stays as typed', common.trPhoneSchema, '(0532) 123 45 67', '(0532) 123 45 67'],
  ])('%s', (_, rule, value, cleaned) => {
    expect(rule.parse(value)).toBe(cleaned);
  });

  // A value can break several rules at once: an empty e-mail is both missing and malformed, and
  // "abc" lacks length, a capital and a digit. In "şifrem123Ş" only the capital is missing, since
  // Ş lies outside A-Z.
  test.each<[string, Schema, unknown, string[]]>([
    ['an empty e-mail', common.emailSchema, '', [messages.required, messages.email]],
    ['a decimal comma', common.moneyAmountSchema, '12,5', [messages.money]],
    ['five decimals', common.moneyAmountSchema, '1.23456', [messages.money]],
    ['no quantity', common.positiveQuantitySchema, '0.000', [messages.quantity]],
    ['more than all', common.percentageSchema, '100.5', [messages.percentage]],
    ['a day that no month has', common.isoDateSchema, '2026-02-31', [messages.date]],
    ['the same with a time', common.isoDateSchema, '2026-02-31T10:00:00Z', [messages.date]],
    ['a Turkish letter in a code', common.codeSchema, 'ŞUBE-1', [messages.code]],
    ['a weak password', common.strongPasswordSchema, 'abc', Array(3).fill(messages.passwordWeak)],
    ['a Turkish capital alone', common.strongPasswordSchema, 'şifrem123Ş', [messages.passwordWeak]],
    ['no tax number', common.taxIdentifierSchema, '', [messages.taxIdentifier]],
  ])('%s is refused', (_, rule, value, expected) => {
    expect(issuesOf(rule, value)).toEqual(expected);
  });

  test('a list query fills in its defaults and refuses what is out of bounds', () => {
    expect(common.paginationQuerySchema.parse({ other: 1 })).toEqual({
      page: 1,
      pageSize: 25,
      sortDir: 'asc',
    });
    // One bad field is enough to refuse the query: there is no falling back to the default or
    // clamping 500 to the limit of 200.
    for (const query of [{ page: '' }, { page: '1.5' }, { pageSize: '500' }, { sortDir: 'ASC' }]) {
      expect(common.paginationQuerySchema.safeParse(query).success).toBe(false);
    }
  });
});

describe('schema vocabulary', () => {
  const base = schema(() =>
    z.object({
      name: z.string().trim().min(2),
      country: z.string().default('TR'),
      note: blankToAbsent(z.string().default('yok')),
      version: wholeNumber().min(1),
    }),
  );

  // The defaults "TR" and "yok" must not appear in a parsed update, or changing the version alone
  // would also set the country and the note.
  test('an update keeps absent fields absent and checks the others', () => {
    const update = partialOf(base);
    expect(update.parse({ version: 3 })).toEqual({ version: 3 });
    expect(update.parse({ country: 'DE', note: 'var' })).toEqual({ country: 'DE', note: 'var' });
    expect(update.safeParse({ name: 'a' }).success).toBe(false);
  });

  // The refinement always fails, so its message shows whether it ran. A fraction such as 1.5 still
  // lets it run beside the other issues, but the text "1" for a count or a missing name stops it,
  // leaving only the type's own message.
  test('cross-field rules run after a failed bound or fraction, not after a wrong type', () => {
    const rule = z
      .object({ count: wholeNumber(), page: coercedWholeNumber(), name: z.string().min(2) })
      .refine(() => false, 'çapraz');
    expect(issuesOf(rule, { count: 1.5, page: '2.5', name: '' })).toContain('çapraz');
    expect(issuesOf(rule, { count: '1', page: 1, name: 'ad' })).toEqual(['Geçersiz değer.']);
    expect(issuesOf(rule, { count: 1, page: 1 })).toEqual([common.messages.required]);
  });

  // An absent flag is false, but the text "false" reads as true, so a caller switches a flag off
  // by leaving it out. A blank text becomes `undefined` or `null` depending on its wrapper.
  test('ids, flags and blank texts are read as the service reads them', () => {
    expect(id().safeParse('00000000-0000-0000-0000-00000000000A').success).toBe(true);
    expect(z.object({ on: queryFlag() }).parse({})).toEqual({ on: false });
    expect(queryFlag().parse('false')).toBe(true);
    const record = z.object({
      a: blankToAbsent(z.string().optional()),
      b: blankToNull(z.string().nullable()),
    });
    expect(record.parse({ a: ' ', b: ' ' })).toEqual({ a: undefined, b: null });
  });

  test('the screens can offer their four currencies', () => {
    expect(SUPPORTED_CURRENCIES).toEqual(expect.arrayContaining(['TRY', 'USD', 'EUR', 'GBP']));
  });
});

describe('identifiers', () => {
  const { isValidTcKimlikNo, isValidVknNo, isValidTaxIdentifier, taxIdentifierWarning } = common;

  // For 19090909018 the odd places sum to 1 and the even ones to 36, so 7 × 1 − 36 = −29.
  // JavaScript's remainder of that by 10 is −9, which has to be brought up to 1, the tenth digit.
  test.each([
    ['10000000146', true],
    // 7 × odd − even is negative here.
    ['19090909018', true],
    ['10000000147', false],
    ['01234567890', false],
  ])('identity number %s', (number, valid) => {
    expect(isValidTcKimlikNo(number)).toBe(valid);
    expect(isValidTaxIdentifier(number)).toBe(valid);
    expect(taxIdentifierWarning(number) === null).toBe(valid);
  });

  // The strict check wants bare digits; the tax identifier check accepts the same number in
  // groups.
  test('spaces matter to the strict checks only', () => {
    expect(isValidVknNo('1234567890')).toBe(true);
    expect(isValidVknNo('123 456 7890')).toBe(false);
    expect(isValidTaxIdentifier('123 456 7890')).toBe(true);
  });

  // A blank text draws no warning, although the tax number schema refuses it. The other rows go
  // from wrong characters through wrong length to check digits that don't match.
  test.each([
    ['  ', null],
    ['12a', 'Vergi no / T.C. kimlik no yalnız rakamlardan oluşur.'],
    ['123456789', 'Vergi numarası 10, T.C. kimlik numarası 11 hanelidir.'],
    ['1234567891', 'Vergi numarası geçersiz görünüyor (kontrol hanesi tutmuyor).'],
    ['01234567890', 'T.C. kimlik numarası geçersiz görünüyor (kontrol haneleri tutmuyor).'],
  ])('warning for "%s"', (text, warning) => {
    expect(taxIdentifierWarning(text)).toBe(warning);
  });

  // Small letters and grouping spaces are accepted, hyphens are not. The last two rows differ in
  // one digit, which is enough to break the checksum.
  test.each([
    ['tr33 0006 1005 1978 6457 8413 26', true],
    ['TR33 0006 1005 1978 6457 8413 2', false],
    ['TR33-0006-1005-1978-6457-8413-26', false],
    ['DE89370400440532013000', true],
    ['DE89370400440532013001', false],
  ])('IBAN %s', (iban, valid) => {
    expect(common.isValidIban(iban)).toBe(valid);
  });

  // A mobile number may drop its leading 0, but a landline such as 212 may not. Accepted spellings
  // all end in the same +90 form.
  test.each([
    ['0 (532) 123 45 67', '+905321234567'],
    ['532 123 45 67', '+905321234567'],
    ['+90 532 123 45 67', '+905321234567'],
    ['0212 123 45 67', '+902121234567'],
    ['212 123 45 67', null],
    ['0090 532 123 45 67', null],
  ])('phone %s', (phone, normal) => {
    expect(common.normalizeTrPhone(phone)).toBe(normal);
  });
});

// Eleven digits become nine stars and the last two. A single character is starred too, as showing
// it would reveal the whole value.
test('masking keeps the last two characters and redacts only what holds a value', () => {
  expect(['12345678901', '7', '', null].map(common.maskTaxIdentifier)).toEqual([
    '*********01',
    '*',
    null,
    null,
  ]);
  // An empty text and 0 count as values and are redacted; null stays null, and the absent "d"
  // isn't added.
  expect(common.redactFields({ a: '', b: null, c: 0 }, ['a', 'b', 'c', 'd'])).toEqual({
    a: '[REDACTED]',
    b: null,
    c: '[REDACTED]',
  });
});

// An unknown key is shown as its own name. Reading it doesn't add it to the table, so the entries
// still hold OPEN alone.
test('a key that came after the app has a label, and isn’t among those it knows', () => {
  const labels = common.labelled<string>({ OPEN: 'Açık' });
  expect([labels.OPEN, labels.PAUSED]).toEqual(['Açık', 'PAUSED']);
  expect(common.knownTo(labels, ['PAUSED', 'OPEN'])).toEqual(['OPEN']);
  expect(Object.entries(labels)).toEqual([['OPEN', 'Açık']]);
});
