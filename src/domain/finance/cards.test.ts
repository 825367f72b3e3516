/*
 * Checks the request rules of the branch, sales representative, project, fixed asset and loan
 * cards, along with the commission of a representative. The constants are small valid cards; a row
 * of a table spreads one and changes the field under test, so a refusal can be traced to that
 * change.
 */
import { branchCardRequestSchema, updateBranchCardRequestSchema } from './branch-cards';
import { fixedAssetRequestSchema } from './fixed-asset-cards';
import { loanRequestSchema } from './loan-cards';
import { projectRequestSchema } from './projects';
import { salesRepCommission, salesRepRequestSchema } from './sales-representatives';

const branch = { code: 'SB-1', name: 'Kadıköy' };
const rep = { code: 'T.1', name: 'Ayşe' };
const project = { code: 'P_1', name: 'Depo', startDate: '2024-05-02' };
const asset = {
  code: 'D1',
  name: 'Yazıcı',
  acquisitionDate: '2024-05-02',
  cost: '100',
  usefulLifeYears: '4',
};
/**
 * Sits on several limits at once: a rate of 0 and a first instalment on the start date are both
 * accepted. `disburse: false` is what lets it pass without a bank account.
 */
const loan = {
  code: 'K1',
  name: 'İşletme kredisi',
  principal: '1000',
  annualRate: 0,
  termMonths: 12,
  startDate: '2024-05-02',
  firstDueDate: '2024-05-02',
  disburse: false,
};

test('a blank field of a card clears, an absent one stays away', () => {
  const typed = { code: ' A.b-1_2 ', name: 'Kadıköy', city: '  ', email: '' };
  // `toEqual` ignores undefined properties but not null ones, so this fails if an absent field
  // such as `district` is turned into null.
  expect(branchCardRequestSchema.parse(typed)).toEqual({
    code: 'A.b-1_2',
    name: 'Kadıköy',
    city: null,
    email: null,
  });
  // Only the phone is sent, which also shows that an update does not ask for the code or the name.
  expect(updateBranchCardRequestSchema.parse({ phone: '' })).toEqual({ phone: null });
});

// The limits that still pass: a project may end on the day it starts, and with a blank start there
// is nothing to compare the end with.
test.each([
  [salesRepRequestSchema, { ...rep, commissionRate: '2.5' }],
  [projectRequestSchema, { ...project, endDate: '2024-05-02' }],
  [projectRequestSchema, { ...project, startDate: '', endDate: '2024-05-01' }],
  [fixedAssetRequestSchema, asset],
  [loanRequestSchema, loan],
])('card %#: %j passes', (rule, value) => {
  expect(rule.safeParse(value).error).toBeUndefined();
});

// Equal amounts are already too much: a salvage value of 100 on a cost of 100, or fees of 1000 on
// a principal of 1000. The loan without `disburse` is treated as paid out, so it needs an account.
test.each([
  [branchCardRequestSchema, { ...branch, code: 'A'.repeat(31) }, 'Kod en fazla 30 karakter olabilir.'],
  [
    branchCardRequestSchema,
    { ...branch, code: 'A/1' },
    'Kod yalnızca harf, rakam, nokta, tire ve alt çizgi içerebilir.',
  ],
  [branchCardRequestSchema, { ...branch, email: 'ornek' }, 'Geçerli bir e-posta girin.'],
  [salesRepRequestSchema, { ...rep, commissionRate: 101 }, 'Prim oranı en fazla 100 olabilir.'],
  [projectRequestSchema, { ...project, endDate: '2024-05-01' }, 'Bitiş tarihi başlangıçtan önce olamaz.'],
  [fixedAssetRequestSchema, { ...asset, salvageValue: '100' }, 'Hurda değeri maliyetten küçük olmalıdır.'],
  [fixedAssetRequestSchema, { ...asset, usefulLifeYears: '2.5' }, 'Faydalı ömür tam yıl olmalıdır.'],
  [fixedAssetRequestSchema, { ...asset, usefulLifeYears: 0 }, 'Faydalı ömür en az 1 yıl olmalıdır.'],
  [
    loanRequestSchema,
    { ...loan, disburse: undefined, cashAccountId: '' },
    'Kullandırım için banka hesabı seçin.',
  ],
  [loanRequestSchema, { ...loan, fees: '1000' }, 'Masraflar kredi tutarından küçük olmalıdır.'],
  [loanRequestSchema, { ...loan, termMonths: 361 }, 'Vade en fazla 360 ay olabilir.'],
  [
    loanRequestSchema,
    { ...loan, firstDueDate: '2024-05-01' },
    'İlk taksit tarihi kullanım tarihinden önce olamaz.',
  ],
])('card %#: %j is refused', (rule, value, message) => {
  // Compares the whole list, so a second message for the same mistake fails too.
  expect(rule.safeParse(value).error?.issues.map((issue) => issue.message)).toEqual([message]);
});

// A base of zero or less earns nothing. One percent of 100.5 is 1.005 and must become 1.01, though
// a plain `Math.round(1.005 * 100)` gives 100 in binary fractions.
test.each([
  [0, 5, 0],
  [-5, 5, 0],
  [1000, 2.5, 25],
  [100.5, 1, 1.01],
])('the commission on %d at %d percent is %d', (base, rate, commission) => {
  expect(salesRepCommission(base, rate)).toBe(commission);
});
