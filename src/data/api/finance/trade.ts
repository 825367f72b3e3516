import type {
  ConvertTradeDocumentRequest,
  CreateTradeDocumentRequest,
  DecimalString,
  NamedRecord,
  PostTradeDocumentRequest,
  TradeDocumentKind,
  TradeDocumentListQuery,
  TradeDocumentStatus,
  UblImportRequest,
  Undoing,
  UpdateTradeDocumentRequest,
  WithholdingRate,
} from '@/domain';
import { apiClient } from '../../http/api-client';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { createWrites } from '../../queries/writes';

type DocumentLink = { id: string; documentNumber: string };

/** All that is told of a document that has just been made: its page reads the rest. */
type NewDocument = { id: string };

export type TradeDocumentSummary = {
  id: string;
  documentNumber: string;
  status: TradeDocumentStatus;
  documentDate: string;
  currentAccountName: string;
  currency: string;
  grandTotal: DecimalString;
};

export type TradeDocumentLine = {
  id: string;
  /** Absent, like the other members of the product, on a free line. */
  productId?: string;
  productVariantId?: string;
  unitId?: string;
  unitCode?: string;
  productCode?: string;
  description: string;
  quantity: DecimalString;
  unitPrice: DecimalString;
  discountRate: DecimalString;
  discountAmount?: DecimalString;
  taxRate: DecimalString;
  /** The currency of the unit price where it isn't the document's. */
  priceCurrency?: string;
  priceRate?: DecimalString;
  lotCode?: string;
  serialNumbers?: string[];
  sourceLineId?: string;
  /** With tax. */
  lineTotal: DecimalString;
  /** What other documents have taken over, and what they still can. */
  processedQuantity: DecimalString;
  remainingQuantity: DecimalString;
};

export type TradeDocument = TradeDocumentSummary & {
  kind: TradeDocumentKind;
  dueDate?: string;
  exchangeRate?: DecimalString;
  currentAccountId: string;
  warehouseId?: string;
  warehouseName?: string;
  externalNumber?: string;
  notes?: string;
  withholdingRate?: WithholdingRate;
  salesRepId?: string;
  projectId?: string;
  subtotal: DecimalString;
  discountTotal: DecimalString;
  taxTotal: DecimalString;
  withholdingTotal: DecimalString;
  paidAmount: DecimalString;
  taxBreakdown: { rate: number; base: number; tax: number }[];
  cancelReason?: string;
  lines: TradeDocumentLine[];
  /** For an invoice whose goods a waybill has moved: those added since, which the invoice moves itself. */
  addedGoods?: string[];
  /** The till or bank account that has taken the money which a return gives back. */
  refundAccountId?: string;
  /** Whether somebody has been asked to let the document pass as it is. */
  awaitsApproval?: boolean;
  /** What will be paid for it once somebody has approved that. */
  awaitedPayment?: DecimalString;
  /** The receipt that the invoice was written for, from which alone it is cancelled. */
  belongsTo?: NamedRecord;
  undoing?: Undoing;
  sourceDocument?: DocumentLink;
  derivedDocuments: (DocumentLink & { kind: TradeDocumentKind })[];
};

/** What an e-invoice would be imported as. */
export type UblImportPreview = {
  targetKind: TradeDocumentKind;
  invoice: {
    number: string;
    profileId?: string;
    typeCode: string;
    withholdingRate?: string;
    issueDate: string;
    payableAmount: DecimalString;
    currency: string;
  };
  party: { name: string; taxIdentifier?: string };
  /** Worked out from the lines; the invoice may say otherwise. */
  computedPayable: DecimalString;
  matchedAccount?: { id: string; code: string; name: string };
  /** The document that was made from the same invoice before. */
  duplicate?: DocumentLink;
  warnings: string[];
  lines: {
    description: string;
    matchedProduct?: { code: string; name: string };
    quantity: DecimalString;
    unitCode?: string;
    unitPrice: DecimalString;
    discountAmount: DecimalString;
    taxRate: DecimalString;
  }[];
};

const tradeQueries = createQueries('finance:trade:');
const { post, put, remove } = createWrites('finance:', 'inv:');

export const trade = {
  list: (query: ListFilters<TradeDocumentListQuery>) =>
    tradeQueries.list<TradeDocumentSummary>('trade-documents', {
      query: { pageSize: 30, ...query },
    }),
  detail: (id: string) => tradeQueries.get<TradeDocument>(apiPath`trade-documents/${id}`),
  create: (body: CreateTradeDocumentRequest) => post<NewDocument>('trade-documents', body),
  update: (id: string, body: UpdateTradeDocumentRequest) => put(apiPath`trade-documents/${id}`, body),
  post: (id: string, payments?: PostTradeDocumentRequest['payments']) =>
    post(apiPath`trade-documents/${id}/post`, payments?.length ? { payments } : {}),
  status: (id: string, status: TradeDocumentStatus) =>
    post(apiPath`trade-documents/${id}/status`, { status }),
  /** Takes the whole document over, or only the lines given. */
  convert: (id: string, targetKind: TradeDocumentKind, lines?: ConvertTradeDocumentRequest['lines']) =>
    post<NewDocument>(apiPath`trade-documents/${id}/convert`, { targetKind, lines }),
  previewUbl: (xml: string) =>
    apiClient.post<UblImportPreview>('trade-documents/import-ubl/preview', { xml }, { readOnly: true }),
  /** May open an account for whoever has sent the invoice. */
  importUbl: (body: UblImportRequest) =>
    post<NewDocument>('trade-documents/import-ubl', body, { changes: ['branches:', 'setup:status:'] }),
  cancel: (id: string, reason: string) => post(apiPath`trade-documents/${id}/cancel`, { reason }),
  remove: (id: string) => remove(apiPath`trade-documents/${id}`),
  /** In the classic layout unless a print template is named. */
  pdf: (id: string, templateId?: string) =>
    apiClient.getBinary(apiPath`trade-documents/${id}/pdf`, { query: { templateId } }),
};
