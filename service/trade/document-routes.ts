import {
  changeTradeDocumentStatusRequestSchema,
  createTradeDocumentRequestSchema,
  supportsWithholding,
  TRADE_STATUS_TRANSITIONS,
  tradeDocumentListQuerySchema,
  updateTradeDocumentRequestSchema,
} from '@/domain';
import { conflict, forbidden } from '../http';
import { get, type MemberCall, post, put, remove } from '../route';
import { matching, Page, type Stored } from '../store';
import { documentCard, documentRow } from './document-card';
import { completed, createDocument, type TradeDocument } from './documents';
import { documentFor, rightTo, trader } from './rights';
import { settleSource } from './taken-over';

/** A draft that is still free to change, because nothing was made from it. */
function freeDraft(call: MemberCall): Stored<TradeDocument> {
  const document = documentFor(call, 'manage');
  if (document.status !== 'DRAFT') throw conflict('Yalnızca taslak belgeler değiştirilebilir.');
  if (call.records.tradeDocuments.with('sourceId', document.id).length > 0) {
    throw conflict('Bu taslaktan başka belge oluşturuldu; artık değiştirilemez.');
  }
  return document;
}

function list({ records, query, can }: MemberCall) {
  const asked = query(tradeDocumentListQuerySchema);
  const rows = records.tradeDocuments
    .all()
    .filter(({ kind }) => can(rightTo('view', kind)))
    .map((document) => documentRow(records, document));
  const found = matching(rows, asked, {
    search: ({ documentNumber, currentAccountName }) => [documentNumber, currentAccountName],
    filters: {
      dateFrom: ({ documentDate }, from) => documentDate >= from,
      dateTo: ({ documentDate }, to) => documentDate <= to,
    },
  });
  return new Page(found, asked);
}

export const documentRoutes = [
  get('trade-documents', trader('view'), list),
  get('trade-documents/:id', trader('view'), (call) => documentCard(call.records, documentFor(call, 'view'))),
  post('trade-documents', trader('manage'), ({ records, body, can }) => {
    const request = body(createTradeDocumentRequestSchema);
    if (!can(rightTo('manage', request.kind))) throw forbidden();
    return documentCard(records, createDocument(records, request));
  }),
  put('trade-documents/:id', trader('manage'), (call) => {
    const { records } = call;
    const { id, kind, sourceId, withholdingRate } = freeDraft(call);
    const request = completed(records, call.body(updateTradeDocumentRequestSchema), kind);
    // The return of an invoice keeps the rate, although nobody can choose one for it.
    const changes = supportsWithholding(kind) ? request : { ...request, withholdingRate };
    const document = records.tradeDocuments.update(id, changes);
    settleSource(records, sourceId);
    return documentCard(records, document);
  }),
  remove('trade-documents/:id', trader('manage'), (call) => {
    const { id, sourceId } = freeDraft(call);
    call.records.tradeDocuments.delete(id);
    settleSource(call.records, sourceId);
  }),
  post('trade-documents/:id/status', trader('manage'), (call) => {
    const { id, kind, status } = documentFor(call, 'manage');
    const asked = call.body(changeTradeDocumentStatusRequestSchema).status;
    if (!TRADE_STATUS_TRANSITIONS[kind]?.[status]?.includes(asked)) {
      throw conflict('Belge bu duruma geçirilemez.');
    }
    call.records.tradeDocuments.update(id, { status: asked });
  }),
];
