/*
 * Keeps the chart of accounts of a company: finds accounts by code, opens sub-accounts when a
 * posting needs them and serves the routes for managing them. The tree exists only in the codes,
 * so whether an account takes entry lines follows from the codes of the others and changes as soon
 * as one is opened below it.
 */
import {
  createLedgerAccountRequestSchema,
  paginationQuerySchema,
  updateLedgerAccountRequestSchema,
} from '@/domain';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { derived, type Stored } from '../store';
import { lira, NOTHING, postedTotals } from './balances';
import { type LedgerAccount, levelOf, parentCode } from './chart';

/**
 * With accounts 100, 100.01 and 100.01.002 the set holds "100", "100.01" and the empty text that
 * main accounts give.
 */
const parentCodes = derived(
  (accounts: readonly LedgerAccount[]) => new Set(accounts.map(({ code }) => parentCode(code))),
);

/** Only accounts without any below them take entry lines. */
export const isPostable = ({ ledgerAccounts }: CompanyRecords, code: string) =>
  !parentCodes(ledgerAccounts).has(code);

export function accountByCode({ ledgerAccounts }: CompanyRecords, code: string): Stored<LedgerAccount> {
  const [account] = ledgerAccounts.with('code', code);
  if (!account) throw invalid(`${code} hesabı hesap planında yok.`);
  return account;
}

/** The account itself or, once others stand below it, one among them for what none of those is about. */
export function postableAccount(records: CompanyRecords, code: string): string {
  if (isPostable(records, code)) return code;
  const { name } = accountByCode(records, code);
  const other = `${code}.000`;
  // Once 120.001 exists, a posting meant for 120 goes to 120.000, created here the first time. The
  // call below repeats the test, because 120.000 may have been divided in turn.
  if (records.ledgerAccounts.with('code', other).length === 0) {
    records.ledgerAccounts.create({ code: other, name: `${name} (diğer)`, isActive: true });
  }
  return postableAccount(records, other);
}

/**
 * The code of the account of a customer, supplier, till or bank account below a main account, opened when
 * it is first needed.
 */
export function subsidiaryAccount(
  records: CompanyRecords,
  mainCode: string,
  holder: Pick<LedgerAccount, 'name' | 'currentAccountId' | 'cashAccountId'>,
): string {
  const { ledgerAccounts } = records;
  const { currentAccountId, cashAccountId } = holder;
  const held = currentAccountId
    ? ledgerAccounts.with('currentAccountId', currentAccountId)
    : ledgerAccounts.with('cashAccountId', cashAccountId);
  // One holder can have accounts below several main accounts, so the parent code decides which is
  // meant.
  const known = held.find(({ code }) => parentCode(code) === mainCode);
  // The account found may have been divided since it was opened.
  if (known) return postableAccount(records, known.code);

  const { code } = accountByCode(records, mainCode);
  // Takes the highest number in use, not the count: with 120.001 and 120.003 left, a count would
  // give the taken 003, while this gives 120.004. Accounts elsewhere and parts that are no number
  // count as 0, so the first one opened is 001.
  const numbers = ledgerAccounts
    .all()
    .map(
      (account) => (parentCode(account.code) === code && Number(account.code.slice(code.length + 1))) || 0,
    );
  const number = String(Math.max(...numbers) + 1).padStart(3, '0');
  return ledgerAccounts.create({ ...holder, code: `${code}.${number}`, isActive: true }).code;
}

export const accountRoutes = resource('accounting/accounts', {
  collection: ({ ledgerAccounts }) => ledgerAccounts,
  view(account, { records }) {
    const { code } = account;
    const { debit, credit } = postedTotals(records.journalEntries).get(code) ?? NOTHING;
    return {
      ...account,
      level: levelOf(code),
      isPostable: isPostable(records, code),
      debit: lira(debit),
      credit: lira(credit),
    };
  },
  can: { read: 'accounting.view', write: 'accounting.manage' },
  query: paginationQuerySchema,
  paged: false,
  // As a number, "100.10" would come before "100.9".
  sortBy: ({ code }) => code.replaceAll('.', '/'),
  unique: 'code',
  create({ body, records }) {
    const { code, name } = body(createLedgerAccountRequestSchema);
    // A sub-account needs its parent first: 120.01.005 is refused until 120.01 exists.
    if (code.includes('.')) accountByCode(records, parentCode(code));
    return { code, name, isActive: true };
  },
  update: ({ body }) => body(updateLedgerAccountRequestSchema),
  updateMethod: 'PUT',
  // Lines of drafts and cancelled entries hold an account as well, since the entry's status is not
  // asked.
  deletable: ({ id, code }, { records }) =>
    levelOf(code) > 1 &&
    isPostable(records, code) &&
    !records.journalEntries.all().some(({ lines }) => lines.some((line) => line.ledgerAccountId === id)),
});
