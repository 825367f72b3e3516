/*
 * Checks how a contract request is completed and where its limits lie. The first test compares the
 * whole parsed contract; the second changes one field at a time and looks at the first message,
 * where undefined means that the contract is accepted.
 */
import { upsertContractRequestSchema } from './contracts';

const contract = { title: 'Bakım', startDate: '2026-03-01' };

test('a contract fills in its defaults', () => {
  // Notes made of blanks become null. `customFields` has no default and stays out.
  expect(upsertContractRequestSchema.parse({ ...contract, notes: '  ' })).toEqual({
    ...contract,
    type: null,
    currentAccountId: null,
    endDate: null,
    amount: null,
    currency: 'TRY',
    billingPeriod: 'NONE',
    autoRenew: false,
    renewalNoticeDays: 30,
    status: 'ACTIVE',
    ownerId: null,
    notes: null,
    fileAssetId: null,
  });
});

// A contract may end on the day it starts, but not the day before.
test.each([
  [{ endDate: '2026-03-01' }, undefined],
  [{ endDate: '2026-02-28' }, 'Bitiş başlangıçtan önce olamaz.'],
  [{ startDate: '2026-3-1' }, 'Tarih YYYY-AA-GG olmalıdır.'],
  [{ amount: '-0,5' }, undefined],
  [{ amount: '1.250,50' }, 'Geçerli bir tutar girin.'],
  [{ renewalNoticeDays: '' }, undefined],
  [{ renewalNoticeDays: 12.5 }, 'Tam sayı giriniz.'],
  [{ customFields: { bolge: 'Ege', kat: 3, asansor: true, not: null } }, undefined],
])('a contract with %j', (fields, message) => {
  const { error } = upsertContractRequestSchema.safeParse({ ...contract, ...fields });
  expect(error?.issues[0]?.message).toBe(message);
});
