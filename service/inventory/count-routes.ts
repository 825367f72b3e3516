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
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { approveCount, type StockCount } from './counts';
import { stockBalances, stockOf } from './stock-balances';

type Line = StockCount['lines'][number];

const stockOfLine = (records: CompanyRecords, warehouseId: string, line: Omit<Line, 'id'>) =>
  String(stockOf(records, line.productId, { productVariantId: line.productVariantId, warehouseId }).onHand);

/** Whoever reads an open count sees the stock as it is by now; beside what was counted, as it was then. */
function upToDate(records: CompanyRecords, count: Stored<StockCount>): Stored<StockCount> {
  if (count.status !== 'DRAFT') return count;
  const { id, warehouseId, lines } = count;
  const current = lines.map((line) =>
    line.countedQuantity === null
      ? { ...line, systemQuantity: stockOfLine(records, warehouseId, line) }
      : line,
  );
  return records.stockCounts.update(id, { lines: current });
}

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
  lines: lines.map(({ productId: _, note = null, ...line }) => ({ ...line, note })),
});

/** A draft with a line for all that the warehouse has ever held, or for the variants asked for. */
function openCount({ records, body }: MemberContext): StockCount {
  const { warehouseId, notes, productVariantIds } = body(createStockCountRequestSchema);
  records.warehouses.get(warehouseId);
  const isAsked = (id: string) => !productVariantIds || productVariantIds.includes(id);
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
      .map(({ productId, productVariantId, onHand }) => ({
        id: randomUUID(),
        productId,
        productVariantId,
        systemQuantity: String(onHand),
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

function submitLines(context: MemberContext) {
  const { lines } = context.body(submitStockCountLinesRequestSchema);
  const count = openDraft(context);
  const changes = new Map(lines.map(({ lineId, ...line }) => [lineId, line]));
  const changed = count.lines.map((line) => {
    const change = changes.get(line.id);
    const { countedQuantity } = change ?? {};
    if (countedQuantity === undefined || countedQuantity === line.countedQuantity) {
      return { ...line, ...change };
    }
    const systemQuantity = stockOfLine(context.records, count.warehouseId, line);
    // Whoever counts a line for the first time beside an older stock has to look again.
    if (line.countedQuantity === null && systemQuantity !== line.systemQuantity) {
      throw conflict('Sayım açıkken stok değişti. Sayımı yenileyip miktarları kontrol edin.');
    }
    return { ...line, ...change, systemQuantity };
  });
  context.records.stockCounts.update(count.id, { lines: changed });
}

function addExtraLine(context: MemberContext) {
  const { records, body } = context;
  const { productVariantId, countedQuantity = null, note } = body(addStockCountExtraLineRequestSchema);
  const { id, warehouseId, lines } = openDraft(context);
  const product = records.products
    .all()
    .find(({ variants }) => variants.some((variant) => variant.id === productVariantId));
  if (product?.type !== 'STOCKED') throw invalid('Sayıma eklenecek stoklu ürün bulunamadı.');
  if (lines.some((line) => line.productVariantId === productVariantId)) {
    throw conflict(`${product.name} sayımda zaten var.`);
  }
  const line = { productId: product.id, productVariantId, countedQuantity, note, systemQuantity: '0' };
  const systemQuantity = stockOfLine(records, warehouseId, line);
  records.stockCounts.update(id, { lines: [...lines, { ...line, systemQuantity, id: randomUUID() }] });
}

const mayCount = requireMember('stock.count');

export const countRoutes = [
  ...resource('stock-counts', {
    collection: ({ stockCounts }) => stockCounts,
    view,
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
