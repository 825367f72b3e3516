/*
 * Answers with the prices at which one product was invoiced, sales and purchases apart, taken from
 * the lines of posted invoices.
 */
import { TRADE_DOCUMENT_KIND_META, type TradeSide } from '@/domain';
import { get, type MemberContext, requireMember } from '../route';

/** At what prices a product was sold and bought, the latest first. */
function priceHistory({ records, param }: MemberContext) {
  // Read from the product rather than the path, and compared with the lines below.
  const { id } = records.products.get(param('id'));
  const invoices = records.tradeDocuments
    .with('status', 'POSTED')
    .filter(({ kind }) => kind === 'SALES_INVOICE' || kind === 'PURCHASE_INVOICE')
    .sort((a, b) => b.documentDate.localeCompare(a.documentDate));
  // The limit of 10 counts lines and not invoices: an invoice that holds the product three times
  // takes three places. It is applied after sorting and for each side alone.
  const prices = (side: TradeSide) =>
    invoices
      .filter(({ kind }) => TRADE_DOCUMENT_KIND_META[kind].side === side)
      .flatMap((invoice) =>
        invoice.lines
          .filter(({ productId }) => productId === id)
          .map(({ quantity, unitPrice, discountRate, priceCurrency }) => ({
            documentId: invoice.id,
            date: invoice.documentDate,
            accountName: records.currentAccounts.get(invoice.currentAccountId).name,
            quantity,
            unitPrice,
            currency: priceCurrency ?? invoice.currency,
            discountRate: String(discountRate),
          })),
      )
      .slice(0, 10);
  return { sales: prices('SALES'), purchases: prices('PURCHASE') };
}

export const priceHistoryRoutes = [
  get('product-tools/:id/price-history', requireMember('product.view'), priceHistory),
];
