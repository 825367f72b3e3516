/*
 * Holds the cash accounts of two example companies and the event that opens them. Each account
 * goes through the request schema and openCashAccount, as one sent to the API does, so its opening
 * balance becomes a booked transaction.
 */
import { type CreateCashAccountRequest, createCashAccountRequestSchema } from '@/domain';
import { companyAge, type HistoryEvent } from '../history';
import { openCashAccount } from './cash';

export const furnitureCashAccounts: CreateCashAccountRequest[] = [
  { kind: 'CASH', name: 'Merkez Kasa', openingBalance: '42500' },
  { kind: 'CASH', name: 'Mağaza Kasası', openingBalance: '11800' },
  {
    kind: 'BANK',
    name: 'Ticari Hesap',
    bankName: 'Örnek Bankası',
    iban: 'TR630009900000000012345602',
    openingBalance: '984000',
  },
  { kind: 'BANK', name: 'Maaş Hesabı', bankName: 'Deneme Bankası', openingBalance: '215300' },
  { kind: 'BANK', name: 'Avro Hesabı', bankName: 'Örnek Bankası', currency: 'EUR', openingBalance: '8400' },
];

export const designCashAccounts: CreateCashAccountRequest[] = [
  { kind: 'CASH', name: 'Stüdyo Kasası', openingBalance: '6200' },
  { kind: 'BANK', name: 'Ticari Hesap', bankName: 'Örnek Bankası', openingBalance: '148000' },
];

/**
 * Two days more than companyAge, so the accounts are there before anything that happened
 * companyAge days ago or later.
 */
export const openCashAccounts = (accounts: readonly CreateCashAccountRequest[]): HistoryEvent => ({
  daysAgo: companyAge + 2,
  apply(records) {
    for (const account of accounts) openCashAccount(records, createCashAccountRequestSchema.parse(account));
  },
});
