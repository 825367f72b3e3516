/*
 * Answers the till's search for goods with one row for each active variant, priced with tax and
 * showing what is available. The search runs over light entries first, and a row is worked out
 * only for those found. Selling takes its listed prices from the same `counterPrice`, so the till
 * and the receipt agree on them.
 */
import { goodsName, retailProductQuerySchema, roundMoney } from '@/domain';
import { convert } from '../finance/rates';
import { invalid } from '../http';
import { salesTaxOf } from '../inventory/price-lists';
import { pricesOfVariant } from '../inventory/product-groups';
import type { Product } from '../inventory/products';
import { stockOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { matching, type Stored } from '../store';

/** What a piece costs over the counter, in lira at the day's rate. */
export function counterPrice(records: CompanyRecords, product: Stored<Product>, variantId?: string) {
  // A product without a sale price counts as 0. The tax goes on top of the converted net: 9,800 at
  // 10 % gives 10,780.
  const { salePrice } = pricesOfVariant(records, product, variantId);
  const net = convert(records, Number(salePrice ?? 0), { from: product.currency });
  if (net === undefined) throw invalid(`${product.name} satılamıyor: ${product.currency} kuru girilmemiş.`);
  const taxRate = salesTaxOf(records, product);
  return { net, taxRate, gross: roundMoney(net * (1 + taxRate / 100)) };
}

/** An entry for each variant, with every code that stands for it. */
function entriesOf(records: CompanyRecords, product: Stored<Product>) {
  const { id, type, hasVariants, variants } = product;
  // Without a warehouse in the settings, `stockOf` is asked with none.
  const warehouseId = records.retailSettings.warehouseId ?? undefined;
  return variants
    .filter(({ isActive }) => isActive)
    .map(({ id: variantId, sku, barcodes }) => {
      const shown = { name: goodsName(product, variantId), code: hasVariants ? sku : product.code };
      return {
        ...shown,
        // The till has no price for a carton.
        codes: [sku, ...barcodes.filter(({ unitId }) => !unitId).map(({ barcode }) => barcode)],
        // A function, so that stock and price are read for found entries alone. It also keeps a
        // product without a rate from failing searches that don't find it.
        row: () => ({
          ...shown,
          id,
          productVariantId: hasVariants ? variantId : null,
          priceGross: counterPrice(records, product, variantId).gross.toFixed(2),
          available:
            type === 'STOCKED'
              ? String(stockOf(records, id, { productVariantId: variantId, warehouseId }).available)
              : null,
        }),
      };
    });
}

const searchLimit = 20;

function find({ records, query }: MemberContext) {
  const { search, barcode } = query(retailProductQuerySchema);
  const sold = records.products.with('status', 'ACTIVE').flatMap((product) => entriesOf(records, product));
  // A barcode has to match exactly and takes precedence over the search text; its hits aren't cut
  // to the limit.
  const found = barcode
    ? sold.filter(({ codes }) => codes.includes(barcode))
    : matching(sold, { search }, { search: ({ name, code }) => [name, code] }).slice(0, searchLimit);
  return found.map(({ row }) => row());
}

export const retailProductRoutes = [get('retail/products', requireMember('retail.sell'), find)];
