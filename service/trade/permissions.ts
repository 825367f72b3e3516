import { TRADE_DOCUMENT_KIND_META, type TradeDocumentKind } from '@/domain';
import { forbidden } from '../http';
import { type MemberContext, requireMember } from '../route';
import type { Stored } from '../store';
import type { TradeDocument } from './documents';

const sides = { SALES: 'sales', PURCHASE: 'purchase' } as const;
type Action = 'view' | 'manage' | 'post';

/** The permission to do something with documents of a kind. */
export const permissionTo = (action: Action, kind: TradeDocumentKind) =>
  `${sides[TRADE_DOCUMENT_KIND_META[kind].side]}.${action}` as const;

/** Members who have the permission on one side at least. */
export const trader = (action: Action) => requireMember([`sales.${action}`, `purchase.${action}`]);

/** The document that the path names, for a caller who has the permission on its side. */
export function documentFor({ records, param, can }: MemberContext, action: Action): Stored<TradeDocument> {
  const document = records.tradeDocuments.get(param('id'));
  if (!can(permissionTo(action, document.kind))) throw forbidden();
  return document;
}
