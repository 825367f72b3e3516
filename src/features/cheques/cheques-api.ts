/*
 * Describes cheques and notes with their history, summary and report, and offers the calls for
 * them. Reads go through the queries helper and the one write through the writes helper. A list
 * holds plain papers; the detail adds the actions that are possible now and the events so far.
 */
import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  ChequeNoteAction,
  ChequeNoteActionRequest,
  ChequeNoteDirection,
  ChequeNoteKind,
  ChequeNoteListQuery,
  ChequeNoteStatus,
  ChequeReportQuery,
  DecimalString,
} from '@/domain';

type Named = { id: string; name: string };
type CurrencyAmount = { amount: DecimalString; currency: string };

export type ChequeNote = {
  id: string;
  direction: ChequeNoteDirection;
  kind: ChequeNoteKind;
  portfolioNumber: string;
  /** The number printed on the paper. */
  serialNumber: string;
  currentAccount: Named;
  drawerName?: string;
  bankName?: string;
  bankBranch?: string;
  cashAccount?: Named;
  /**
   * Once the status is ENDORSED, the action sheet names this account in its warning.
   */
  endorsedTo?: Named;
  amount: DecimalString;
  currency: string;
  dueDate: string;
  /** Negative once the due date has passed. */
  daysToDue: number;
  status: ChequeNoteStatus;
};

export type ChequeNoteEvent = {
  id: string;
  eventDate: string;
  toStatus: ChequeNoteStatus;
  note?: string;
  /** What the event booked. */
  cashTransaction?: { documentNumber: string };
  createdByName: string;
};

/**
 * Only detail returns this, so a paper from a list has to be fetched by its id before its actions
 * or events can be read.
 */
export type ChequeNoteRecord = ChequeNote & {
  availableActions: ChequeNoteAction[];
  events: ChequeNoteEvent[];
};

type OpenChequeNotes = {
  openTotal: DecimalString;
  openCount: number;
  overdueTotal: DecimalString;
  overdueCount: number;
};

/** In lira. */
export type ChequeNoteSummary = { received: OpenChequeNotes; issued: OpenChequeNotes };

export type ChequeReport = {
  /**
   * One entry for each currency, as amounts in different currencies cannot be added up.
   */
  totals: (CurrencyAmount & { count: number })[];
  groups: { key: string; label: string; count: number; totals: CurrencyAmount[]; items: ChequeNote[] }[];
};

const { get, list } = createQueries('finance:cheques:');
const { post } = createWrites('finance:');

export const cheques = {
  summary: () => get<ChequeNoteSummary>('cheque-notes/summary'),
  // The query is spread after the page size, so a caller's own pageSize replaces the 30.
  list: (query: ListFilters<ChequeNoteListQuery>) =>
    list<ChequeNote>('cheque-notes', { query: { pageSize: 30, ...query } }),
  detail: (id: string) => get<ChequeNoteRecord>(apiPath`cheque-notes/${id}`),
  // One path serves every action; which one is meant stands in the body.
  action: (id: string, body: ChequeNoteActionRequest) => post(apiPath`cheque-notes/${id}/actions`, body),
  report: (query: ChequeReportQuery) => get<ChequeReport>('cheque-notes/report', { query }),
};
