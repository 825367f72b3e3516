/*
 * Answers a price check: it finds the product behind a code, SKU or barcode and tells its price
 * before and after tax, its sale lists and its stock. checkPrice makes the search and settles the
 * tax rate once, then passes the product on to listPrices and stockOf, so all gross prices in an
 * answer rest on the same rate. It only reads the records, and reports no match or several as
 * outcomes, not as errors.
 */
import type { z } from 'zod';
import type { PriceCheckProduct, PriceCheckResult } from '@/data/inventory/products';
import {
  type createPriceListRequestSchema,
  type createTaxRateRequestSchema,
  type DecimalString,
  priceCheckQuerySchema,
  roundMoney,
  type upsertPriceListItemRequestSchema,
} from '@/domain';
import type { Product } from './products';
import type { CompanyRecords } from './records';
import { get, type MemberCall, member } from './route';
import { quantityOnHand } from './stock';
import type { Stored } from './store';

/**
 * These are the outputs of the request schemas, so the stored records have the shape they get
 * after parsing, with defaults filled in.
 */
export type TaxRate = z.output<typeof createTaxRateRequestSchema>;
export type PriceList = z.output<typeof createPriceListRequestSchema>;
export type PriceListItem = z.output<typeof upsertPriceListItemRequestSchema> & { priceListId: string };

/** In percent: the product's own, or what the company sells most things with. */
function salesTaxOf({ taxRates }: CompanyRecords, { salesTaxRateId }: Product): number {
  // The record is chosen before its rate is read, so a product with its own rate of 0 percent
  // keeps it and doesn't slip to the default. With neither an own nor a default rate, the tax is
  // 0.
  const own = taxRates.find(salesTaxRateId ?? '');
  return (own ?? taxRates.all().find(({ isDefault }) => isDefault))?.rate ?? 0;
}

/**
 * A net price of 1250 at 20 percent becomes "1500.00"; toFixed puts back the zeros that a number
 * doesn't keep.
 */
const withTax = (net: DecimalString, rate: number) => roundMoney(Number(net) * (1 + rate / 100)).toFixed(2);

function listPrices(records: CompanyRecords, { id }: Stored<Product>, taxRate: number) {
  return records.priceListItems
    .all()
    .filter((item) => item.productId === id && item.isActive)
    .flatMap((item): PriceCheckProduct['priceLists'] => {
      // Whether the item counts depends on its list, which is known only here, so the empty array
      // drops items of inactive lists and of lists that aren't for sales. A price that includes
      // tax already passes unchanged, and others have it added.
      const list = records.priceLists.get(item.priceListId);
      if (list.type !== 'SALES' || !list.isActive) return [];
      return [
        {
          id: list.id,
          name: list.name,
          minQuantity: item.minQuantity,
          unitCode: records.units.get(item.unitId).code,
          priceGross: list.isTaxInclusive ? item.price : withTax(item.price, taxRate),
          currency: list.currency,
        },
      ];
    });
}

function stockOf(records: CompanyRecords, { id, type }: Stored<Product>): PriceCheckProduct['stock'] {
  // Null says that no stock is kept for this kind of product, which differs from a stock of "0".
  if (type !== 'STOCKED') return null;
  const warehouses = records.warehouses.all().map((warehouse) => ({
    id: warehouse.id,
    name: warehouse.name,
    available: String(quantityOnHand(records, id, warehouse.id)),
  }));
  // The total is asked for without a warehouse, not added up from the rows above.
  return { available: String(quantityOnHand(records, id)), warehouses };
}

function checkPrice({ records, query }: MemberCall): PriceCheckResult {
  const { barcode } = query(priceCheckQuerySchema);
  // The whole code has to match, apart from upper and lower case; a part of it finds nothing.
  const isAskedFor = (code: string) => code.toUpperCase() === barcode.toUpperCase();
  // Filtering products, not variants, puts a product in the result once even if several of its
  // variants match. More than one result therefore means different products, and none of them is
  // picked.
  const found = records.products
    .all()
    .filter(
      ({ code, variants }) =>
        isAskedFor(code) ||
        variants.some(({ sku, barcodes }) =>
          [sku, ...barcodes.map((entry) => entry.barcode)].some(isAskedFor),
        ),
    );
  const [product] = found;
  if (!product) return { query: barcode, outcome: 'NOT_FOUND', product: null };
  if (found.length > 1) return { query: barcode, outcome: 'AMBIGUOUS', product: null };

  const { id, name, code, currency, variants, defaultSalePrice: salePrice = null } = product;
  const taxRate = salesTaxOf(records, product);
  // The barcode given is the first that any variant has, which may not be the one asked for; that
  // one goes back in query. Without a sale price both salePrice and salePriceGross are null, since
  // && stops before the tax is added.
  return {
    query: barcode,
    outcome: 'FOUND',
    product: {
      id,
      name,
      code,
      barcode: variants.flatMap(({ barcodes }) => barcodes)[0]?.barcode ?? null,
      brandName: null,
      unitCode: records.units.get(product.baseUnitId).code,
      currency,
      salePrice,
      salePriceGross: salePrice && withTax(salePrice, taxRate),
      taxRate,
      priceLists: listPrices(records, product, taxRate),
      stock: stockOf(records, product),
    },
  };
}

export const priceListRoutes = [get('products/price-check', member('product.view'), checkPrice)];
