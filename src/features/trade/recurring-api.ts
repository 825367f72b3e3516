/*
 * Lists recurring invoices, runs one on demand and updates its settings. The list has its own
 * query key, while writes are set up with the wider finance and inventory prefixes.
 */
import { apiPath, createQueries, createWrites } from '@/data';
import type {
  DecimalString,
  RecurringFrequency,
  TradeDocumentKind,
  UpdateRecurringInvoiceRequest,
} from '@/domain';

/**
 * An entry combines the schedule with the outcome of earlier runs; the last error and last
 * document are optional, so a reader must handle their absence.
 */
export type RecurringInvoice = {
  id: string;
  name: string;
  /** The document that every invoice copies. */
  template: {
    kind: TradeDocumentKind;
    currentAccountName: string;
    grandTotal: DecimalString;
    currency: string;
  };
  frequency: RecurringFrequency;
  nextRunDate: string;
  endDate?: string;
  dueDays?: number;
  runCount: number;
  lastError?: string;
  lastDocument?: { id: string; documentNumber: string };
  isActive: boolean;
};

const { get } = createQueries('finance:recurring:');
/**
 * The prefix 'finance:' also covers the list's own key, 'finance:recurring:'.
 */
const { post, put } = createWrites('finance:', 'inv:');

export const recurringInvoices = {
  list: () => get<RecurringInvoice[]>('recurring-invoices'),
  /** Makes the next invoice at once, as a draft. */
  run: (id: string) => post<{ documentNumber: string }>(apiPath`recurring-invoices/${id}/run`, {}),
  update: (id: string, body: UpdateRecurringInvoiceRequest) => put(apiPath`recurring-invoices/${id}`, body),
};
