/*
 * Keeps the accounting settings of a company and answers which ledger account stands for a
 * purpose, a customer or supplier, or a till or bank. The booking code asks here instead of naming
 * codes itself, so a changed mapping applies to the next lines that are made. Purposes lead to a
 * mapped account, while parties and money places get a subsidiary under a mapped main account.
 */
import type { z } from 'zod';
import {
  ACCOUNTING_MAPPING_DEFAULTS,
  type AccountingMappingKey,
  updateAccountingSettingsRequestSchema,
} from '@/domain';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, put, requireMember } from '../route';
import { postableAccount, subsidiaryAccount } from './accounts';

export type AccountingSettings = z.output<typeof updateAccountingSettingsRequestSchema>;

/** Each company has one record of them, from the day that somebody saves it. */
export function settingsOf({ accountingSettings }: CompanyRecords): AccountingSettings {
  // Reading doesn't save the defaults: they are answered until a first PUT creates the record.
  const [saved] = accountingSettings.all();
  return saved ?? { mapping: ACCOUNTING_MAPPING_DEFAULTS, perpetualInventory: false };
}

/**
 * This is the bare code from the mapping; the callers still have to turn it into an account that
 * can be posted to.
 */
const mainAccount = (records: CompanyRecords, key: AccountingMappingKey) => settingsOf(records).mapping[key];

/** The code of the account that the company uses for something. */
export const mappedAccount = (records: CompanyRecords, key: AccountingMappingKey) =>
  postableAccount(records, mainAccount(records, key));

/** That of a customer or supplier, where all of their debts and claims stand. */
export function partyAccount(records: CompanyRecords, currentAccountId: string): string {
  const { name, type } = records.currentAccounts.get(currentAccountId);
  // Any type other than SUPPLIER falls under customers.
  const main = mainAccount(records, type === 'SUPPLIER' ? 'suppliers' : 'customers');
  return subsidiaryAccount(records, main, { name, currentAccountId });
}

/** That of a till or a bank account. */
export function moneyAccount(records: CompanyRecords, cashAccountId: string): string {
  const { name, kind } = records.cashAccounts.get(cashAccountId);
  const main = mainAccount(records, kind === 'CASH' ? 'cash' : 'banks');
  return subsidiaryAccount(records, main, { name, cashAccountId });
}

const mayManage = requireMember('accounting.manage');

export const settingsRoutes = [
  get('accounting/settings', mayManage, ({ records }) => settingsOf(records)),
  put('accounting/settings', mayManage, ({ records, body }) => {
    const settings = body(updateAccountingSettingsRequestSchema);
    // Each mapped code must be in the chart before anything is saved. The unknown ones are
    // reported together, each against its own field.
    const unknown = Object.entries(settings.mapping).filter(
      ([, code]) => records.ledgerAccounts.with('code', code).length === 0,
    );
    if (unknown.length > 0) {
      throw invalid(
        'Hesap planında olmayan hesaplar var.',
        unknown.map(([key, code]) => ({ field: `mapping.${key}`, message: `${code} hesap planında yok.` })),
      );
    }
    // Updating the saved record keeps the collection at one, which settingsOf relies on when it
    // takes the first.
    const [saved] = records.accountingSettings.all();
    return saved
      ? records.accountingSettings.update(saved.id, settings)
      : records.accountingSettings.create(settings);
  }),
];
