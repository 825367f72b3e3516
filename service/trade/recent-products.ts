/*
 * Lists the products of an account's posted documents on one side, returns left out, by flattening
 * the documents into lines and grouping these by product and variant.
 */
import { z } from 'zod';
import { goodsName, TRADE_DOCUMENT_KIND_META, TRADE_SIDES } from '@/domain';
import { get, type MemberContext } from '../route';
import { trader } from './permissions';

/** What an account has bought or sold, the latest first, as it was priced the last time. */
function recentProducts({ records, param, query }: MemberContext) {
  const { side } = query(z.object({ side: z.enum(TRADE_SIDES) }));
  const { id } = records.currentAccounts.get(param('id'));
  const documents = records.tradeDocuments.with('currentAccountId', id).filter(({ kind, status }) => {
    const meta = TRADE_DOCUMENT_KIND_META[kind];
    return meta.side === side && !meta.isReturn && status === 'POSTED';
  });
  // Dates compare as text, year first. Reversing beforehand puts the later stored of two documents
  // with the same date first, as the sort is stable.
  const latestFirst = documents.toReversed().sort((a, b) => b.documentDate.localeCompare(a.documentDate));
  const lines = latestFirst.flatMap(({ id: documentId, currency, lines }) =>
    lines.flatMap((line) => {
      const { productId, productVariantId } = line;
      // Lines without a product are left out. A product without a variant forms a group of its
      // own.
      return productId
        ? [{ ...line, productId, documentId, currency, key: `${productId} ${productVariantId}` }]
        : [];
    }),
  );
  // A Set keeps the order of insertion, so the groups stay latest first.
  return [...new Set(lines.map(({ key }) => key))].flatMap((key) => {
    const sold = lines.filter((line) => line.key === key);
    // The first line is the latest, and the prices come from it.
    const [last] = sold;
    if (!last) return [];
    const product = records.products.get(last.productId);
    return {
      productId: last.productId,
      productVariantId: last.productVariantId,
      unitId: last.unitId,
      code: product.code,
      name: goodsName(product, last.productVariantId),
      lastPrice: last.unitPrice,
      currency: last.priceCurrency ?? last.currency,
      lastDiscountRate: last.discountRate,
      lastTaxRate: last.taxRate,
      times: new Set(sold.map(({ documentId }) => documentId)).size,
    };
  });
}

export const recentProductRoutes = [
  get('current-account-tools/:id/recent-products', trader('view'), recentProducts),
];
