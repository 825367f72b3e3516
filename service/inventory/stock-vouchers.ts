/*
 * Books stock vouchers and lists them again. A voucher has no record of its own: `bookVoucher`
 * writes a stock movement that carries the voucher's kind, and `voucherRow` reads the voucher back
 * from it. The list and the summary both go through `vouchers`, so they filter the same rows in
 * the same way.
 */
import type { z } from 'zod';
import {
  createStockVoucherRequestSchema,
  STOCK_VOUCHER_KIND_META,
  STOCK_VOUCHER_KINDS,
  stockVoucherKindOf,
  stockVoucherListQuerySchema,
} from '@/domain';
import type { StockVoucher } from '@/features/inventory/stock/stock-api';
import { sum } from '@/lib';
import type { Sent } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, Page, type Stored } from '../store';
import { moveStock } from './stock';
import { isStanding, type StockMovement } from './stock-balances';
import { enteredLine } from './stock-entries';

/**
 * The request after parsing, with whatever defaults and conversions the schema applies.
 */
type Request = z.output<typeof createStockVoucherRequestSchema>;

/** Books goods that came or went without an invoice. */
export function bookVoucher(records: CompanyRecords, { kind, warehouseId, lines, ...voucher }: Request) {
  // The kind alone decides the movement type and the direction, so the lines of a voucher can't go
  // both ways.
  const { movementType, direction } = STOCK_VOUCHER_KIND_META[kind];
  return moveStock(records, {
    ...voucher,
    type: movementType,
    voucherKind: kind,
    lines: lines.map((line) => {
      // Lines are booked in the product's base unit, which makes the factor in `enteredLine` 1, so
      // 3 stays 3.
      const { baseUnitId: unitId } = records.products.get(line.productId);
      return enteredLine(records, { ...line, unitId, warehouseId, direction });
    }),
  });
}

/**
 * The ids stand beside the names so that the warehouse filter can compare them.
 */
type Row = Sent<StockVoucher> & { warehouseIds: string[] };

/** The voucher that a movement was written as; none for what another record or a reversal has moved. */
function voucherRow({ records, can }: MemberContext, movement: Stored<StockMovement>): Row[] {
  const { id, documentNumber, documentDate, type, voucherKind, referenceType, lines } = movement;
  const kind = referenceType ? null : stockVoucherKindOf(type, voucherKind);
  // A reversal would otherwise appear as a second voucher. An empty list lets `flatMap` drop the
  // movement.
  if (!kind || movement.reversalOfId) return [];
  // Lines in warehouses A, A and B give A and B once each, in the order they first appear.
  const warehouseIds = [...new Set(lines.map(({ warehouseId }) => warehouseId))];
  // A line without a cost counts as 0. Otherwise 2 at 38 and 1 at 10 come to 86.
  const cost = sum(lines.map(({ quantity, unitCost }) => Number(quantity) * Number(unitCost ?? 0)));
  return [
    {
      id,
      documentNumber,
      documentDate,
      warehouseIds,
      warehouseNames: warehouseIds.map((warehouseId) => records.warehouses.get(warehouseId).name),
      description: movement.description ?? null,
      lineCount: lines.length,
      totalQuantity: String(sum(lines.map(({ quantity }) => Number(quantity)))),
      totalCost: can('stock.viewCost') ? cost.toFixed(2) : null,
      kind,
      direction: STOCK_VOUCHER_KIND_META[kind].direction,
      reversed: !isStanding(records, movement),
    },
  ];
}

function vouchers(context: MemberContext) {
  const query = context.query(stockVoucherListQuerySchema);
  // The rows are built before filtering because the kind and the warehouse ids are worked out
  // there and not stored in that form.
  const rows = context.records.stockMovements.all().flatMap((movement) => voucherRow(context, movement));
  // The newest come first unless the query wants it otherwise.
  const { sortBy: _, sortDir: __, ...filters } = query;
  const found = matching(rows, filters, {
    search: ({ documentNumber, description }) => [documentNumber, description],
    filters: {
      // A voucher matches if at least one of its lines is in the warehouse.
      warehouseId: ({ warehouseIds }, id) => warehouseIds.includes(id),
      dateFrom: ({ documentDate }, day) => documentDate >= day,
      dateTo: ({ documentDate }, day) => documentDate <= day,
    },
  });
  // The query goes back whole, with the sorting that was left out of the filters, because `Page`
  // needs it.
  return { query, found };
}

export const stockVoucherRoutes = [
  get('stock-vouchers', requireMember('stock.movementView'), (context) => {
    const { query, found } = vouchers(context);
    return new Page(found, query);
  }),
  get('stock-vouchers/summary', requireMember('stock.movementView'), (context) => {
    const { found } = vouchers(context);
    // Counts all that was found, not just one page. The order is that of `STOCK_VOUCHER_KINDS`,
    // and kinds without vouchers are dropped below.
    const counts = STOCK_VOUCHER_KINDS.map((kind) => ({
      kind,
      count: found.filter((voucher) => voucher.kind === kind).length,
    }));
    return { byKind: counts.filter(({ count }) => count > 0) };
  }),
  post('stock-vouchers', requireMember('stock.movementCreate'), ({ records, body }) =>
    bookVoucher(records, body(createStockVoucherRequestSchema)),
  ),
];
