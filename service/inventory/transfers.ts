/*
 * Moves goods between two warehouses of one company and serves those transfers over HTTP. The
 * transfer record is stored first, since both of its stock movements refer to its id. The outgoing
 * movement is then posted, the incoming one is built from the lines that it returned, and last the
 * transfer receives the ids of the two movements. The POST route and any other caller go through
 * the same function, which knows nothing of the idempotency key.
 */
import type { z } from 'zod';
import type { StockTransferRecord } from '@/data/api/inventory/stock';
import { createStockTransferRequestSchema, paginationQuerySchema } from '@/domain';
import { takeNumber } from '../company/numbering';
import type { Sent } from '../http';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { post, requireMember } from '../route';
import { undoingOf } from '../undoing';
import { moveStock } from './stock';
import { enteredLine } from './stock-entries';

export type StockTransfer = Omit<Sent<StockTransferRecord>, 'id' | 'undoing'>;

type Request = Omit<z.output<typeof createStockTransferRequestSchema>, 'idempotencyKey'>;

/** Takes goods out of one warehouse and into another, at what they have cost there. */
export function transferStock(records: CompanyRecords, { lines, ...transfer }: Request) {
  const { sourceWarehouseId, destinationWarehouseId, transferDate } = transfer;
  // Checked before a number is taken, so that a refused request uses none up.
  if (sourceWarehouseId === destinationWarehouseId) throw invalid('Kaynak ve hedef depo aynı olamaz.');
  const names = [sourceWarehouseId, destinationWarehouseId].map((id) => records.warehouses.get(id).name);
  const transferNumber = takeNumber(records, 'STOCK_TRANSFER');
  const { id } = records.stockTransfers.create({
    ...transfer,
    externalReference: transfer.externalReference ?? null,
    description: transfer.description ?? null,
    transferNumber,
    status: 'COMPLETED',
    sourceMovementId: null,
    destinationMovementId: null,
  });
  // Both movements share this header, so each leads back to the transfer by its reference.
  const movement = {
    documentDate: transferDate,
    description: `Transfer ${transferNumber}: ${names.join(' → ')}`,
    referenceType: 'STOCK_TRANSFER',
    referenceId: id,
  };
  const source = moveStock(records, {
    ...movement,
    type: 'TRANSFER_OUT',
    lines: lines.map(({ sourceLocationId: _, destinationLocationId: __, ...line }) =>
      enteredLine(records, { ...line, warehouseId: sourceWarehouseId, direction: 'OUT' }),
    ),
  });
  // The incoming lines copy the posted outgoing ones rather than the request, so what posting
  // settled on a line carries over to the other warehouse. Only the warehouse and the direction
  // change, and each line names the one it came from with the full share: three lines out give
  // three lines in, paired one to one.
  const destination = moveStock(records, {
    ...movement,
    type: 'TRANSFER_IN',
    lines: source.lines.map(({ id: lineId, isAtAverage: _, ...line }) => ({
      ...line,
      warehouseId: destinationWarehouseId,
      direction: 'IN',
      madeOf: { lineIds: [lineId], share: 1 },
    })),
  });
  return records.stockTransfers.update(id, {
    sourceMovementId: source.id,
    destinationMovementId: destination.id,
  });
}

export const transferRoutes = [
  ...resource('stock-transfers', {
    collection: ({ stockTransfers }) => stockTransfers,
    view: (transfer) => transfer,
    card: (transfer, { records }) => ({ ...transfer, undoing: undoingOf(records, transfer) }),
    can: { read: 'stock.movementView' },
    query: paginationQuerySchema,
  }),
  post('stock-transfers', requireMember('stock.transfer'), ({ records, body }) => {
    const { idempotencyKey: _, ...request } = body(createStockTransferRequestSchema);
    return transferStock(records, request);
  }),
];
