import { goodsName, retailProductQuerySchema, roundMoney } from '@/domain';
import { exchangeRates } from '../history';
import { salesTaxOf } from '../inventory/price-lists';
import { pricesOfVariant } from '../inventory/product-groups';
import type { Product } from '../inventory/products';
import { stockOf } from '../inventory/stock';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { matching, type Stored } from '../store';

/** What a piece costs over the counter, in lira. */
export function counterPrice(records: CompanyRecords, product: Stored<Product>, variantId?: string) {
  const { salePrice } = pricesOfVariant(records, product, variantId);
  const net = Number(salePrice ?? 0) * Number(exchangeRates[product.currency] ?? 1);
  const taxRate = salesTaxOf(records, product);
  return { net, taxRate, gross: roundMoney(net * (1 + taxRate / 100)) };
}

/** A row for each variant, with every code that stands for it. */
function rowsOf(records: CompanyRecords, product: Stored<Product>) {
  const { id, code, type, hasVariants, variants } = product;
  const warehouseId = records.retailSettings.warehouseId ?? undefined;
  return variants
    .filter(({ isActive }) => isActive)
    .map(({ id: variantId, sku, barcodes }) => ({
      // The till has no price for a carton.
      codes: [sku, ...barcodes.filter(({ unitId }) => !unitId).map(({ barcode }) => barcode)],
      row: () => ({
        id,
        productVariantId: hasVariants ? variantId : null,
        name: goodsName(product, variantId),
        code: hasVariants ? sku : code,
        priceGross: counterPrice(records, product, variantId).gross.toFixed(2),
        available:
          type === 'STOCKED'
            ? String(stockOf(records, id, { productVariantId: variantId, warehouseId }).available)
            : null,
      }),
    }));
}

const searchLimit = 20;

function find({ records, query }: MemberContext) {
  const { search, barcode } = query(retailProductQuerySchema);
  const sold = records.products.with('status', 'ACTIVE').flatMap((product) => rowsOf(records, product));
  if (barcode) return sold.filter(({ codes }) => codes.includes(barcode)).map(({ row }) => row());
  const rows = sold.map(({ row }) => row());
  return matching(rows, { search }, { search: ({ name, code }) => [name, code] }).slice(0, searchLimit);
}

export const retailProductRoutes = [get('retail/products', requireMember('retail.sell'), find)];
