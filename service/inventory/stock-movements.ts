/*
 * Lists stock movements, books those entered by hand and takes movements back. An entry passes
 * through `enteredLine`, which brings it to the base unit, and then through `moveStock`. Taking
 * back goes through `takeBack`, which reverses either the one movement or all that its transfer or
 * count has moved. Whether a movement has been reversed is looked up when it is viewed, since the
 * link is kept on the reversal.
 */
import {
  createManualStockMovementRequestSchema,
  reverseStockMovementRequestSchema,
  stockMovementListQuerySchema,
} from '@/domain';
import { ownerOfMovement, refuseOwned } from '../owning-record';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { undoingOf } from '../undoing';
import { moveStock, reverseMovement, reverseMovementsOf, undoingOfMovements } from './stock';
import type { StockMovement } from './stock-balances';
import { enteredLine } from './stock-entries';

/** Moves goods as somebody has written down by hand. */
function moveByHand({ records, body }: MemberContext) {
  // The key is taken out here so that it isn't stored with the movement.
  const { idempotencyKey: _, lines, ...movement } = body(createManualStockMovementRequestSchema);
  // The type decides the direction for all lines: `MANUAL_OUT` takes goods out, and a type without
  // that ending brings them in.
  const direction = movement.type.endsWith('OUT') ? 'OUT' : 'IN';
  return moveStock(records, {
    ...movement,
    lines: lines.map((line) => enteredLine(records, { ...line, direction })),
  });
}

const reversalOf = ({ stockMovements }: CompanyRecords, { id }: Stored<StockMovement>) =>
  stockMovements.with('reversalOfId', id)[0];

/** Both sides of a transfer are taken back together, and so is all of a count. */
const isPart = ({ referenceType }: StockMovement) =>
  referenceType === 'STOCK_TRANSFER' || referenceType === 'STOCK_COUNT';

/** Takes back what was moved by hand. */
function takeBack(records: CompanyRecords, movement: Stored<StockMovement>, reason: string) {
  // This comes before anything is booked, so a refusal leaves the stock as it was.
  refuseOwned(ownerOfMovement(records, movement));
  const { referenceType, referenceId = '' } = movement;
  // A part that has already been reversed also goes to `reverseMovement`, which answers with a
  // conflict. `reverseMovementsOf` would pass over it without a word.
  if (!isPart(movement) || reversalOf(records, movement)) return reverseMovement(records, movement, reason);
  reverseMovementsOf(records, referenceId, reason);
  if (referenceType === 'STOCK_TRANSFER') records.stockTransfers.update(referenceId, { status: 'CANCELLED' });
  // `reverseMovementsOf` returns nothing, so the reversal of the movement asked for is looked up
  // afterwards.
  return reversalOf(records, movement);
}

function movementView(movement: Stored<StockMovement>, { records, can }: MemberContext) {
  return {
    ...movement,
    reversalOfId: movement.reversalOfId ?? null,
    reversedById: reversalOf(records, movement)?.id ?? null,
    lines: movement.lines.map(({ isAtAverage: _, madeOf: __, ...line }) => ({
      ...line,
      unitCost: (can(['stock.viewCost', 'product.viewCost']) && line.unitCost) || null,
      currency: 'TRY',
    })),
  };
}

export const stockMovementRoutes = [
  ...resource('stock-movements', {
    collection: ({ stockMovements }) => stockMovements,
    view: movementView,
    // The card adds what undoing would come to. For a transfer or count this is worked out for the
    // whole record, just as `takeBack` would reverse it.
    card: (movement, context) => ({
      ...movementView(movement, context),
      belongsTo: ownerOfMovement(context.records, movement),
      undoing: isPart(movement)
        ? undoingOf(context.records, { id: movement.referenceId ?? '' })
        : undoingOfMovements(context.records, [movement]),
    }),
    can: { read: 'stock.movementView' },
    query: stockMovementListQuerySchema,
    filters: {
      // One matching line is enough. The line filters are asked separately, so one line may match
      // the product and another the warehouse.
      productId: ({ lines }, id) => lines.some(({ productId }) => productId === id),
      productVariantId: ({ lines }, id) => lines.some(({ productVariantId }) => productVariantId === id),
      warehouseId: ({ lines }, id) => lines.some(({ warehouseId }) => warehouseId === id),
      // Dates are compared as text, which follows the calendar for the form `2026-05-04`. Both
      // ends are included.
      dateFrom: ({ documentDate }, day) => documentDate >= day,
      dateTo: ({ documentDate }, day) => documentDate <= day,
      // `reversalOfId` is asked first, so a movement with both links counts as a reversal.
      reversalState: ({ reversalOfId, reversedById }, state) =>
        state === (reversalOfId ? 'REVERSAL' : reversedById ? 'REVERSED' : 'ORIGINAL'),
    },
  }),
  post('stock-movements', requireMember(['stock.movementCreate', 'stock.adjust']), moveByHand),
  post('stock-movements/:id/reverse', requireMember('stock.reverse'), ({ records, param, body }) =>
    takeBack(
      records,
      records.stockMovements.get(param('id')),
      body(reverseStockMovementRequestSchema).reason,
    ),
  ),
];
