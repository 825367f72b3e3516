/*
 * Checks the ledger request schemas together with the settings and integration requests of the
 * accounting integration. The cases cover code normalisation, the balance rule on its own and
 * inside an entry, and the defaults that parsing fills in.
 */
import {
  ACCOUNTING_MAPPING_DEFAULTS,
  integrateRequestSchema,
  updateAccountingSettingsRequestSchema,
} from './accounting-integration';
import {
  createJournalEntryRequestSchema,
  createLedgerAccountRequestSchema,
  isBalanced,
  journalLineInputSchema,
} from './ledger';

const id = 'a3bb189e-8bf9-4888-9912-ace4e6543002';

// Upper-casing comes before the pattern, so a dotless "ı" becomes a plain "I" and passes.
test.each([
  ['100', '100'],
  [' 120.ab.03 ', '120.AB.03'],
  ['100.1.2.3.4', '100.1.2.3.4'],
  ['100.ı', '100.I'],
])('account code "%s" travels as "%s"', (typed, code) => {
  expect(createLedgerAccountRequestSchema.parse({ code: typed, name: 'Kasa' }).code).toBe(code);
});

// Each code breaks one part of the pattern, among them a fifth sub-level and a sub-level of 21
// characters. "ş" becomes "Ş", which is outside A-Z.
test.each(['1000', '100.', '100..01', '100.1.2.3.4.5', `100.${'1'.repeat(21)}`, '100-01', '100.ş'])(
  'account code "%s" is refused',
  (code) => {
    expect(createLedgerAccountRequestSchema.safeParse({ code, name: 'Kasa' }).success).toBe(false);
  },
);

// 9.999 rounds to 1000 cents and so equals 10.00, while 9.99 stays one cent short. "on" becomes
// NaN, which equals nothing.
test.each([
  [[], true],
  [
    [
      { debit: '0.10', credit: '0' },
      { debit: '0.20', credit: '0' },
      { debit: '0', credit: '0.30' },
    ],
    true,
  ],
  [
    [
      { debit: '10.00', credit: '' },
      { debit: 0, credit: '9.999' },
    ],
    true,
  ],
  [
    [
      { debit: '10.00', credit: '0' },
      { debit: '0', credit: '9.99' },
    ],
    false,
  ],
  [[{ debit: '0', credit: 'on' }], false],
])('%j balances: %s', (lines, expected) => {
  expect(isBalanced(lines)).toBe(expected);
});

test('a journal line has one side', () => {
  expect(journalLineInputSchema.parse({ ledgerAccountId: id, credit: '10' })).toEqual({
    ledgerAccountId: id,
    description: '',
    debit: '0',
    credit: '10',
  });
  // No amount at all and an amount on both sides fail the same rule.
  for (const sides of [{}, { debit: '10', credit: '5' }]) {
    expect(journalLineInputSchema.safeParse({ ledgerAccountId: id, ...sides }).success).toBe(false);
  }
});

test('an entry needs two lines that balance', () => {
  const messagesFor = (...lines: object[]) =>
    createJournalEntryRequestSchema
      .safeParse({ entryDate: '2024-05-01', description: 'Virman', lines })
      .error?.issues.map((issue) => issue.message);
  const debit = { ledgerAccountId: id, debit: '10' };
  expect(messagesFor(debit, { ledgerAccountId: id, credit: '10' })).toBeUndefined();
  expect(messagesFor(debit, { ledgerAccountId: id, credit: '11' })).toEqual([
    'Borç ve alacak toplamları eşit olmalıdır.',
  ]);
  // A single debit line does not balance either, so the expected message may not be the only one.
  expect(messagesFor(debit)).toContain('Fişte en az iki satır olmalıdır.');
});

test('the integration runs over all sources unless told otherwise', () => {
  const range = { dateFrom: '2024-01-01', dateTo: '2024-01-31' };
  expect(integrateRequestSchema.parse(range).sources).toEqual(['SALES', 'PURCHASE', 'CASH', 'CHEQUE']);
  expect(integrateRequestSchema.safeParse({ ...range, sources: [] }).success).toBe(false);
});

// An unknown key is tolerated, but a missing account or a four-digit code is refused under the
// path of its own field.
test('the account mapping is complete', () => {
  const fieldsRefused = (mapping: object) =>
    updateAccountingSettingsRequestSchema
      .safeParse({ mapping, perpetualInventory: true })
      .error?.issues.map((issue) => issue.path.join('.'));
  const { banks, ...rest } = ACCOUNTING_MAPPING_DEFAULTS;
  expect(fieldsRefused({ ...rest, banks, laterKey: '' })).toBeUndefined();
  expect(fieldsRefused(rest)).toEqual(['mapping.banks']);
  expect(fieldsRefused({ ...rest, banks: '1020' })).toEqual(['mapping.banks']);
});
