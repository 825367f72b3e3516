/*
 * Keeps track of goods sent on consignment by deriving every quantity from trade documents; the
 * consignment itself stores none. Shipments, invoices and returns are ordinary documents that
 * carry the consignment's id, and `sentLines` matches the last two to the first through
 * `sourceLineId`. `takeFrom` writes that link when goods are invoiced or returned, so the next
 * reading sees them as taken. All three steps create their document through `draftOf`, which
 * refuses a consignment that is not open. Each route passes a general trader check first and then
 * one for the consignment's direction.
 */
import type { z } from 'zod';
import {
  AppError,
  allocateFifo,
  CONSIGNMENT_KINDS,
  type ConsignmentStatus,
  consignmentListQuerySchema,
  consignmentReturnSchema,
  consignmentSettleSchema,
  consignmentShipmentSchema,
  createConsignmentSchema,
  createTradeDocumentRequestSchema,
  type DecimalString,
  goodsName,
} from '@/domain';
import { roundHalfUp, sum } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { conflict, forbidden, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post } from '../route';
import { matching, type Stored } from '../store';
import { documentRow } from '../trade/document-card';
import { createDocument, type TradeLine } from '../trade/documents';
import { permissionTo, trader } from '../trade/permissions';
import { postDocument } from '../trade/posting';

/**
 * `number` and `status` are not part of the request: `openConsignment` sets both.
 */
export type Consignment = z.output<typeof createConsignmentSchema> & {
  number: string;
  status: ConsignmentStatus;
};

/** Its documents that stand. */
const documentsOf = ({ tradeDocuments }: CompanyRecords, { id }: Stored<Consignment>) =>
  tradeDocuments.with('consignmentId', id).filter(({ status }) => status !== 'CANCELLED');

/** Each line that was sent, the oldest first, with what became of it. */
function sentLines(records: CompanyRecords, consignment: Stored<Consignment>) {
  // Everything but cancelled documents counts here, drafts included. A settlement that is still a
  // draft therefore already lowers what remains, and cancelling it gives the quantity back.
  const documents = documentsOf(records, consignment);
  const kinds = CONSIGNMENT_KINDS[consignment.direction];
  // Each line keeps the rate of its document, because the lines are valued one by one later. A
  // document without a rate counts as '1'.
  const linesIn = (step: keyof typeof kinds) =>
    documents.flatMap(({ kind, exchangeRate = '1', lines }) =>
      kind === kinds[step] ? lines.map((line) => ({ line, exchangeRate })) : [],
    );
  const [invoices, returns] = [linesIn('invoice'), linesIn('return')];
  // One shipment line may be taken in several parts by several documents, so all lines that name
  // it as their source are added up.
  const takenOf = (taken: typeof invoices, { id }: TradeLine) =>
    sum(taken.map(({ line }) => (line.sourceLineId === id ? Number(line.quantity) : 0)));
  return linesIn('shipment').map(({ line, exchangeRate }) => {
    const invoiced = takenOf(invoices, line);
    const returned = takenOf(returns, line);
    // Rounding removes the residue of floating-point subtraction: 0.3 - 0.1 - 0.2 gives about
    // -0.00000000000000003, not 0.
    const remaining = roundHalfUp(Number(line.quantity) - invoiced - returned, 6);
    // The rate is that of the shipment, not of today. With 4 left at a unit price of 25 and a rate
    // of 30 the value is 3000.
    const value = remaining * Number(line.unitPrice) * Number(exchangeRate);
    return { line, sent: Number(line.quantity), invoiced, returned, remaining, value };
  });
}

type SentLine = ReturnType<typeof sentLines>[number];
type Place = { productId?: string; productVariantId?: string | null; unitId?: string | null };

/**
 * A missing variant or unit and a null one give the same key, so a request that leaves the field
 * out still matches a line that stores null.
 */
const keyOf = ({ productId, productVariantId, unitId }: Place) =>
  [productId, productVariantId ?? '', unitId ?? ''].join();

function figuresOf(lines: readonly SentLine[]) {
  // Sums lines that may have different units, so the totals of a whole consignment are plain
  // counts; `consignmentCard` calls this per product, variant and unit.
  const total = (name: 'sent' | 'invoiced' | 'returned' | 'remaining') =>
    String(roundHalfUp(sum(lines.map((line) => line[name])), 6));
  return {
    sent: total('sent'),
    invoiced: total('invoiced'),
    returned: total('returned'),
    remaining: total('remaining'),
  };
}

function consignmentRow(records: CompanyRecords, consignment: Stored<Consignment>) {
  const lines = sentLines(records, consignment);
  const { sent, invoiced, returned, remaining } = figuresOf(lines);
  const { name: currentAccountName, currency } = records.currentAccounts.get(consignment.currentAccountId);
  return {
    ...consignment,
    currentAccountName,
    currency,
    sentQty: sent,
    invoicedQty: invoiced,
    returnedQty: returned,
    remainingQty: remaining,
    remainingValue: sum(lines.map(({ value }) => value)).toFixed(2),
  };
}

function consignmentCard(records: CompanyRecords, consignment: Stored<Consignment>) {
  const lines = sentLines(records, consignment);
  // Several shipments of the same goods collapse into one position. The map keeps the last line
  // for a key, which does no harm because only the fields that form the key are read from it.
  const positions = new Map(lines.map(({ line }) => [keyOf(line), line]));
  return {
    ...consignmentRow(records, consignment),
    warehouseName: records.warehouses.get(consignment.warehouseId).name,
    positions: [...positions].map(([key, { productId = '', productVariantId, unitId }]) => {
      const product = records.products.get(productId ?? '');
      return {
        productId,
        productVariantId: productVariantId ?? null,
        unitId: unitId ?? null,
        productCode: product.code,
        productName: goodsName(product, productVariantId),
        unitCode: records.units.find(unitId ?? '')?.code ?? null,
        ...figuresOf(lines.filter(({ line }) => keyOf(line) === key)),
      };
    }),
    documents: documentsOf(records, consignment).map((document) => documentRow(records, document)),
  };
}

type NewLine = Omit<z.input<typeof createTradeDocumentRequestSchema>['lines'][number], 'id'>;

/**
 * Creates the document for a step without posting it. `CONSIGNMENT_KINDS` turns direction and step
 * into the document kind, while account and warehouse come from the consignment, so callers cannot
 * choose others.
 */
function draftOf(
  records: CompanyRecords,
  consignment: Stored<Consignment>,
  step: keyof (typeof CONSIGNMENT_KINDS)['OUT'],
  documentDate: string,
  lines: readonly NewLine[],
) {
  const { id, direction, currentAccountId, warehouseId, status } = consignment;
  // `settle` and `takeBack` evaluate `takeFrom` before this runs, so on a closed consignment a
  // quantity that is too large is reported first.
  if (status !== 'OPEN') throw conflict('Kapalı konsinye dosyasında işlem yapılamaz.');
  const request = createTradeDocumentRequestSchema.parse({
    kind: CONSIGNMENT_KINDS[direction][step],
    currentAccountId,
    warehouseId,
    documentDate,
    lines,
  });
  // Without this id `documentsOf` would not find the document and its quantities would count
  // nowhere.
  return records.tradeDocuments.update(createDocument(records, request).id, { consignmentId: id });
}

/**
 * A shipment is posted at once. Its lines were already parsed by one schema and go through another
 * in `draftOf`, hence the null variant turned into undefined and the tax rate turned back into a
 * string.
 */
export const ship = (
  records: CompanyRecords,
  consignment: Stored<Consignment>,
  { documentDate, lines }: z.output<typeof consignmentShipmentSchema>,
) =>
  postDocument(
    records,
    draftOf(
      records,
      consignment,
      'shipment',
      documentDate,
      lines.map(({ productVariantId, taxRate, ...line }) => ({
        ...line,
        productVariantId: productVariantId ?? undefined,
        taxRate: String(taxRate),
      })),
    ),
  );

/** The lines of an invoice or a return: what it takes of the goods sent, the oldest first, at their prices. */
function takeFrom(
  records: CompanyRecords,
  consignment: Stored<Consignment>,
  asked: readonly (Place & { quantity: DecimalString })[],
): NewLine[] {
  const sent = sentLines(records, consignment);
  return asked.flatMap(({ quantity, ...place }) => {
    const lines = sent.filter(({ line }) => keyOf(line) === keyOf(place));
    // Works on `remaining`, not on what was sent. With 3 left on the older line and 4 on the
    // newer, asking for 5 gives parts of 3 and 2, which become two document lines.
    const parts = allocateFifo(lines, Number(quantity));
    if (!parts) {
      const { name } = records.products.get(place.productId ?? '');
      // The message names the remainder of these goods over all their shipment lines, so the user
      // sees the most that can be entered.
      throw invalid(`${name}: kalan ${figuresOf(lines).remaining}, ${Number(quantity)} girilemez.`);
    }
    return parts.map(({ row: { line }, quantity: part }) => {
      // The shipment line's id becomes the source reference, and its price and other fields are
      // carried over. Keeping `id` would give the new line the identity of the old one.
      const { id: sourceLineId, ...kept } = line;
      return { ...kept, sourceLineId, quantity: String(part) };
    });
  });
}

/**
 * Stops at the draft, unlike `ship` and `takeBack`, so that the caller can decide whether and how
 * to post it.
 */
export function settle(
  records: CompanyRecords,
  consignment: Stored<Consignment>,
  { documentDate, lines }: Pick<z.output<typeof consignmentSettleSchema>, 'documentDate' | 'lines'>,
) {
  return draftOf(records, consignment, 'invoice', documentDate, takeFrom(records, consignment, lines));
}

export const takeBack = (
  records: CompanyRecords,
  consignment: Stored<Consignment>,
  { documentDate, lines }: z.output<typeof consignmentReturnSchema>,
) =>
  postDocument(
    records,
    draftOf(records, consignment, 'return', documentDate, takeFrom(records, consignment, lines)),
  );

export const openConsignment = (
  { consignments }: CompanyRecords,
  request: z.output<typeof createConsignmentSchema>,
) => consignments.create({ ...request, number: nextInTurn(consignments, 'KNS'), status: 'OPEN' });

type Action = Parameters<typeof permissionTo>[0];

/**
 * The shipment kind stands for the whole direction: whoever may post its shipments may also post
 * its invoices and returns.
 */
const permissionOn = (action: Action, { direction }: Pick<Consignment, 'direction'>) =>
  permissionTo(action, CONSIGNMENT_KINDS[direction].shipment);

/** The file that the path names, for a caller who has the permission on its side. */
function consignmentFor({ records, param, can }: MemberContext, action: Action) {
  const consignment = records.consignments.get(param('id'));
  if (!can(permissionOn(action, consignment))) throw forbidden();
  return consignment;
}

/** Posts the invoice; when that fails it stays a draft, and the answer says why. */
function settleAndPost(context: MemberContext) {
  const { records, service, body } = context;
  const request = body(consignmentSettleSchema);
  // The draft is made before the atomic part below, so a posting that fails does not take it
  // along.
  const invoice = settle(records, consignmentFor(context, 'post'), request);
  const answer = { documentId: invoice.id, documentNumber: invoice.documentNumber, posted: false };
  if (!request.post) return answer;
  try {
    service.atomically(() => postDocument(records, invoice));
    return { ...answer, posted: true };
  } catch (error) {
    // Only errors meant for the user become part of the answer; anything else is passed on.
    if (!(error instanceof AppError)) throw error;
    return { ...answer, error: error.message };
  }
}

/**
 * Changes the status alone, whatever quantity remains. Reopening makes `draftOf` accept new
 * documents again.
 */
const setStatus = (status: ConsignmentStatus) => (context: MemberContext) => {
  const { id } = consignmentFor(context, 'manage');
  context.records.consignments.update(id, { status });
};

export const consignmentRoutes = [
  get('consignments', trader('view'), ({ records, query, can }) =>
    matching(
      records.consignments
        .all()
        .filter((consignment) => can(permissionOn('view', consignment)))
        .map((consignment) => consignmentRow(records, consignment)),
      query(consignmentListQuerySchema),
      {},
    ),
  ),
  get('consignments/:id', trader('view'), (context) =>
    consignmentCard(context.records, consignmentFor(context, 'view')),
  ),
  post('consignments', trader('manage'), ({ records, body, can }) => {
    // There is no stored consignment yet, so the direction to check is taken from the request.
    const request = body(createConsignmentSchema);
    if (!can(permissionOn('manage', request))) throw forbidden();
    return openConsignment(records, request);
  }),
  post('consignments/:id/shipments', trader('post'), (context) => {
    ship(context.records, consignmentFor(context, 'post'), context.body(consignmentShipmentSchema));
  }),
  post('consignments/:id/settlements', trader('post'), settleAndPost),
  post('consignments/:id/returns', trader('post'), (context) => {
    takeBack(context.records, consignmentFor(context, 'post'), context.body(consignmentReturnSchema));
  }),
  post('consignments/:id/close', trader('manage'), setStatus('CLOSED')),
  post('consignments/:id/reopen', trader('manage'), setStatus('OPEN')),
];
