/*
 * Works out what a product costs, and keeps the price lists and tax rates behind that. There are
 * two ways to ask: checkPrice starts from a scanned or typed code and shows the card price, every
 * active sales list and the stock, while effectivePrice picks the one price that holds for a given
 * sale or purchase. List prices may be stored with or without tax, so the first adds tax where it
 * is lacking and the second takes it out where it is included.
 */
import type { z } from 'zod';
import type { EffectivePrice } from '@/data/api/inventory/price-lists';
import type { PriceCheckProduct, PriceCheckResult, ProductVariant } from '@/data/api/inventory/products';
import {
  createPriceListRequestSchema,
  createTaxRateRequestSchema,
  type DecimalString,
  effectivePriceQuerySchema,
  PRICE_LEVELS,
  paginationQuerySchema,
  priceCheckQuerySchema,
  roundMoney,
  updatePriceListRequestSchema,
  updateTaxRateRequestSchema,
  upsertPriceListItemRequestSchema,
} from '@/domain';
import type { Sent } from '../http';
import { invalidField } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { pricesOfVariant } from './product-groups';
import type { Product } from './products';
import { stockOf } from './stock-balances';

export type TaxRate = z.output<typeof createTaxRateRequestSchema>;
export type PriceList = z.output<typeof createPriceListRequestSchema>;
/**
 * The body of a request has no priceListId; keepItem adds it from the path.
 */
export type PriceListItem = z.output<typeof upsertPriceListItemRequestSchema> & { priceListId: string };

type PriceQuery = z.output<typeof effectivePriceQuerySchema>;

/** In percent: the rate with this id, or what the company trades most things with. */
export function taxOf({ taxRates }: CompanyRecords, taxRateId = ''): number {
  const own = taxRates.find(taxRateId);
  // The fallback is on the record and not on its rate, so a product's own rate of 0 percent
  // stands. With neither an own nor a default rate the tax is 0.
  return (own ?? taxRates.all().find(({ isDefault }) => isDefault))?.rate ?? 0;
}

export const salesTaxOf = (records: CompanyRecords, { salesTaxRateId }: Product) =>
  taxOf(records, salesTaxRateId);

/**
 * Gives text with two decimals: 100 at 20 percent becomes 120.00.
 */
export const withTax = (net: DecimalString, rate: number) =>
  roundMoney(Number(net) * (1 + rate / 100)).toFixed(2);

/**
 * Unlike listPrice this chooses nothing: it ignores account group, variant and quantity, and
 * passes minQuantity on so that the reader can tell the steps apart.
 */
function listPrices(records: CompanyRecords, { id }: Stored<Product>, taxRate: number) {
  return records.priceListItems
    .all()
    .filter((item) => item.productId === id && item.isActive)
    .flatMap((item): PriceCheckProduct['priceLists'] => {
      const list = records.priceLists.get(item.priceListId);
      // The item may be active while its list is not, so both are checked.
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

function stockByWarehouse(
  records: CompanyRecords,
  { id, type }: Stored<Product>,
): PriceCheckProduct['stock'] {
  // Goods that are not stocked get no stock at all, which differs from a stock of 0.
  if (type !== 'STOCKED') return undefined;
  const warehouses = records.warehouses.all().map((warehouse) => ({
    id: warehouse.id,
    name: warehouse.name,
    available: String(stockOf(records, id, { warehouseId: warehouse.id }).available),
  }));
  return { available: String(stockOf(records, id).available), warehouses };
}

function checkPrice({ records, query }: MemberContext): Sent<PriceCheckResult> {
  const { barcode } = query(priceCheckQuerySchema);
  // toUpperCase does not depend on the locale, so "i" matches "I" even on a machine set to
  // Turkish.
  const isAskedFor = (code: string) => code.toUpperCase() === barcode.toUpperCase();
  const isVariant = ({ sku, barcodes }: ProductVariant) =>
    [sku, ...barcodes.map((entry) => entry.barcode)].some(isAskedFor);
  // Matches are counted by product: a code that fits two variants of one product is still FOUND,
  // while one shared by two products is AMBIGUOUS.
  const found = records.products
    .all()
    .filter(({ code, variants }) => isAskedFor(code) || variants.some(isVariant));
  const [product] = found;
  if (!product) return { query: barcode, outcome: 'NOT_FOUND', product: null };
  if (found.length > 1) return { query: barcode, outcome: 'AMBIGUOUS', product: null };

  const { id, name, code, currency, variants } = product;
  // A product found by its own code has no matching variant, so its default one supplies the price
  // and barcode.
  const variant = variants.find(isVariant) ?? variants.find(({ isDefault }) => isDefault);
  const { salePrice } = pricesOfVariant(records, product, variant?.id);
  const taxRate = salesTaxOf(records, product);
  // query repeats what was asked, while barcode is the first one of the chosen variant and may
  // differ from it.
  return {
    query: barcode,
    outcome: 'FOUND',
    product: {
      id,
      name,
      code,
      barcode: variant?.barcodes[0]?.barcode ?? null,
      brandName: null,
      unitCode: records.units.get(product.baseUnitId).code,
      currency,
      salePrice,
      salePriceGross: salePrice && withTax(salePrice, taxRate),
      taxRate,
      priceLists: listPrices(records, product, taxRate),
      stock: stockByWarehouse(records, product),
    },
  };
}

/**
 * The price in the list that comes first for this sale or purchase, without tax: among lists of one
 * priority that of the account's group, and in it the price for the largest quantity that is reached.
 */
function listPrice(records: CompanyRecords, product: Stored<Product>, asked: PriceQuery) {
  const account = records.currentAccounts.find(asked.currentAccountId ?? '');
  // The account's own group wins over the one in the query, which serves when there is no account
  // or it has no group.
  const groupId = account?.groupId ?? asked.currentAccountGroupId;
  const prices = records.priceListItems.with('productId', product.id).flatMap((item) => {
    const list = records.priceLists.get(item.priceListId);
    // A list without a group and an item without a variant hold for all. Prices in a unit other
    // than the base unit never apply, and quantities are compared as numbers because "10" sorts
    // before "6" as text.
    const applies =
      list.isActive &&
      item.isActive &&
      list.type === asked.type &&
      (!list.currentAccountGroupId || list.currentAccountGroupId === groupId) &&
      (!item.productVariantId || item.productVariantId === asked.productVariantId) &&
      item.unitId === product.baseUnitId &&
      Number(item.minQuantity) <= Number(asked.quantity);
    return applies ? [{ list, item }] : [];
  });
  // Each later difference counts only when those before it are 0. For a quantity of 12, a general
  // list of priority 5 beats a group list of priority 1; within one list, the price from 10 on
  // beats the one from 1 on.
  const [best] = prices.sort(
    (a, b) =>
      b.list.priority - a.list.priority ||
      Number(Boolean(b.list.currentAccountGroupId)) - Number(Boolean(a.list.currentAccountGroupId)) ||
      Number(b.item.minQuantity) - Number(a.item.minQuantity),
  );
  // Lets effectivePrice fall back on the product's card.
  if (!best) return undefined;
  const { list, item } = best;
  // A price of 120 that includes 20 percent is divided by 1.2 and comes out as 100.00.
  const share = list.isTaxInclusive ? 1 + salesTaxOf(records, product) / 100 : 1;
  return { price: (Number(item.price) / share).toFixed(2), currency: list.currency, source: list.name };
}

/** The price in the same list of the same goods from the same quantity on. */
export const samePrice = ({ priceListItems }: CompanyRecords, item: PriceListItem) =>
  priceListItems
    .with('priceListId', item.priceListId)
    .find(
      (other) =>
        other.productId === item.productId &&
        other.productVariantId === item.productVariantId &&
        other.unitId === item.unitId &&
        Number(other.minQuantity) === Number(item.minQuantity),
    );

/** Adds a price to a list, or replaces the one that it takes the place of. */
export function keepPrice(records: CompanyRecords, item: PriceListItem) {
  // Updating keeps the id of the stored price, and a list never gains a second one for the same
  // goods and quantity this way.
  const stored = samePrice(records, item);
  return stored ? records.priceListItems.update(stored.id, item) : records.priceListItems.create(item);
}

function keepItem({ records, param, body }: MemberContext) {
  const { id: priceListId } = records.priceLists.get(param('id'));
  const item = { ...body(upsertPriceListItemRequestSchema), priceListId };
  // The results of this lookup and the next are not used. They come before the save, so one that
  // throws leaves the list as it was.
  records.products.get(item.productId);
  records.units.get(item.unitId);
  return keepPrice(records, item);
}

/** What one sale or purchase costs: by a list that applies, else by the product's card. */
function effectivePrice({ records, query, can }: MemberContext): Sent<EffectivePrice> {
  const asked = query(effectivePriceQuerySchema);
  const product = records.products.get(asked.productId);
  const { salePrice, purchasePrice } = pricesOfVariant(records, product, asked.productVariantId);
  const isSale = asked.type === 'SALES';
  // Level 1 is the variant's sale price, levels 2 and 3 come from the product. Levels without a
  // price are left out, and a purchase has none.
  const levels = PRICE_LEVELS.flatMap((level) => {
    const prices = [salePrice, product.salePrice2, product.salePrice3];
    const price = prices[level - 1];
    return price && isSale ? [{ level, label: records.priceLevelNames[level - 1] ?? '', price }] : [];
  });
  // Without the right product.viewCost the card's purchase price is given as null.
  const cost = can('product.viewCost') ? purchasePrice : null;
  const price = isSale ? salePrice : cost;
  const own = { price, currency: product.currency, source: 'Ürün kartı' };
  // Price, currency and source are replaced together, so a list's price is never shown in the
  // card's currency.
  return { ...(listPrice(records, product, asked) ?? own), levels };
}

export const priceListRoutes = [
  get('products/price-check', requireMember('product.view'), checkPrice),
  get('price-lists/effective-price', requireMember(), effectivePrice),
  ...resource('price-lists', {
    collection: ({ priceLists }) => priceLists,
    view: (list) => list,
    can: { read: 'product.view', write: 'product.managePrice' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    create: createPriceListRequestSchema,
    update({ records, body }, { id, currency }) {
      const changes = body(updatePriceListRequestSchema);
      // Sending the present currency again is no change and passes.
      const isOther = changes.currency !== undefined && changes.currency !== currency;
      // Items hold bare numbers without a currency, so another currency on the list would silently
      // change what they are worth. An empty list may still switch.
      if (isOther && records.priceListItems.with('priceListId', id).length > 0) {
        throw invalidField(
          'currency',
          `Listedeki fiyatlar ${currency} cinsinden; para birimi artık değiştirilemez.`,
        );
      }
      return changes;
    },
  }),
  get('price-lists/:id/items', requireMember('product.view'), ({ records, param }) =>
    records.priceListItems
      .with('priceListId', records.priceLists.get(param('id')).id)
      .map((item) => ({ ...item, productVariantId: item.productVariantId ?? null })),
  ),
  post('price-lists/:id/items', requireMember('product.managePrice'), keepItem),
  ...resource('tax-rates', {
    collection: ({ taxRates }) => taxRates,
    // The rate is stored as a number, for taxOf to calculate with, and leaves as text.
    view: (taxRate) => ({ ...taxRate, rate: String(taxRate.rate) }),
    can: { write: 'taxRate.manage' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ rate }) => rate,
    unique: 'code',
    create: createTaxRateRequestSchema,
    update: updateTaxRateRequestSchema,
  }),
];
