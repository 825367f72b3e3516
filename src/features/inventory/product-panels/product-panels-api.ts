/*
 * Holds the queries behind the product panels, one for a product's price history and one for a
 * search among supplier accounts, along with the shape of a history entry.
 */
import { apiPath, createQueries, type Query, searchSupplierAccounts } from '@/data';
import type { CurrentAccountListItem } from '@/data/api/finance/accounts';
import type { DecimalString } from '@/domain';

/** What was paid for a product in one line of an invoice. */
export type PriceHistoryEntry = {
  documentId: string;
  date: string;
  accountName: string;
  quantity: DecimalString;
  unitPrice: DecimalString;
  currency: string;
  discountRate: DecimalString;
};

/** Both the latest first. */
export type PriceHistory = {
  sales?: readonly PriceHistoryEntry[];
  purchases?: readonly PriceHistoryEntry[];
};

export const priceHistory = (productId: string) =>
  createQueries('inv:products:').get<PriceHistory>(apiPath`product-tools/${productId}/price-history`);

/**
 * The search text is part of the key, so different texts don't share a result. The signal is
 * passed on so that a search can be cancelled.
 */
export const supplierAccounts = (search: string): Query<CurrentAccountListItem[]> => ({
  key: `finance:accounts:suppliers:${search}`,
  fetch: (options) => searchSupplierAccounts(search, options?.signal),
});
