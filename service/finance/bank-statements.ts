/*
 * Compares the lines of bank statements with the entries booked in a cash account and ties them
 * together. A line starts as UNMATCHED and is then matched to one entry, by hand or automatically,
 * or ignored. Everything rests on `uncovered`, which works out the entries still without a line:
 * the summary counts them, the list draws its suggestions from them, and `match` accepts no
 * others. The link is kept on the line alone, so whether an entry is covered is worked out anew
 * each time.
 */
import {
  type BankStatementLineStatus,
  bankStatementLineListQuerySchema,
  matchStatementLineRequestSchema,
  type StatementLine,
} from '@/domain';
import { daysBetween } from '@/lib';
import { conflict, invalid } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, Page, type Stored } from '../store';
import { type CashTransaction, cashBalance } from './cash';

export type BankStatementLine = Pick<StatementLine, 'description' | 'reference' | 'direction'> & {
  cashAccountId: string;
  /**
   * A day as "YYYY-MM-DD".
   */
  lineDate: string;
  /** Without a sign. */
  amount: string;
  status: BankStatementLineStatus;
  /** What a matched line stands for. */
  cashTransactionId?: string;
};

/** What the bank said that an account held at the end of a day. */
export type BankStatement = { cashAccountId: string; date: string; balance: string };

/** The account's entries that no line covers. Opening balances and what was taken back never reach a bank. */
function uncovered({ cashTransactions, bankStatementLines }: CompanyRecords, cashAccountId: string) {
  const lines = bankStatementLines.with('cashAccountId', cashAccountId);
  // Lines that are open or ignored without an entry add `undefined` to the set, which equals no id
  // and so hides nothing.
  const covered = new Set(lines.map((line) => line.cashTransactionId));
  // Both halves of a reversal drop out: the entry that reverses, by its `reversalOfId`, and the
  // one it reverses, by the lookup for entries pointing at it.
  return cashTransactions
    .with('cashAccountId', cashAccountId)
    .filter(
      ({ id, type, reversalOfId }) =>
        type !== 'OPENING' &&
        !reversalOfId &&
        !covered.has(id) &&
        cashTransactions.with('reversalOfId', id).length === 0,
    );
}

/** The entries that a line may stand for, those of the nearest days first. */
const suggestionsFor = (line: BankStatementLine, entries: readonly Stored<CashTransaction>[]) => {
  // Days before and after the line count alike. For a line of 10 March, an entry of 12 March comes
  // ahead of one of 7 March.
  const distance = (entry: CashTransaction) => Math.abs(daysBetween(line.lineDate, entry.transactionDate));
  // Direction and amount must agree exactly, but as numbers, so "450.0" equals "450.00". `filter`
  // makes a new array, so sorting leaves the caller's entries in their order.
  return entries
    .filter(({ direction, amount }) => direction === line.direction && Number(amount) === Number(line.amount))
    .sort((a, b) => distance(a) - distance(b));
};

function summary({ records, param }: MemberContext) {
  const account = records.cashAccounts.get(param('id'));
  const lines = records.bankStatementLines.with('cashAccountId', account.id);
  // The last one in the collection's order; dates are not compared. Without any statement, the
  // difference is null, not zero.
  const statement = records.bankStatements.with('cashAccountId', account.id).at(-1);
  const balance = cashBalance(records, account);
  const count = (status: BankStatementLineStatus) => lines.filter((line) => line.status === status).length;
  // The difference is bank minus books: a statement of 1000.00 against a balance of 980.00 gives
  // 20.00, and a negative one means that the books hold more.
  return {
    counts: { UNMATCHED: count('UNMATCHED'), MATCHED: count('MATCHED'), IGNORED: count('IGNORED') },
    difference: statement ? total([Number(statement.balance), -balance]).toFixed(2) : null,
    account: { balance: balance.toFixed(2), currency: account.currency },
    statement: statement ?? null,
    unreconciledTransactionCount: uncovered(records, account.id).length,
    lastImportAt: statement?.createdAt ?? null,
  };
}

function list({ records, param, query }: MemberContext) {
  const { id, currency } = records.cashAccounts.get(param('id'));
  const asked = query(bankStatementLineListQuerySchema);
  const lines = [...records.bankStatementLines.with('cashAccountId', id)];
  const found = matching(lines, asked, {
    search: ({ description, reference }) => [description, reference],
    // Negated, so that a later day has the smaller key.
    sortBy: ({ lineDate }) => -Date.parse(lineDate),
  });
  // Worked out once for all lines, since listing changes nothing. The same entry may therefore be
  // suggested for several lines.
  const entries = uncovered(records, id);
  const rows = found.map((line) => ({
    ...line,
    currency,
    suggestions:
      line.status !== 'UNMATCHED'
        ? []
        : suggestionsFor(line, entries).map((entry) => ({
            id: entry.id,
            documentNumber: entry.documentNumber,
            transactionDate: entry.transactionDate,
            currentAccountName: records.currentAccounts.find(entry.currentAccountId ?? '')?.name ?? null,
          })),
  }));
  return new Page(rows, asked);
}

/**
 * Guards both matching by hand and ignoring: a line that is already MATCHED or IGNORED ends in a
 * conflict.
 */
const unmatched = ({ bankStatementLines }: CompanyRecords, id: string) => {
  const line = bankStatementLines.get(id);
  if (line.status !== 'UNMATCHED') throw conflict('Bu satır zaten işlenmiş.');
  return line;
};

/**
 * Expects a line that is still UNMATCHED and does not check it; the route does so through
 * `unmatched`, and `autoMatch` by itself.
 */
function match(records: CompanyRecords, line: Stored<BankStatementLine>, cashTransactionId: string) {
  const entry = records.cashTransactions.get(cashTransactionId);
  // Has to come before the next check, which looks only at the line's own account and would report
  // a foreign entry as already matched.
  if (entry.cashAccountId !== line.cashAccountId) throw invalid('Kayıt bu hesaba ait değil.');
  // Keeps an entry from standing behind two lines. Opening balances and reversed entries are
  // stopped here as well.
  if (!uncovered(records, line.cashAccountId).some(({ id }) => id === entry.id)) {
    throw conflict(`${entry.documentNumber} başka bir satırla eşleşmiş.`);
  }
  return records.bankStatementLines.update(line.id, { status: 'MATCHED', cashTransactionId });
}

/** Matches the lines that can stand for one entry alone. */
function autoMatch(records: CompanyRecords, cashAccountId: string) {
  const lines = records.bankStatementLines.with('cashAccountId', cashAccountId);
  // The filter also does the matching, and `match` throws instead of skipping if an entry is not
  // free.
  const matched = lines.filter((line) => {
    if (line.status !== 'UNMATCHED') return false;
    // Read anew for each line, because every match uses up an entry. With two lines of 100.00 and
    // one such entry, the first line takes it and the second finds none; with two such entries,
    // both lines stay open as ambiguous.
    const [only, ...others] = suggestionsFor(line, uncovered(records, cashAccountId));
    return only && others.length === 0 && match(records, line, only.id);
  });
  return { matched: matched.length };
}

/**
 * Reading needs `cash.view`; whatever changes a line needs `cash.transact`.
 */
export const bankStatementRoutes = [
  get('bank-statements/accounts/:id/summary', requireMember('cash.view'), summary),
  get('bank-statements/accounts/:id/lines', requireMember('cash.view'), list),
  post('bank-statements/accounts/:id/auto-match', requireMember('cash.transact'), ({ records, param }) =>
    autoMatch(records, records.cashAccounts.get(param('id')).id),
  ),
  post('bank-statements/lines/:id/match', requireMember('cash.transact'), ({ records, param, body }) =>
    match(records, unmatched(records, param('id')), body(matchStatementLineRequestSchema).cashTransactionId),
  ),
  post('bank-statements/lines/:id/ignore', requireMember('cash.transact'), ({ records, param }) =>
    records.bankStatementLines.update(unmatched(records, param('id')).id, { status: 'IGNORED' }),
  ),
];
