/*
 * Creates numbered accounts with predictable names, phones and entries, so the same count gives
 * the same accounts and amounts, dated back from today.
 */
import { createCurrentAccountRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import type { CompanyRecords } from '../records';
import { now } from '../store';
import { openAccount } from './accounts';
import { bookOnAccount } from './ledger';

const owners = [
  'Acar',
  'Bayram',
  'Cansever',
  'Dinçer',
  'Ertuğrul',
  'Işık',
  'Keskin',
  'Özdemir',
  'Şimşek',
  'Uysal',
];
const trades = ['Mobilya', 'Dekorasyon', 'Yapı Market', 'Mimarlık', 'Otelcilik', 'Ticaret', 'İnşaat'];

/** Fills the books up to so many accounts, each with a few transactions, for lists under load. */
export function openManyAccounts(records: CompanyRecords, count: number) {
  // Parsed once to get a complete valid request, whose name and phone are then replaced for each
  // account.
  const request = createCurrentAccountRequestSchema.parse({ name: 'Cari' });
  const today = turkishDay(now());
  // Counts on from the accounts already there, so a second run with the same count adds nothing.
  for (let number = records.currentAccounts.all().length + 1; number <= count; number += 1) {
    const name = `${owners[number % 10]} ${trades[number % 7]} ${number}`;
    const phone = `0332 555 ${String(number).padStart(5, '0')}`;
    const { id } = records.currentAccounts.create(openAccount(records, { ...request, name, phone }));
    // Spreads amounts between 100 and 90099: number 12 gives 95028, less 90000, plus 100 = 5128.
    const entry = { currentAccountId: id, amount: String(100 + ((number * 7919) % 90_000)) };
    const sale = { type: 'SALES_INVOICE_DEBIT', direction: 'DEBIT', description: 'Satış faturası' } as const;
    const payment = { type: 'COLLECTION_CREDIT', direction: 'CREDIT', description: 'Tahsilat' } as const;
    bookOnAccount(records, { ...entry, ...sale, date: addDays(today, -90) });
    // Number 4 is paid up, 5 is paid but has a newer sale open, and 6 still owes its first sale.
    if (number % 3 > 0) bookOnAccount(records, { ...entry, ...payment, date: addDays(today, -40) });
    if (number % 2 > 0) bookOnAccount(records, { ...entry, ...sale, date: addDays(today, -10) });
  }
}
