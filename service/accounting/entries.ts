import type { z } from 'zod';
import {
  cancelJournalEntryRequestSchema,
  createJournalEntryRequestSchema,
  type JournalEntryStatus,
  type JournalEntryType,
  journalEntryListQuerySchema,
  type journalLineInputSchema,
} from '@/domain';
import { sum } from '@/lib';
import { closedPeriodText, requireOpenDay } from '../company/fiscal-periods';
import { takeNumber } from '../company/numbering';
import { conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { post, requireMember } from '../route';
import type { Stored } from '../store';
import { accountByCode, isPostable } from './accounts';
import { kurus, lira } from './balances';

type RequestedLine = z.output<typeof journalLineInputSchema>;

export type EntryLine = RequestedLine & { accountCode: string };

export type JournalEntry = {
  entryNumber: string;
  /** The entry's place in the journal of its year, from the day it is posted. */
  journalNo?: number;
  entryDate: string;
  type: JournalEntryType;
  status: JournalEntryStatus;
  description: string;
  lines: EntryLine[];
  /** The commercial record that the integration made the entry of, such as a document. */
  sourceType?: string;
  sourceId?: string;
  cancelReason?: string;
};

const endsYear = (type: JournalEntryType) => type === 'CLOSING' || type === 'OPENING';

const linesOf = ({ ledgerAccounts }: CompanyRecords, lines: readonly RequestedLine[]): EntryLine[] =>
  lines.map((line) => ({ ...line, accountCode: ledgerAccounts.get(line.ledgerAccountId).code }));

/** Refuses changes of what is closed. The entries that end or open a year still go into one that has ended. */
const requireOpenBooks = (
  records: CompanyRecords,
  { type, entryDate }: Pick<JournalEntry, 'type' | 'entryDate'>,
) => requireOpenDay(records, entryDate, endsYear(type) ? closedPeriodText : undefined);

/** Refuses an entry of closed books, and lines on accounts that take none. */
function requireValid(records: CompanyRecords, entry: Pick<JournalEntry, 'type' | 'entryDate' | 'lines'>) {
  requireOpenBooks(records, entry);
  for (const { ledgerAccountId } of entry.lines) {
    const { code, name, isActive } = records.ledgerAccounts.get(ledgerAccountId);
    if (!isPostable(records, code)) throw invalid(`${code} ${name} alt hesaplı; fiş alamaz.`);
    if (!isActive) throw invalid(`${code} ${name} pasif; fiş alamaz.`);
  }
}

type Draft = z.output<typeof createJournalEntryRequestSchema> & Pick<JournalEntry, 'sourceType' | 'sourceId'>;

function draftOf(records: CompanyRecords, draft: Draft, endsYear = false): JournalEntry {
  const entry = { ...draft, lines: linesOf(records, draft.lines), status: 'DRAFT' as const };
  if (!endsYear) requireValid(records, entry);
  return { ...entry, entryNumber: takeNumber(records, 'JOURNAL_ENTRY') };
}

function postEntry({ journalEntries }: CompanyRecords, { id, status, entryDate }: Stored<JournalEntry>) {
  if (status !== 'DRAFT') throw conflict('Yalnızca taslak fişler kesinleştirilir.');
  const year = entryDate.slice(0, 4);
  const numbers = journalEntries
    .all()
    .map((entry) => (entry.entryDate.startsWith(year) && entry.journalNo) || 0);
  return journalEntries.update(id, { status: 'POSTED', journalNo: Math.max(...numbers) + 1 });
}

export type Booking = Omit<Draft, 'type' | 'lines'> & {
  type?: JournalEntryType;
  lines: readonly (Partial<Omit<RequestedLine, 'ledgerAccountId' | 'debit' | 'credit'>> & {
    /** The code of an account that has none below it. */
    account: string;
    /** In lira: above 0 a debit, below 0 a credit. A line of 0 is left out. */
    amount: number;
  })[];
};

export function draftEntry(
  records: CompanyRecords,
  { type = 'GENERAL', lines, ...booking }: Booking,
  endsYear = false,
) {
  const filled = lines.filter(({ amount }) => kurus(amount) !== 0);
  if (sum(filled.map(({ amount }) => kurus(amount))) !== 0)
    throw invalid(`${booking.description}: borç ve alacak eşit değil.`);
  const draft = draftOf(
    records,
    {
      ...booking,
      type,
      lines: filled.map(({ account, amount, ...line }) => ({
        description: '',
        ...line,
        ledgerAccountId: accountByCode(records, account).id,
        debit: lira(Math.max(0, kurus(amount))),
        credit: lira(Math.max(0, -kurus(amount))),
      })),
    },
    endsYear,
  );
  return records.journalEntries.create(draft);
}

/** Posts what something else in the company means to its books. */
export const bookEntry = (records: CompanyRecords, booking: Booking) =>
  postEntry(records, draftEntry(records, booking));

/** Ends or opens a year: also in a period that is closed, and on accounts that had lines before others stood below them. */
export const bookYearEnd = (records: CompanyRecords, booking: Booking & { type: 'CLOSING' | 'OPENING' }) =>
  postEntry(records, draftEntry(records, booking, true));

/** Takes an entry out of every total and report, with the one that has reversed it. */
export function cancelEntry(records: CompanyRecords, id: string, cancelReason: string) {
  const { journalEntries } = records;
  const { status, type, entryDate } = journalEntries.get(id);
  if (status === 'CANCELLED') throw conflict('Bu fiş iptal edilmiş.');
  // They change no result, and stand in the way of the next closing.
  if (!endsYear(type)) requireOpenBooks(records, { type, entryDate });
  for (const reversal of journalEntries.with('sourceId', id)) {
    if (reversal.status !== 'CANCELLED') cancelEntry(records, reversal.id, cancelReason);
  }
  return journalEntries.update(id, { status: 'CANCELLED', cancelReason });
}

const withTotal = (entry: Stored<JournalEntry>) => ({
  ...entry,
  totalDebit: lira(sum(entry.lines.map(({ debit }) => kurus(debit)))),
});

const mayManage = requireMember('accounting.manage');

export const entryRoutes = [
  ...resource('accounting/entries', {
    collection: ({ journalEntries }) => journalEntries,
    view(entry) {
      const { lines: _, ...row } = withTotal(entry);
      return row;
    },
    card: withTotal,
    can: { read: 'accounting.view', write: 'accounting.manage' },
    query: journalEntryListQuerySchema,
    search: ({ entryNumber, description }) => [entryNumber, description],
    filters: {
      dateFrom: ({ entryDate }, from) => entryDate >= from,
      dateTo: ({ entryDate }, to) => entryDate <= to,
      origin: ({ sourceType }, origin) => Boolean(sourceType) === (origin === 'INTEGRATION'),
    },
    create: ({ records, body }) => draftOf(records, body(createJournalEntryRequestSchema)),
    update({ records, body }, { status, sourceType }) {
      if (status !== 'DRAFT' || sourceType)
        throw conflict('Yalnızca elle girilen taslak fişler düzenlenebilir.');
      const request = body(createJournalEntryRequestSchema);
      const changes = { ...request, lines: linesOf(records, request.lines) };
      requireValid(records, changes);
      return changes;
    },
    updateMethod: 'PUT',
    deletable: ({ status }) => status === 'DRAFT',
  }),
  post('accounting/entries/:id/post', mayManage, ({ records, param }) => {
    const entry = records.journalEntries.get(param('id'));
    requireValid(records, entry);
    return postEntry(records, entry);
  }),
  post('accounting/entries/:id/cancel', mayManage, ({ records, param, body }) =>
    cancelEntry(records, param('id'), body(cancelJournalEntryRequestSchema).reason),
  ),
];
