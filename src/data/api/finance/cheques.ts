/*
 * Reads cheques and notes with their totals and reports, and carries out actions on them. The
 * calls go straight to `apiClient` with no query keys, so after `action` the caller has to ask
 * again for the summary, list or detail it shows. `detail` tells which actions a record offers
 * before `action` posts one.
 */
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
import { apiClient } from '../../http/api-client';
import { apiPath } from '../../http/api-path';
import type { PagedResult } from '../../http/client';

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
  drawerName?: string | null;
  bankName?: string | null;
  bankBranch?: string | null;
  cashAccount?: Named | null;
  endorsedTo?: Named | null;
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
  note?: string | null;
  /** What the event booked. */
  cashTransaction?: { documentNumber: string } | null;
  createdByName: string;
};

export type ChequeNoteRecord = ChequeNote & {
  /**
   * Comes only with `detail`; the rows of the list and the items of a report lack it.
   */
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
   * Amounts carry their currency here, so entries must not be added together unless it matches.
   */
  totals: (CurrencyAmount & { count: number })[];
  groups: { key: string; label: string; count: number; totals: CurrencyAmount[]; items: ChequeNote[] }[];
};

export const cheques = {
  summary: () => apiClient.get<ChequeNoteSummary>('cheque-notes/summary'),
  // `page` and `pageSize` stand after the spread and win over those in `query`: a query with page
  // 4 and the argument 2 asks for page 2, with 30 rows.
  list: (query: ChequeNoteListQuery, page: number) =>
    apiClient.get<PagedResult<ChequeNote>>('cheque-notes', { query: { ...query, page, pageSize: 30 } }),
  detail: (id: string) => apiClient.get<ChequeNoteRecord>(apiPath`cheque-notes/${id}`),
  action: (id: string, body: ChequeNoteActionRequest) =>
    apiClient.post(apiPath`cheque-notes/${id}/actions`, body),
  report: (query: ChequeReportQuery) => apiClient.get<ChequeReport>('cheque-notes/report', { query }),
};
