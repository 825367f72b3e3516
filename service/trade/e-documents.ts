/*
 * Turns posted trade documents into e-documents, takes these through their statuses and serves
 * them as list rows, XML and settings. An e-document keeps only the id of its trade document, so
 * the receiver, the currency and the payable amount are looked up or worked out at each read, in
 * eDocumentRow or for the XML. createEDocument and setEDocumentStatus hold the rules and take
 * plain records, which lets them be called outside the routes, as cancelling a trade document does
 * with the second.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  changeEDocumentStatusRequestSchema,
  createEDocumentRequestSchema,
  EDOCUMENT_SOURCE_KINDS,
  EDOCUMENT_TRANSITIONS,
  type EDocumentStatus,
  type EDocumentType,
  eDocumentListQuerySchema,
  eDocumentSettingsSchema,
  roundMoney,
} from '@/domain';
import { conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, put, requireMember } from '../route';
import { matching, Page, type Stored } from '../store';
import { type TradeDocument, totalsOf } from './documents';
import { ublOf } from './ubl';

export type EDocument = z.output<typeof createEDocumentRequestSchema> & {
  documentNumber: string;
  /** The number under which the tax office knows it. */
  uuid: string;
  status: EDocumentStatus;
  statusMessage?: string;
  issueDate: string;
};

/** The income tax, in percent, that the buyer withholds on a receipt. */
const incomeWithholding: Partial<Record<EDocumentType, number>> = { ESMM: 20, EMUSTAHSIL: 2 };

/**
 * The withholding is taken on the amount after discount and rounded before it is subtracted. An
 * ESMM with a subtotal of 1100, a discount of 100 and a grand total of 1200 withholds 20% of 1000,
 * which is 200, and leaves 1000 to pay.
 */
function payableOf({ type, incomeWithholdingRate }: EDocument, document: TradeDocument) {
  const { grandTotal, subtotal, discountTotal } = totalsOf(document);
  // Types outside the table withhold nothing, even when the e-document carries a rate of its own.
  const usual = incomeWithholding[type];
  const rate = usual === undefined ? 0 : Number(incomeWithholdingRate ?? usual);
  return roundMoney(grandTotal - roundMoney(((subtotal - discountTotal) * rate) / 100));
}

function eDocumentRow(records: CompanyRecords, eDocument: Stored<EDocument>) {
  const { id, type, status, documentNumber, issueDate, statusMessage, tradeDocumentId } = eDocument;
  const document = records.tradeDocuments.get(tradeDocumentId);
  const receiver = records.currentAccounts.get(document.currentAccountId);
  return {
    id,
    type,
    status,
    documentNumber,
    issueDate,
    receiverName: receiver.name,
    receiverTaxId: receiver.taxIdentifier,
    payableAmount: payableOf(eDocument, document).toFixed(2),
    currency: document.currency,
    statusMessage,
    tradeDocumentId,
    tradeDocument: { id: document.id, documentNumber: document.documentNumber },
    availableTransitions: EDOCUMENT_TRANSITIONS[status],
  };
}

function list({ records, query }: MemberContext) {
  const asked = query(eDocumentListQuerySchema);
  // Rows are built before the search, because the receiver's name and tax number are not on the
  // stored e-document.
  const rows = records.eDocuments.all().map((eDocument) => eDocumentRow(records, eDocument));
  const found = matching(rows, asked, {
    search: ({ documentNumber, receiverName, receiverTaxId }) => [
      documentNumber,
      receiverName,
      receiverTaxId,
    ],
  });
  return new Page(found, asked);
}

/** The series of the type, the year and a running number. */
function nextNumber({ eDocuments, eDocumentSettings }: CompanyRecords, type: EDocumentType, date: string) {
  // The year is that of the trade document's date and not of today.
  const beginning = eDocumentSettings.series[type] + date.slice(0, 4);
  // Cancelled e-documents count too, so their numbers are not given out again. With two numbers
  // under ABC2025, the next is ABC2025000000003.
  const count = eDocuments.all().filter(({ documentNumber }) => documentNumber.startsWith(beginning)).length;
  return beginning + String(count + 1).padStart(9, '0');
}

export function createEDocument(
  records: CompanyRecords,
  request: z.output<typeof createEDocumentRequestSchema>,
) {
  const { type, tradeDocumentId } = request;
  const { kind, status, documentDate: issueDate } = records.tradeDocuments.get(tradeDocumentId);
  if (status !== 'POSTED') throw invalid('Önce belge kesinleştirilmelidir.');
  if (!EDOCUMENT_SOURCE_KINDS[type].includes(kind))
    throw invalid('Bu belgeden bu tür e-belge oluşturulamaz.');
  // Cancelled ones do not stand in the way: a trade document may collect several e-documents over
  // time, with one at most in force.
  const earlier = records.eDocuments.with('tradeDocumentId', tradeDocumentId);
  if (earlier.some((eDocument) => eDocument.status !== 'CANCELLED')) {
    throw conflict('Bu belgenin geçerli bir e-belgesi var.');
  }
  // The request is spread first, so the number, the uuid, the status and the date set here win.
  return records.eDocuments.create({
    ...request,
    documentNumber: nextNumber(records, type, issueDate),
    uuid: randomUUID(),
    status: 'DRAFT',
    issueDate,
  });
}

export function setEDocumentStatus(
  { eDocuments }: CompanyRecords,
  { id, status }: Stored<EDocument>,
  change: z.output<typeof changeEDocumentStatusRequestSchema>,
) {
  if (!EDOCUMENT_TRANSITIONS[status].includes(change.status)) {
    throw conflict('e-Belge bu duruma geçirilemez.');
  }
  return eDocuments.update(id, { status: change.status, statusMessage: change.message });
}

/** An e-document names its sender's address; the integrator takes none without it. */
function requireAddress({ eDocumentSettings: { district, city } }: CompanyRecords) {
  if (!district || !city) throw invalid('Önce Ayarlar › e-Belge Ayarları’nda şirketin il ve ilçesini girin.');
}

export const eDocumentRoutes = [
  get('e-documents', requireMember('sales.view'), list),
  post('e-documents', requireMember('sales.manage'), ({ records, body }) => {
    // Asked before the body is read, so a company without an address hears of that first.
    requireAddress(records);
    return eDocumentRow(records, createEDocument(records, body(createEDocumentRequestSchema)));
  }),
  post('e-documents/:id/status', requireMember('sales.manage'), ({ records, param, body }) => {
    const eDocument = records.eDocuments.get(param('id'));
    return eDocumentRow(
      records,
      setEDocumentStatus(records, eDocument, body(changeEDocumentStatusRequestSchema)),
    );
  }),
  get('e-documents/:id/xml', requireMember('sales.view'), ({ records, company, param }) => {
    const eDocument = records.eDocuments.get(param('id'));
    const document = records.tradeDocuments.get(eDocument.tradeDocumentId);
    const payable = payableOf(eDocument, document);
    return {
      xml: ublOf(records, company, eDocument, document, payable),
      fileName: `${eDocument.documentNumber}.xml`,
    };
  }),
  get('e-documents/settings', requireMember('settings.update'), ({ records }) => records.eDocumentSettings),
  put('e-documents/settings', requireMember('settings.update'), ({ records, body }) => {
    // The settings are replaced as a whole. A new series applies to the next number; numbers
    // already given keep theirs.
    records.eDocumentSettings = body(eDocumentSettingsSchema);
    return records.eDocumentSettings;
  }),
];
