import { createManualStockMovementRequestSchema } from '@/domain';
import { type MemberContext, post, requireMember } from '../route';
import { moveStock } from './stock';

/** Moves goods as somebody has written down by hand. */
function moveByHand({ records, body }: MemberContext) {
  const { idempotencyKey: _, lines, ...movement } = body(createManualStockMovementRequestSchema);
  const direction = movement.type.endsWith('OUT') ? 'OUT' : 'IN';
  return moveStock(records, { ...movement, lines: lines.map((line) => ({ ...line, direction })) });
}

export const stockMovementRoutes = [
  post('stock-movements', requireMember(['stock.movementCreate', 'stock.adjust']), moveByHand),
];
