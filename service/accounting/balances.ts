import { derived, type Stored } from '../store';
import { parentCode } from './chart';
import type { EntryLine, JournalEntry } from './entries';

/** Whole kuruş, so that sums of thousands of lines are exact. */
export type Totals = { debit: number; credit: number };

export const NOTHING: Totals = { debit: 0, credit: 0 };

export const kurus = (amount: string | number) => Math.round(Number(amount) * 100);
export const lira = (amount: number) => (amount / 100).toFixed(2);

export type PostedLine = Totals & { entry: Stored<JournalEntry>; line: EntryLine };

const linesOf = (entries: readonly Stored<JournalEntry>[]): PostedLine[] =>
  entries
    .filter(({ status }) => status === 'POSTED')
    .sort((a, b) => a.entryDate.localeCompare(b.entryDate) || (a.journalNo ?? 0) - (b.journalNo ?? 0))
    .flatMap((entry) =>
      entry.lines.map((line) => ({ entry, line, debit: kurus(line.debit), credit: kurus(line.credit) })),
    );

/** The lines that count, by day and within it by their entry's number in the journal. */
export const postedLines = derived(linesOf);

const addTotals = (a: Totals, b: Totals): Totals => ({
  debit: a.debit + b.debit,
  credit: a.credit + b.credit,
});

/** What the lines come to by account code, each account with all that stand below it. */
export function totalsByCode(lines: readonly PostedLine[]): Map<string, Totals> {
  const totals = new Map<string, Totals>();
  for (const posted of lines) {
    for (let code = posted.line.accountCode; code; code = parentCode(code))
      totals.set(code, addTotals(totals.get(code) ?? NOTHING, posted));
  }
  return totals;
}

/** The same over all time. */
export const postedTotals = derived((entries: readonly Stored<JournalEntry>[]) =>
  totalsByCode(linesOf(entries)),
);

/** Debit less credit; below 0 is a credit balance. */
export const balanceOf = ({ debit, credit }: Totals) => debit - credit;
