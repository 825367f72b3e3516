/*
 * Builds the journal book, the ledger of one account and the trial balance from the posted lines.
 * Each report splits those lines by the period asked for, adds them up in whole kuruş and turns
 * them into lira text only on the way out. What came before the period serves as the opening
 * balance; later lines are ignored.
 */
import { accountingRangeQuerySchema, ledgerQuerySchema, trialBalanceQuerySchema } from '@/domain';
import { sum } from '@/lib';
import type { CompanyRecords } from '../records';
import { get, requireMember } from '../route';
import { accountByCode } from './accounts';
import {
  balanceOf,
  lira,
  NOTHING,
  type PostedLine,
  postedLines,
  type Totals,
  totalsByCode,
} from './balances';
import { levelOf } from './chart';

type Range = { dateFrom: string; dateTo: string };

/** The posted lines of the days before a period, and those within it. */
function splitLines({ journalEntries }: CompanyRecords, { dateFrom, dateTo }: Range) {
  // Days are compared as text, which works because year, month and day stand in that order with
  // fixed widths. Both ends of the period belong to it.
  const lines = postedLines(journalEntries);
  return {
    before: lines.filter(({ entry }) => entry.entryDate < dateFrom),
    within: lines.filter(({ entry }) => entry.entryDate >= dateFrom && entry.entryDate <= dateTo),
  };
}

const totalOf = (lines: readonly Totals[]): Totals => ({
  debit: sum(lines.map(({ debit }) => debit)),
  credit: sum(lines.map(({ credit }) => credit)),
});

function journalBook(records: CompanyRecords, range: Range) {
  const { within } = splitLines(records, range);
  const total = totalOf(within);
  // The lines of one entry share the same entry object, so the set keeps each entry once. They
  // share its date too, so an entry is never half inside the period.
  const entries = [...new Set(within.map(({ entry }) => entry))];
  return {
    entries: entries
      .sort((a, b) => (a.journalNo ?? 0) - (b.journalNo ?? 0))
      .map(({ lines, ...entry }) => ({
        ...entry,
        lines: lines.map((line, index) => ({
          ...line,
          id: `${entry.id}-${index}`,
          ledgerAccountCode: line.accountCode,
          ledgerAccountName: accountByCode(records, line.accountCode).name,
        })),
      })),
    totalDebit: lira(total.debit),
    totalCredit: lira(total.credit),
  };
}

/** One account with all below it, line by line. */
function ledger(records: CompanyRecords, { ledgerAccountId, ...range }: Range & { ledgerAccountId: string }) {
  const { code, name } = records.ledgerAccounts.get(ledgerAccountId);
  // The point after the code keeps neighbours out: 100.1 takes in 100.1.01 but not 100.10.
  const isHere = ({ line: { accountCode } }: PostedLine) =>
    accountCode === code || accountCode.startsWith(`${code}.`);
  const { before, within } = splitLines(records, range);
  const opening = balanceOf(totalOf(before.filter(isHere)));
  const lines = within.filter(isHere);
  const total = totalOf(lines);
  // Carried from line to line by the map below, so the order of the lines matters. An opening of
  // 500.00, a debit of 200.00 and a credit of 50.00 show 700.00, then 650.00. The closing balance
  // reads the same variable and has to be evaluated after that map.
  let balance = opening;
  return {
    account: { code, name, level: levelOf(code) },
    openingBalance: lira(opening),
    lines: lines.map(({ entry, line, debit, credit }) => {
      balance += debit - credit;
      return {
        entryId: entry.id,
        entryDate: entry.entryDate,
        journalNo: entry.journalNo,
        entryNumber: entry.entryNumber,
        accountCode: line.accountCode,
        description: line.description || entry.description,
        debit: lira(debit),
        credit: lira(credit),
        balance: lira(balance),
      };
    }),
    totalDebit: lira(total.debit),
    totalCredit: lira(total.credit),
    closingBalance: lira(balance),
  };
}

/** What a balance puts into the debit and the credit column. */
const columnsOf = (balance: number): Totals => ({
  debit: Math.max(0, balance),
  credit: Math.max(0, -balance),
});

/**
 * Level 0 shows all levels, 2 shows main accounts and those directly below. Without includeZero,
 * accounts that have no posted line up to the end of the period are left out; one whose lines
 * cancel out stays.
 */
type TrialBalanceQuery = Range & { level: number; includeZero: boolean };

function trialBalance(records: CompanyRecords, { level, includeZero, ...range }: TrialBalanceQuery) {
  const { before, within } = splitLines(records, range);
  // These totals already include the accounts below each code, so a main account has figures even
  // when all lines are on its sub-accounts.
  const [openings, periods] = [totalsByCode(before), totalsByCode(within)];
  const rows = records.ledgerAccounts
    .all()
    .sort((a, b) => (a.code < b.code ? -1 : 1))
    .map(({ id, code, name }) => {
      const opening = openings.get(code) ?? NOTHING;
      const period = periods.get(code) ?? NOTHING;
      // Opening and balance are netted into one column, while the period keeps both its turnovers.
      // An opening debit balance of 200 and a period with 100 debit and 500 credit end as 200
      // credit.
      const balance = columnsOf(balanceOf(opening) + balanceOf(period));
      return {
        id,
        code,
        name,
        level: levelOf(code),
        opening: columnsOf(balanceOf(opening)),
        period,
        balance,
      };
    });
  type Columns = Pick<(typeof rows)[number], 'opening' | 'period' | 'balance'>;
  const amountsOf = ({ opening, period, balance }: Columns) => ({
    openingDebit: lira(opening.debit),
    openingCredit: lira(opening.credit),
    debit: lira(period.debit),
    credit: lira(period.credit),
    balanceDebit: lira(balance.debit),
    balanceCredit: lira(balance.credit),
  });
  // Only main accounts are added up, since they contain the rest and adding sub-accounts would
  // count lines twice. They come from the unfiltered rows, so the totals do not change with level
  // or includeZero.
  const mainRows = rows.filter((row) => row.level === 1);
  return {
    rows: rows
      .filter((row) => level === 0 || row.level <= level)
      .filter(({ code }) => includeZero || openings.has(code) || periods.has(code))
      .map(({ id, code, name, level, ...columns }) => ({
        ledgerAccountId: id,
        code,
        name,
        level,
        ...amountsOf(columns),
      })),
    totals: amountsOf({
      opening: totalOf(mainRows.map(({ opening }) => opening)),
      period: totalOf(mainRows.map(({ period }) => period)),
      balance: totalOf(mainRows.map(({ balance }) => balance)),
    }),
  };
}

const mayView = requireMember('accounting.view');

/** The statutory books over a period. */
export const bookRoutes = [
  get('accounting/reports/journal-book', mayView, ({ records, query }) =>
    journalBook(records, query(accountingRangeQuerySchema)),
  ),
  get('accounting/reports/ledger', mayView, ({ records, query }) =>
    ledger(records, query(ledgerQuerySchema)),
  ),
  get('accounting/reports/trial-balance', mayView, ({ records, query }) =>
    trialBalance(records, query(trialBalanceQuerySchema)),
  ),
];
