/*
 * Serves the list, the card and the changes of trade documents. Handlers parse their input with
 * the domain schemas, check the permission for the kind of document, and leave numbering and
 * derived fields to createDocument and completed. Editing and deleting first pass through
 * freeDraft, and settle the source document once the draft itself has been stored or removed.
 */
import {
  changeTradeDocumentStatusRequestSchema,
  createTradeDocumentRequestSchema,
  supportsWithholding,
  TRADE_STATUS_TRANSITIONS,
  tradeDocumentListQuerySchema,
  updateTradeDocumentRequestSchema,
} from '@/domain';
import { doOrHold, heldDocument, withdrawRequests } from '../approvals/approvals';
import { conflict, forbidden } from '../http';
import { get, type MemberContext, post, put, remove } from '../route';
import { matching, Page, type Stored } from '../store';
import { documentCard, documentRow } from './document-card';
import { completed, createDocument, type TradeDocument } from './documents';
import { documentFor, permissionTo, trader } from './permissions';
import { releaseRun } from './recurring-invoices';
import { settleSource } from './taken-over';

/** A draft that is still free to change, because nothing was made from it. */
function freeDraft(context: MemberContext): Stored<TradeDocument> {
  const document = documentFor(context, 'manage');
  if (document.status !== 'DRAFT') throw conflict('Yalnızca taslak belgeler değiştirilebilir.');
  // Documents made from this one refer to its lines by id, and completed() gives the lines new ids
  // on each update. A change would cut those links.
  if (context.records.tradeDocuments.with('sourceId', document.id).length > 0) {
    throw conflict('Bu taslaktan başka belge oluşturuldu; artık değiştirilemez.');
  }
  return document;
}

function list({ records, query, can }: MemberContext) {
  const asked = query(tradeDocumentListQuerySchema);
  // Kinds that the member may not view are dropped before the search, so they cannot show up in
  // the result.
  const rows = records.tradeDocuments
    .all()
    .filter(({ kind }) => can(permissionTo('view', kind)))
    .map((document) => documentRow(records, document));
  const found = matching(rows, asked, {
    search: ({ documentNumber, currentAccountName }) => [documentNumber, currentAccountName],
    filters: {
      // Both ends of the period are included.
      dateFrom: ({ documentDate }, from) => documentDate >= from,
      dateTo: ({ documentDate }, to) => documentDate <= to,
    },
  });
  return new Page(found, asked);
}

export const documentRoutes = [
  get('trade-documents', trader('view'), list),
  get('trade-documents/:id', trader('view'), (context) =>
    documentCard(context.records, documentFor(context, 'view')),
  ),
  post('trade-documents', trader('manage'), ({ records, body, can }) => {
    const request = body(createTradeDocumentRequestSchema);
    // The kind is known only from the body, so the permission for it can be checked only after
    // parsing.
    if (!can(permissionTo('manage', request.kind))) throw forbidden();
    return documentCard(records, createDocument(records, request));
  }),
  put('trade-documents/:id', trader('manage'), (context) => {
    const { records } = context;
    const { id, kind, sourceId, withholdingRate } = freeDraft(context);
    // The kind comes from the stored draft, so an update cannot turn it into another kind.
    const request = completed(records, context.body(updateTradeDocumentRequestSchema), kind);
    // The return of an invoice keeps the rate, although nobody can choose one for it.
    const changes = supportsWithholding(kind) ? request : { ...request, withholdingRate };
    const document = records.tradeDocuments.update(id, changes);
    // New quantities can change how much of the source is taken over.
    settleSource(records, sourceId);
    return documentCard(records, document);
  }),
  remove('trade-documents/:id', trader('manage'), (context) => {
    // The sourceId is read before the draft is gone, and the source is settled after the deletion
    // so that the draft no longer counts.
    const { id, sourceId } = freeDraft(context);
    context.records.tradeDocuments.delete(id);
    releaseRun(context.records, id);
    withdrawRequests(context.records, id);
    settleSource(context.records, sourceId);
  }),
  post('trade-documents/:id/status', trader('manage'), (context) => {
    const document = documentFor(context, 'manage');
    const { id, kind, status } = document;
    const asked = context.body(changeTradeDocumentStatusRequestSchema).status;
    // A kind or status without an entry allows no change at all.
    if (!TRADE_STATUS_TRANSITIONS[kind]?.[status]?.includes(asked)) {
      throw conflict('Belge bu duruma geçirilemez.');
    }
    // Only a confirmation can be held for approval. The update is handed over as a function, so it
    // does not run before doOrHold calls it.
    const held = asked === 'CONFIRMED' ? heldDocument(context.records, document) : undefined;
    doOrHold(held, () => context.records.tradeDocuments.update(id, { status: asked }));
  }),
];
