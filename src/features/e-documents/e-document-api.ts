/*
 * Describes e-documents to the rest of the app: their shape, the requests that read and change
 * them, and the tone and button text of a status. Reads go through get and list and give a query
 * that sends nothing until it is fetched or used by a screen, while post and put send at once.
 * shareEDocumentXml joins the two worlds by fetching the XML and passing it to the device's share
 * function.
 */
import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type { BadgeTone } from '@/design-system';
import { shareFile } from '@/devices/share';
import {
  type CreateEDocumentRequest,
  type DecimalString,
  EDOCUMENT_STATUS_LABELS,
  type EDocumentListQuery,
  type EDocumentSettings,
  type EDocumentStatus,
  type EDocumentType,
} from '@/domain';

export type EDocument = {
  id: string;
  type: EDocumentType;
  status: EDocumentStatus;
  documentNumber: string;
  issueDate: string;
  receiverName: string;
  receiverTaxId?: string;
  payableAmount: DecimalString;
  currency: string;
  /** What was noted with the last change of status. */
  statusMessage?: string;
  tradeDocument: { id: string; documentNumber: string };
  /** The statuses that may come next. */
  availableTransitions: EDocumentStatus[];
};

/**
 * This prefix must stay equal to the first one given to createWrites, which ties the writes to
 * these reads.
 */
const { get, list } = createQueries('finance:e-documents:');
const { post, put } = createWrites('finance:e-documents:', 'finance:trade:');

export const eDocumentApi = {
  // The query is spread last, so a pageSize of its own wins over 30.
  list: (query: ListFilters<EDocumentListQuery>) =>
    list<EDocument>('e-documents', { query: { pageSize: 30, ...query } }),
  create: (body: CreateEDocumentRequest) => post('e-documents', body),
  // The message may be left undefined, which is how a change without a note is sent.
  setStatus: (id: string, status: EDocumentStatus, message?: string) =>
    post(apiPath`e-documents/${id}/status`, { status, message }),
  xml: (id: string) => get<{ xml: string; fileName: string }>(apiPath`e-documents/${id}/xml`),
  settings: () => get<EDocumentSettings>('e-documents/settings'),
  saveSettings: (settings: EDocumentSettings) => put<EDocumentSettings>('e-documents/settings', settings),
};

export const EDOCUMENT_STATUS_TONE: Record<EDocumentStatus, BadgeTone> = {
  DRAFT: 'warning',
  SENT: 'info',
  ACCEPTED: 'success',
  REJECTED: 'error',
  CANCELLED: 'neutral',
  ERROR: 'error',
};

/** What the button says that brings an e-document into the status. */
export const EDOCUMENT_STATUS_ACTIONS: Record<EDocumentStatus, string> = {
  DRAFT: EDOCUMENT_STATUS_LABELS.DRAFT,
  SENT: 'Gönderildi olarak işaretle',
  ACCEPTED: 'Kabul edildi',
  REJECTED: 'Reddedildi',
  ERROR: 'Hata aldı',
  CANCELLED: 'İptal et',
};

/** Hands the e-document over as the tax office takes it, but for the signature. */
export async function shareEDocumentXml(id: string): Promise<void> {
  // The file name comes with the XML from the service. If either step fails the promise rejects,
  // and the caller has to tell the user.
  const { xml, fileName } = await eDocumentApi.xml(id).fetch();
  await shareFile(fileName, xml);
}
