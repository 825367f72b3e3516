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

/** The lines with the codes of their accounts, unless one of these takes no lines. */
function checkedLines(records: CompanyRecords, lines: readonly RequestedLine[]): EntryLine[] {
  return lines.map((line) => {
    const { code, name, isActive } = records.ledgerAccounts.get(line.ledgerAccountId);
    if (!isPostable(records, code)) throw invalid(`${code} ${name} alt hesaplı; fiş alamaz.`);
    if (!isActive) throw invalid(`${code} ${name} pasif; fiş alamaz.`);
    return { ...line, accountCode: code };
  });
}

type Draft = z.output<typeof createJournalEntryRequestSchema> & Pick<JournalEntry, 'sourceType' | 'sourceId'>;

const draftOf = (records: CompanyRecords, draft: Draft): JournalEntry => ({
  ...draft,
  lines: checkedLines(records, draft.lines),
  entryNumber: takeNumber(records, 'JOURNAL_ENTRY'),
  status: 'DRAFT',
});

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

export function draftEntry(records: CompanyRecords, { type = 'GENERAL', lines, ...booking }: Booking) {
  const filled = lines.filter(({ amount }) => kurus(amount) !== 0);
  if (sum(filled.map(({ amount }) => kurus(amount))) !== 0)
    throw invalid(`${booking.description}: borç ve alacak eşit değil.`);
  const draft = draftOf(records, {
    ...booking,
    type,
    lines: filled.map(({ account, amount, ...line }) => ({
      description: '',
      ...line,
      ledgerAccountId: accountByCode(records, account).id,
      debit: lira(Math.max(0, kurus(amount))),
      credit: lira(Math.max(0, -kurus(amount))),
    })),
  });
  return records.journalEntries.create(draft);
}

/** Posts what something else in the company means to its books. */
export const bookEntry = (records: CompanyRecords, booking: Booking) =>
  postEntry(records, draftEntry(records, booking));

/** Takes an entry out of every total and report. */
export function cancelEntry({ journalEntries }: CompanyRecords, id: string, cancelReason: string) {
  if (journalEntries.get(id).status === 'CANCELLED') throw conflict('Bu fiş iptal edilmiş.');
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
      return { ...request, lines: checkedLines(records, request.lines) };
    },
    updateMethod: 'PUT',
    deletable: ({ status }) => status === 'DRAFT',
  }),
  post('accounting/entries/:id/post', mayManage, ({ records, param }) =>
    postEntry(records, records.journalEntries.get(param('id'))),
  ),
  post('accounting/entries/:id/cancel', mayManage, ({ records, param, body }) =>
    cancelEntry(records, param('id'), body(cancelJournalEntryRequestSchema).reason),
  ),
];
