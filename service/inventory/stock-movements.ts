import {
  createManualStockMovementRequestSchema,
  reverseStockMovementRequestSchema,
  stockMovementListQuerySchema,
} from '@/domain';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import { moveStock, reverseMovement } from './stock';
import { enteredLine } from './stock-entries';

/** Moves goods as somebody has written down by hand. */
function moveByHand({ records, body }: MemberContext) {
  const { idempotencyKey: _, lines, ...movement } = body(createManualStockMovementRequestSchema);
  const direction = movement.type.endsWith('OUT') ? 'OUT' : 'IN';
  return moveStock(records, {
    ...movement,
    lines: lines.map((line) => enteredLine(records, { ...line, direction })),
  });
}

export const stockMovementRoutes = [
  ...resource('stock-movements', {
    collection: ({ stockMovements }) => stockMovements,
    view: (movement, { records, can }) => ({
      ...movement,
      reversalOfId: movement.reversalOfId ?? null,
      reversedById: records.stockMovements.with('reversalOfId', movement.id)[0]?.id ?? null,
      lines: movement.lines.map((line) => ({
        ...line,
        unitCost: (can(['stock.viewCost', 'product.viewCost']) && line.unitCost) || null,
        currency: 'TRY',
      })),
    }),
    can: { read: 'stock.movementView' },
    query: stockMovementListQuerySchema,
    filters: {
      productId: ({ lines }, id) => lines.some(({ productId }) => productId === id),
      productVariantId: ({ lines }, id) => lines.some(({ productVariantId }) => productVariantId === id),
      warehouseId: ({ lines }, id) => lines.some(({ warehouseId }) => warehouseId === id),
      dateFrom: ({ documentDate }, day) => documentDate >= day,
      dateTo: ({ documentDate }, day) => documentDate <= day,
      reversalState: ({ reversalOfId, reversedById }, state) =>
        state === (reversalOfId ? 'REVERSAL' : reversedById ? 'REVERSED' : 'ORIGINAL'),
    },
  }),
  post('stock-movements', requireMember(['stock.movementCreate', 'stock.adjust']), moveByHand),
  post('stock-movements/:id/reverse', requireMember('stock.reverse'), ({ records, param, body }) =>
    reverseMovement(
      records,
      records.stockMovements.get(param('id')),
      body(reverseStockMovementRequestSchema).reason,
    ),
  ),
];
