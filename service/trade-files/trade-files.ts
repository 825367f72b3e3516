/*
 * Ties the invoices of an import or export to its extra costs, and can spread those costs over the
 * stocked goods. The routes let a file take invoices and costs while it is OPEN; applyCosts then
 * writes stock movements under the file's id and marks it costed. The same movements are read back
 * to tell which share of the costs sits in the stock and which is an expense. releaseCosts
 * reverses them, on request or when releaseImport drops a cancelled invoice. Permissions are
 * checked in the routes, not in the exported functions.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import {
  allocateCosts,
  type TradeFileStatus,
  type TradeFileType,
  tradeFileCostSchema,
  tradeFileDocumentLinkSchema,
  tradeFileUpsertSchema,
} from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { conflict, forbidden, invalid } from '../http';
import { moveStock, reverseMovementsOf } from '../inventory/stock';
import { stockBalances } from '../inventory/stock-balances';
import { COST_DIGITS, total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, remove, requireMember } from '../route';
import { matching, now, type Stored } from '../store';
import { netOf, type TradeDocument } from '../trade/documents';
import { permissionTo, trader } from '../trade/permissions';

type CostRequest = z.output<typeof tradeFileCostSchema>;
/**
 * Amount and date are optional in a request but fixed here by addCost. The totals use this stored
 * amount and don't go back to the invoice.
 */
type Cost = CostRequest & { id: string; amount: string; costDate: string };

export type TradeFile = z.output<typeof tradeFileUpsertSchema> & {
  number: string;
  status: TradeFileStatus;
  /** Whether the costs have gone into the stock, also once the file is closed. */
  isCosted: boolean;
  /** The day on which they last have. */
  costedOn?: string;
  /** The invoices of its goods. */
  documentIds: readonly string[];
  costs: readonly Cost[];
};

/**
 * Decides two things at once: which invoices linkDocument accepts, and which permission maySee
 * asks for.
 */
const invoiceKinds = { IMPORT: 'PURCHASE_INVOICE', EXPORT: 'SALES_INVOICE' } as const;

const netTotalOf = (document: TradeDocument) => total(document.lines.map((line) => netOf(document, line)));

/**
 * Ids without a document and cancelled invoices drop out, so they neither count in the goods total
 * nor take a share of the costs.
 */
const documentsOf = ({ tradeDocuments }: CompanyRecords, { documentIds }: TradeFile) =>
  documentIds.flatMap((id) => tradeDocuments.find(id) ?? []).filter(({ status }) => status !== 'CANCELLED');

const costTotalOf = ({ costs }: Pick<TradeFile, 'costs'>) => total(costs.map(({ amount }) => Number(amount)));

/** The share of its costs that an import has added to what its goods are worth; the rest is an expense. */
function stockShareOf({ stockMovements }: CompanyRecords, file: Stored<TradeFile>): number {
  // applyCosts takes goods out at their old cost and puts the same quantity back at a higher one,
  // so the difference is what was added. If 4 units leave at 100 and return at 164, that is 656 -
  // 400 = 256; of costs of 640, the share is 0.4.
  const added = stockMovements
    .with('referenceId', file.id)
    .flatMap(({ lines }) => lines)
    .map(
      ({ direction, quantity, unitCost }) =>
        (direction === 'IN' ? 1 : -1) * Number(quantity) * Number(unitCost),
    );
  return sum(added) / costTotalOf(file);
}

const costedFiles = ({ tradeFiles }: CompanyRecords) => tradeFiles.all().filter(({ isCosted }) => isCosted);

/** The share of an invoice over such costs. */
export function shareInStock(records: CompanyRecords, invoiceId: string): number {
  // An invoice that is no cost of a costed file gives 0: nothing of it is in the stock.
  const file = costedFiles(records).find(({ costs }) =>
    costs.some(({ documentId }) => documentId === invoiceId),
  );
  return file ? stockShareOf(records, file) : 0;
}

/** The expense that is left of costs without an invoice, as for goods that had been sold by then. */
export const uninvoicedExpenses = (records: CompanyRecords) =>
  costedFiles(records).flatMap((file) => {
    // Costs with an invoice are left to shareInStock. With a stock share of 0.4, costs of 200
    // without an invoice leave an expense of 120.
    const costs = file.costs.filter(({ documentId }) => !documentId);
    if (costs.length === 0) return [];
    return { day: file.costedOn ?? '', amount: costTotalOf({ costs }) * (1 - stockShareOf(records, file)) };
  });

function fileRow(records: CompanyRecords, file: Stored<TradeFile>) {
  const { type, currentAccountId } = file;
  const goods = total(documentsOf(records, file).map(netTotalOf));
  const costs = costTotalOf(file);
  const isImport = type === 'IMPORT';
  // Goods of 8000 and costs of 640 give an import a ratio of 8.00 and an export a profit of
  // 7360.00. The ratio is null for goods worth nothing, which avoids dividing by zero.
  return {
    ...file,
    currentAccountName: records.currentAccounts.find(currentAccountId ?? '')?.name,
    goodsTotal: goods.toFixed(2),
    costTotal: costs.toFixed(2),
    costRatio: isImport && goods > 0 ? roundHalfUp((100 * costs) / goods).toFixed(2) : null,
    exportProfit: isImport ? null : total([goods, -costs]).toFixed(2),
  };
}

/**
 * The later costs key replaces the one from fileRow, adding the invoice number to each cost.
 */
const fileCard = (records: CompanyRecords, file: Stored<TradeFile>) => ({
  ...fileRow(records, file),
  documents: documentsOf(records, file).map((document) => ({
    id: document.id,
    documentNumber: document.documentNumber,
    currentAccountName: records.currentAccounts.get(document.currentAccountId).name,
    netTotal: netTotalOf(document).toFixed(2),
  })),
  costs: file.costs.map((cost) => ({
    ...cost,
    documentNumber: records.tradeDocuments.find(cost.documentId ?? '')?.documentNumber,
  })),
});

/** The goods of the file, each with its share of the costs. */
function allocationOf(records: CompanyRecords, file: Stored<TradeFile>) {
  const goods = documentsOf(records, file).flatMap((document) =>
    document.lines.flatMap((line) => {
      // Lines without a stocked product are dropped before the sharing, so the whole cost total is
      // handed to the goods that can carry it.
      const product = records.products.find(line.productId ?? '');
      if (product?.type !== 'STOCKED') return [];
      const { warehouseId } = document;
      return [{ line, product, warehouseId, value: netOf(document, line), quantity: Number(line.quantity) }];
    }),
  );
  // Shares come back by position, so the goods must keep their order until they are joined below.
  // A product without a weight goes in as 0.
  const shares = allocateCosts(
    goods.map(({ value, quantity, product: { weightKg } }) => ({
      value,
      quantity,
      weight: Number(weightKg ?? 0),
    })),
    costTotalOf(file),
    file.allocationMethod,
  );
  return goods.map((entry, index) => ({ ...entry, addedCost: shares[index] ?? 0 }));
}

/**
 * Works from the invoice price, not the warehouse average: 10 units worth 1000 with 64 of costs go
 * from 100.0000 to 106.4000 each.
 */
const allocationRow = (
  { units }: CompanyRecords,
  { line, product, value, quantity, addedCost }: ReturnType<typeof allocationOf>[number],
) => ({
  documentLineId: line.id,
  productCode: product.code,
  description: line.description,
  quantity: line.quantity,
  unitCode: units.find(line.unitId ?? '')?.code ?? '',
  addedCost: addedCost.toFixed(2),
  baseUnitCost: (value / quantity).toFixed(4),
  landedUnitCost: ((value + addedCost) / quantity).toFixed(4),
});

/** Adds the costs to what the goods that are still there have cost on average. */
export function applyCosts(records: CompanyRecords, file: Stored<TradeFile>) {
  for (const { line, product, warehouseId, quantity, addedCost } of allocationOf(records, file)) {
    const { productVariantId } = line;
    // The balance is read anew for each line, since the movement for an earlier line may have
    // changed the average of the same product.
    const [balance] = warehouseId
      ? stockBalances(records, product.id, { productVariantId, warehouseId })
      : [];
    // With no warehouse or nothing left there, this line's share goes into no stock, and
    // stockShareOf then counts it as an expense.
    if (!balance || balance.onHand <= 0) continue;
    // If the file brought 10 units with 640 of costs and 25 are on hand, 10 are revalued by 64
    // each; revaluing all 25 would add 1600. With 4 on hand, only 256 goes in.
    const { onHand, averageCost, ...place } = balance;
    // No more than the file has brought: the costs stay whole when other goods are taken back.
    const goods = { ...place, quantity: String(Math.min(quantity, onHand)) };
    // The incoming line names the outgoing one in madeOf, so the id has to be known before the
    // movement is made. Both lines carry the same quantity, which leaves the stock count as it
    // was.
    const id = randomUUID();
    moveStock(records, {
      type: 'MANUAL_IN',
      documentDate: turkishDay(now()),
      description: `${file.number} masrafları`,
      referenceType: 'TRADE_FILE',
      referenceId: file.id,
      lines: [
        { ...goods, id, direction: 'OUT' },
        {
          ...goods,
          direction: 'IN',
          unitCost: (averageCost + addedCost / quantity).toFixed(COST_DIGITS),
          madeOf: { lineIds: [id], share: 1 },
        },
      ],
    });
  }
  // Holds even when no goods were left to revalue; the costs are then an expense in full.
  return records.tradeFiles.update(file.id, {
    status: 'COSTED',
    isCosted: true,
    costedOn: turkishDay(now()),
  });
}

/** Takes the costs out of the stock again, so that they can be changed and spread anew. */
function releaseCosts(records: CompanyRecords, { id }: Stored<TradeFile>, reason?: string) {
  // The movements are found by the file's id, which applyCosts sets as their referenceId. The old
  // costedOn stays, but uninvoicedExpenses skips files that aren't costed.
  reverseMovementsOf(records, id, reason);
  records.tradeFiles.update(id, { isCosted: false, status: 'OPEN' });
}

/** The files that name an invoice, for its goods or for a cost. */
export const filesOf = ({ tradeFiles }: CompanyRecords, invoiceId: string) =>
  tradeFiles
    .all()
    .filter(
      ({ documentIds, costs }) =>
        documentIds.includes(invoiceId) || costs.some(({ documentId }) => documentId === invoiceId),
    );

/** Takes an invoice out of its import once it is cancelled, and the costs out of the stock. */
export function releaseImport(records: CompanyRecords, invoiceId: string, reason: string) {
  for (const file of filesOf(records, invoiceId)) {
    // The costs were shared out over goods that included this invoice or its amount, so the whole
    // spread is reversed. The file is then OPEN, and the remaining costs wait to be applied again.
    if (file.isCosted) releaseCosts(records, file, reason);
    records.tradeFiles.update(file.id, {
      documentIds: file.documentIds.filter((id) => id !== invoiceId),
      costs: file.costs.filter(({ documentId }) => documentId !== invoiceId),
    });
  }
}

export const openFile = ({ tradeFiles }: CompanyRecords, request: z.output<typeof tradeFileUpsertSchema>) =>
  tradeFiles.create({
    ...request,
    number: nextInTurn(tradeFiles, request.type === 'IMPORT' ? 'ITH' : 'IHR'),
    status: 'OPEN',
    isCosted: false,
    documentIds: [],
    costs: [],
  });

export function linkDocument(records: CompanyRecords, file: Stored<TradeFile>, documentId: string) {
  const { kind, status } = records.tradeDocuments.get(documentId);
  // Looks through all files, this one included, so an invoice brings its goods into one file at
  // most and can't be linked twice.
  const isLinked = records.tradeFiles.all().some(({ documentIds }) => documentIds.includes(documentId));
  if (isLinked || status === 'CANCELLED' || kind !== invoiceKinds[file.type]) {
    throw conflict('Bu fatura dosyaya bağlanamaz.');
  }
  return records.tradeFiles.update(file.id, { documentIds: [...file.documentIds, documentId] });
}

export function addCost(records: CompanyRecords, file: Stored<TradeFile>, request: CostRequest) {
  const invoice = records.tradeDocuments.find(request.documentId ?? '');
  // The invoice wins over a typed amount: 500 entered beside an invoice of 640 net is stored as
  // 640.00. Without an invoice the amount is required.
  const amount = invoice ? netTotalOf(invoice).toFixed(2) : request.amount;
  if (!amount) throw invalid('Tutar girin ya da masraf faturası seçin.');
  const costDate = invoice?.documentDate ?? request.costDate ?? turkishDay(now());
  return records.tradeFiles.update(file.id, {
    costs: [...file.costs, { ...request, id: randomUUID(), amount, costDate }],
  });
}

type Action = 'view' | 'manage';

const maySee = ({ can }: MemberContext, action: Action, type: TradeFileType) =>
  can(permissionTo(action, invoiceKinds[type]));

/** The file that the path names, for a caller who has the permission on its side. */
function fileFor(context: MemberContext, action: Action) {
  // The permission depends on the file's type, so the file has to be loaded before it can be
  // checked.
  const file = context.records.tradeFiles.get(context.param('id'));
  if (!maySee(context, action, file.type)) throw forbidden();
  return file;
}

function openFileFor(context: MemberContext) {
  const file = fileFor(context, 'manage');
  // Refuses costed and closed files alike. Changing costs that are in the stock would leave the
  // movements out of step with them, so they have to be released first. linkDocument and addCost
  // don't check the status themselves.
  if (file.status !== 'OPEN') throw conflict('Yalnızca açık dosyalar değiştirilebilir.');
  return file;
}

const path = 'trade-files';

export const tradeFileRoutes = [
  get(path, trader('view'), (context) =>
    matching(
      context.records.tradeFiles
        .all()
        .filter(({ type }) => maySee(context, 'view', type))
        .map((file) => fileRow(context.records, file)),
      context.query(tradeFileUpsertSchema.pick({ type: true }).partial()),
      {},
    ),
  ),
  get(`${path}/:id`, trader('view'), (context) => fileCard(context.records, fileFor(context, 'view'))),
  get(`${path}/:id/allocation`, requireMember('stock.viewCost'), (context) =>
    allocationOf(context.records, fileFor(context, 'view')).map((entry) =>
      allocationRow(context.records, entry),
    ),
  ),
  post(path, trader('manage'), (context) => {
    const request = context.body(tradeFileUpsertSchema);
    // No file exists yet, so the type to check comes from the request.
    if (!maySee(context, 'manage', request.type)) throw forbidden();
    return openFile(context.records, request);
  }),
  post(`${path}/:id/documents`, trader('manage'), (context) => {
    linkDocument(context.records, openFileFor(context), context.body(tradeFileDocumentLinkSchema).documentId);
  }),
  remove(`${path}/:id/documents/:documentId`, trader('manage'), (context) => {
    const { id, documentIds } = openFileFor(context);
    const removed = context.param('documentId');
    context.records.tradeFiles.update(id, { documentIds: documentIds.filter((other) => other !== removed) });
  }),
  post(`${path}/:id/costs`, trader('manage'), (context) => {
    addCost(context.records, openFileFor(context), context.body(tradeFileCostSchema));
  }),
  remove(`${path}/:id/costs/:costId`, trader('manage'), (context) => {
    const { id, costs } = openFileFor(context);
    const removed = context.param('costId');
    context.records.tradeFiles.update(id, { costs: costs.filter((cost) => cost.id !== removed) });
  }),
  post(`${path}/:id/apply`, trader('manage'), (context) => {
    applyCosts(context.records, openFileFor(context));
  }),
  remove(`${path}/:id/apply`, trader('manage'), (context) => {
    // Uses fileFor, as a costed file is not OPEN. A closed file that is costed can be released
    // too, and becomes OPEN by it.
    const file = fileFor(context, 'manage');
    if (!file.isCosted) throw conflict('Bu dosyanın masrafları stoğa yansıtılmamış.');
    releaseCosts(context.records, file);
  }),
  post(`${path}/:id/status`, trader('manage'), (context) => {
    // Reopening a costed file leads to COSTED, so openFileFor goes on refusing changes and a
    // second apply. Closing leaves isCosted alone, and the costs still count in the reports.
    const { id, isCosted } = fileFor(context, 'manage');
    const { status } = context.body(z.object({ status: z.enum(['OPEN', 'CLOSED']) }));
    // Costs that were applied never count twice.
    context.records.tradeFiles.update(id, { status: status === 'OPEN' && isCosted ? 'COSTED' : status });
  }),
];
