/*
 * Serves stock counts: listing, reading and opening them go through the shared resource routes,
 * and three posts submit lines, add an extra line or approve. Each of these posts fetches its
 * count through the same draft check, so a completed count can't change. A line keeps a copy of
 * the books beside the counted quantity; approval later books the difference between the two, so
 * both have to be taken at the same moment.
 */
import { randomUUID } from 'node:crypto';
import type { StockCount as CountView } from '@/data/api/inventory/stock';
import {
  addStockCountExtraLineRequestSchema,
  createStockCountRequestSchema,
  paginationQuerySchema,
  submitStockCountLinesRequestSchema,
} from '@/domain';
import { takeNumber } from '../company/numbering';
import type { Sent } from '../http';
import { conflict, invalid } from '../http';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { approveCount, type StockCount, upToDate } from './counts';
import { booksOf, stockBalances } from './stock-balances';

/**
 * Leaves productId, corrected and the count's notes out of the answer. A line that was never given
 * a note gets null.
 */
const view = ({
  id,
  countNumber,
  status,
  startedAt,
  warehouseId,
  lines,
}: Stored<StockCount>): Sent<CountView> => ({
  id,
  countNumber,
  status,
  startedAt,
  warehouseId,
  lines: lines.map(({ productId: _, corrected: __, note = null, ...line }) => ({ ...line, note })),
});

/** A draft with a line for all that the warehouse has ever held, or for the variants asked for. */
function openCount({ records, body }: MemberContext): StockCount {
  const { warehouseId, notes, productVariantIds } = body(createStockCountRequestSchema);
  // The record itself isn't used; the lookup runs before a count number is taken.
  records.warehouses.get(warehouseId);
  // Without a list every variant passes, whereas an empty list would match none.
  const isAsked = (id: string) => !productVariantIds || productVariantIds.includes(id);
  // A null countedQuantity means not counted yet, while zero would mean that none was found.
  return {
    countNumber: takeNumber(records, 'STOCK_COUNT'),
    status: 'DRAFT',
    startedAt: now().toISOString(),
    warehouseId,
    notes,
    lines: records.products
      .with('type', 'STOCKED')
      .flatMap(({ id }) => stockBalances(records, id, { warehouseId }))
      .filter(({ productVariantId }) => isAsked(productVariantId))
      .map(({ productId, productVariantId }) => ({
        id: randomUUID(),
        productId,
        productVariantId,
        ...booksOf(records, { productId, productVariantId, warehouseId }),
        countedQuantity: null,
      })),
  };
}

/** The count that a request changes. */
function openDraft({ records, param }: MemberContext) {
  const count = records.stockCounts.get(param('id'));
  if (count.status !== 'DRAFT') throw conflict('Bu sayım onaylanmış; artık değiştirilemez.');
  return count;
}

/** Takes each line whole: one without a quantity isn't counted any more. */
function submitLines(context: MemberContext) {
  const { lines } = context.body(submitStockCountLinesRequestSchema);
  const count = openDraft(context);
  // If a request names a line twice, its last entry wins.
  const changes = new Map(lines.map(({ lineId, ...line }) => [lineId, line]));
  const changed = count.lines.map((line) => {
    const change = changes.get(line.id);
    // Lines that the request doesn't name keep their quantity and their books.
    if (!change) return line;
    const { countedQuantity = null, note = null } = change;
    // Saving only a note keeps the old books, so the moment of counting doesn't move.
    if (countedQuantity === line.countedQuantity) return { ...line, note };
    const books = booksOf(context.records, { ...line, warehouseId: count.warehouseId });
    // Whoever counts a line for the first time beside an older stock has to look again.
    if (line.countedQuantity === null && books.systemQuantity !== line.systemQuantity) {
      // If a line showed 10 and the books now say 8, a first count is refused. Reading the count
      // again stores the present books on uncounted lines, after which the request passes.
      throw conflict('Sayım açıkken stok değişti. Sayımı yenileyip miktarları kontrol edin.');
    }
    // The fresh books come last so that they replace the line's older ones.
    return { ...line, countedQuantity, note, ...books };
  });
  // Stored once, after every line has passed, so a conflict leaves the whole count as it was.
  context.records.stockCounts.update(count.id, { lines: changed });
}

function addExtraLine(context: MemberContext) {
  const { records, body } = context;
  const { productVariantId, countedQuantity = null, note } = body(addStockCountExtraLineRequestSchema);
  const { id, warehouseId, lines } = openDraft(context);
  const product = records.products
    .all()
    .find(({ variants }) => variants.some((variant) => variant.id === productVariantId));
  // Covers both a variant that no product has and a product that isn't stocked.
  if (product?.type !== 'STOCKED') throw invalid('Sayıma eklenecek stoklu ürün bulunamadı.');
  // A second line for the same variant would have its difference booked again on approval.
  if (lines.some((line) => line.productVariantId === productVariantId)) {
    throw conflict(`${product.name} sayımda zaten var.`);
  }
  const goods = { productId: product.id, productVariantId };
  const line = { ...goods, ...booksOf(records, { ...goods, warehouseId }), countedQuantity, note };
  records.stockCounts.update(id, { lines: [...lines, { ...line, id: randomUUID() }] });
}

const mayCount = requireMember('stock.count');

export const countRoutes = [
  ...resource('stock-counts', {
    collection: ({ stockCounts }) => stockCounts,
    view,
    // Reading a draft this way also writes to it, since upToDate stores the refreshed lines.
    card: (count, { records }) => view(upToDate(records, count)),
    can: { read: 'stock.count', create: 'stock.count' },
    query: paginationQuerySchema,
    create: openCount,
  }),
  post('stock-counts/:id/lines', mayCount, submitLines),
  post('stock-counts/:id/extra-lines', mayCount, addExtraLine),
  post('stock-counts/:id/approve', mayCount, (context) => {
    approveCount(context.records, openDraft(context));
  }),
];
