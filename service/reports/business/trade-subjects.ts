/*
 * Gathers the account, product, sales representative and city behind a line of a trade document,
 * and tests them against the filters of a report. `subjectOf` has to run first, as `isWanted`
 * judges by its result together with the document.
 */
import { TRADE_SIDES, type TradeSide } from '@/domain';
import { isInGroup } from '../../current-accounts/groups';
import type { Stored } from '../../store';
import type { TradeDocument } from '../../trade/documents';
import { accountOf, productOf, salesRepOf } from '../subjects';
import { isAsked, type ReportContext } from './report';

/** What a line of a document is about, as the filters and the groups of the reports know it. */
export function subjectOf(
  context: ReportContext,
  document: Stored<TradeDocument>,
  productId?: string | null,
) {
  const { currentAccounts, accountAddresses } = context.records;
  const account = currentAccounts.get(document.currentAccountId);
  const addresses = accountAddresses.with('currentAccountId', account.id);
  // Without a default billing address the first one counts; an account with no address has a null
  // city.
  const address = addresses.find(({ isDefaultBilling }) => isDefaultBilling) ?? addresses[0];
  return {
    ...accountOf(context, account.id),
    ...productOf(context, productId),
    ...salesRepOf(context, document),
    account,
    city: address?.city ?? null,
  };
}

export function isWanted(
  { records, query }: ReportContext,
  document: TradeDocument,
  { account, product, salesRepId }: ReturnType<typeof subjectOf>,
) {
  // A line without a product passes only while neither a category nor a brand is asked for.
  return (
    isAsked(query.warehouseId, document.warehouseId) &&
    isAsked(query.projectId, document.projectId) &&
    isInGroup(records, account, query.groupId) &&
    isAsked(query.branchId, account.branchId) &&
    isAsked(query.salesRepId, salesRepId) &&
    isAsked(query.categoryId, product?.categoryId) &&
    isAsked(query.brandId, product?.brandId)
  );
}

/**
 * An unknown side yields an empty list, and so a report without rows.
 */
export const sidesOf = (side = 'SALES'): readonly TradeSide[] =>
  TRADE_SIDES.filter((one) => side === 'ALL' || side === one);
