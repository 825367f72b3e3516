/*
 * Closes a company's year and carries its balances into the next. closeYear refuses a year that is
 * out of order or has no posted entries, then books up to four entries: the result accounts
 * against a summary account, the summary against profit or loss, the remaining balances, and the
 * next year's opening. The order matters, because balancesOn is read once for the result and again
 * after it has been moved.
 */
import { periodClosingRequestSchema } from '@/domain';
import { conflict, invalid } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { post, requireMember } from '../route';
import { postableAccount } from './accounts';
import { balanceOf, postedLines } from './balances';
import { type Booking, bookYearEnd } from './entries';
import { mappedAccount } from './settings';

type Line = Booking['lines'][number];

/** The balances at the end of a day, each on the account that was posted to. */
function balancesOn({ journalEntries }: CompanyRecords, day: string): Line[] {
  const balances = new Map<string, number>();
  for (const { entry, line, ...amounts } of postedLines(journalEntries)) {
    if (entry.entryDate > day) continue;
    // Sums stay in hundredths until the division below, and an account whose postings cancel out
    // is dropped there.
    balances.set(line.accountCode, (balances.get(line.accountCode) ?? 0) + balanceOf(amounts));
  }
  return [...balances]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([account, balance]) => ({ account, amount: balance / 100 }))
    .filter(({ amount }) => amount !== 0);
}

const opposite = (lines: readonly Line[]) => lines.map((line) => ({ ...line, amount: -line.amount }));
const isOfResult = ({ account }: Line) => account.startsWith('6') || account.startsWith('7');

/** Ends the books of a year with its result, and opens those of the next one. */
function closeYear(records: CompanyRecords, year: number) {
  const lastDay = `${year}-12-31`;
  const nextDay = `${year + 1}-01-01`;
  const posted = records.journalEntries.with('status', 'POSTED');
  // What a later year has closed holds the balances of this one, too.
  const inTheWay = posted.filter(
    ({ type, entryDate }) =>
      (type === 'CLOSING' && entryDate >= lastDay) || (type === 'OPENING' && entryDate === nextDay),
  );
  if (inTheWay.length > 0) {
    const numbers = inTheWay.map(({ entryNumber }) => entryNumber).join(', ');
    throw conflict(`${year} yılını kapatmak için önce şu fişleri iptal edin: ${numbers}.`);
  }
  if (!posted.some(({ entryDate }) => entryDate.startsWith(String(year))))
    throw invalid(`${year} yılında kesinleşmiş fiş yok.`);

  // What lies before the last year that was opened as a whole was closed with it, here or in other books.
  const opened = posted
    .filter(
      ({ type, entryDate }) => type === 'OPENING' && entryDate <= lastDay && entryDate.endsWith('-01-01'),
    )
    .map(({ entryDate }) => entryDate)
    .sort()
    .at(-1);
  // For 2025 with the last opening on 2024-01-01, an entry of March 2024 stops the closing; an
  // opening on 2025-01-01 would leave nothing to find. Without an opening, every earlier entry
  // counts.
  const earlier = posted.find(({ entryDate }) => entryDate >= (opened ?? '') && entryDate < `${year}-01-01`);
  if (earlier) throw conflict(`Önce ${earlier.entryDate.slice(0, 4)} yılını kapatın.`);

  const entries: ReturnType<typeof bookYearEnd>[] = [];
  const book = (type: 'CLOSING' | 'OPENING', description: string, lines: readonly Line[]) => {
    const entryDate = type === 'CLOSING' ? lastDay : nextDay;
    const booking = { type, entryDate, description: `${year} ${description}`, lines };
    // Nothing is booked when no amount differs from zero, as in the transfer of a year that broke
    // even.
    if (lines.some(({ amount }) => amount !== 0)) entries.push(bookYearEnd(records, booking));
  };

  const results = balancesOn(records, lastDay).filter(isOfResult);
  // Income has a negative balance: -1000 of sales and 700 of costs become 1000 and -700, a profit
  // of 300. The first entry puts -300 on the summary, the second moves it to the target.
  const netProfit = total(opposite(results).map(({ amount }) => amount));
  const summary = mappedAccount(records, 'profitLossSummary');
  const target = mappedAccount(records, netProfit < 0 ? 'currentLoss' : 'currentProfit');
  book('CLOSING', 'gelir tablosu hesaplarının kapanışı', [
    ...opposite(results),
    { account: summary, amount: -netProfit },
  ]);
  book('CLOSING', 'dönem sonucunun devri', [
    { account: summary, amount: netProfit },
    { account: target, amount: -netProfit },
  ]);
  // The entries above are dated on the last day, so this second reading has the result on the
  // profit or loss account and no longer on the result accounts.
  const balances = balancesOn(records, lastDay);
  book('CLOSING', 'bilanço hesaplarının kapanışı', opposite(balances));
  // Takes the balances as they were before the entry that closes them, with their signs unchanged.
  book(
    'OPENING',
    'yılından devreden açılış',
    balances.map((line) => ({ ...line, account: postableAccount(records, line.account) })),
  );
  return { netProfit: netProfit.toFixed(2), entries };
}

export const yearEndRoutes = [
  post('accounting/close-year', requireMember('accounting.manage'), ({ records, body }) =>
    closeYear(records, body(periodClosingRequestSchema).year),
  ),
];
