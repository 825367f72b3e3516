/*
 * Turns accepted purchase suggestions into purchase orders, one for each entry in the request.
 * Each entry is completed from the supplier's account and the product cards, parsed as an ordinary
 * trade document request and handed to createDocument. The order is priced in the currency of the
 * supplier's account.
 */
import type { z } from 'zod';
import { createSuggestedOrdersRequestSchema, createTradeDocumentRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { convert } from '../finance/rates';
import { taxOf } from '../inventory/price-lists';
import type { Product } from '../inventory/products';
import type { CompanyRecords } from '../records';
import { post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { createDocument } from '../trade/documents';

type SuggestedOrders = z.output<typeof createSuggestedOrdersRequestSchema>;

/** What a unit costs at the supplier, or else by the product's card, in the currency of the order. */
function priceAt(records: CompanyRecords, supplierId: string, product: Stored<Product>, to: string) {
  const terms = records.productSuppliers
    .with('productId', product.id)
    .find(({ currentAccountId }) => currentAccountId === supplierId);
  // Price and currency are chosen as a pair, so the supplier's amount is never read in the
  // currency of the product's card, or the other way round.
  const { price, from } = terms?.purchasePrice
    ? { price: terms.purchasePrice, from: terms.currency }
    : { price: product.defaultPurchasePrice, from: product.currency };
  // A missing price counts as 0 and a missing currency as TRY. Where convert gives no result the
  // line is priced "0.00" and the order is still drafted.
  return (convert(records, Number(price ?? 0), { from: from ?? 'TRY', to }) ?? 0).toFixed(2);
}

/** Drafts a purchase order for each supplier. */
function orderSuggested(records: CompanyRecords, { warehouseId, orders }: SuggestedOrders) {
  for (const { supplierId, lines } of orders) {
    const { currency } = records.currentAccounts.get(supplierId);
    const request = createTradeDocumentRequestSchema.parse({
      kind: 'PURCHASE_ORDER',
      currentAccountId: supplierId,
      warehouseId,
      documentDate: turkishDay(now()),
      lines: lines.map(({ productId, quantity, unitPrice }) => {
        // Unit, description and tax rate come from the card as it is now. A unit price sent with
        // the line wins over the one that priceAt would find.
        const product = records.products.get(productId);
        return {
          productId,
          unitId: product.baseUnitId,
          description: product.name,
          quantity,
          unitPrice: unitPrice ?? priceAt(records, supplierId, product, currency),
          taxRate: String(taxOf(records, product.purchaseTaxRateId)),
        };
      }),
    });
    createDocument(records, request);
  }
}

export const suggestedOrderRoutes = [
  post('purchase-suggestions/orders', requireMember('purchase.manage'), ({ records, body }) =>
    orderSuggested(records, body(createSuggestedOrdersRequestSchema)),
  ),
];
