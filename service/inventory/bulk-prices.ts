/*
 * Reprices many products by one rule and can take such an update back. The rule passes from
 * readRule to newPrices, which works out the prices without writing, so that the preview and
 * applyRule rest on the same calculation. applyRule then writes them and stores each old and new
 * price in bulkPriceChanges, which is what revertChange works from. A price stands either on the
 * product's card or with a variant in the product's group; priceOf and setPrice are the places
 * that tell the two apart.
 */
import type { z } from 'zod';
import {
  type BulkPriceField,
  type bulkPriceFilterSchema,
  bulkPriceRequestSchema,
  computeBulkPrice,
  type DecimalString,
} from '@/domain';
import { dottedDay, turkishDay, turkishLowerCase, turkishTime, withoutBranch } from '@/lib';
import { conflict, forbidden } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { changeGroup, groupOf } from './product-groups';
import type { Product } from './products';

type Filter = z.output<typeof bulkPriceFilterSchema>;
type Rule = z.output<typeof bulkPriceRequestSchema>;
type Price = DecimalString | null;
/** A product, or a variant of it that has prices of its own. */
type Priced = { productId: string; variantId?: string };
/**
 * Here before is null where the card had no price yet; after can't be null, as applyRule drops
 * what could not be worked out.
 */
type PriceChange = Priced & { before: Price; after: DecimalString };

/** A rule that was applied, with what it takes to undo it. */
export type BulkPriceChange = Pick<Rule, 'field' | 'operation' | 'value'> & {
  prices: readonly PriceChange[];
  /**
   * Null until the update is undone, which can happen once.
   */
  revertedAt: string | null;
};

/** Under which name the product's card keeps each price. */
const members = {
  PURCHASE: 'defaultPurchasePrice',
  SALE1: 'defaultSalePrice',
  SALE2: 'salePrice2',
  SALE3: 'salePrice3',
} as const;

/**
 * Variants have their own purchase price and first sale price. For SALE2 and SALE3 the answer is
 * null, so a rule for those fields changes product cards alone.
 */
const variantMember = (field: BulkPriceField) =>
  field === 'PURCHASE' ? 'purchasePrice' : field === 'SALE1' ? 'salePrice' : null;

/**
 * Null has to stay null: Number(null) would be 0, and a missing price would count as a price of
 * zero.
 */
const numberOf = (price: Price) => (price === null ? null : Number(price));

function priceOf(records: CompanyRecords, { productId, variantId }: Priced, field: BulkPriceField): Price {
  const product = records.products.get(productId);
  if (!variantId) return product[members[field]] ?? null;
  const member = variantMember(field);
  return (member && groupOf(records, product).prices[variantId]?.[member]) ?? null;
}

function setPrice(records: CompanyRecords, priced: Priced, field: BulkPriceField, price: Price) {
  const { productId, variantId } = priced;
  const member = variantMember(field);
  // The card takes a missing price as undefined, a variant takes it as null; priceOf reads both as
  // null.
  if (!variantId) return records.products.update(productId, { [members[field]]: price ?? undefined });
  const product = records.products.get(productId);
  const { prices } = groupOf(records, product);
  if (!member) return;
  // The group gets a whole new map of prices, so both spreads are needed: without them the other
  // variants, or the other price of this variant, would be lost.
  changeGroup(records, product, {
    prices: { ...prices, [variantId]: { ...prices[variantId], [member]: price } },
  });
}

/**
 * The conditions that are given must all hold, and one that is left out lets every product pass.
 * An empty productIds list counts as given and matches nothing.
 */
function productsOf(records: CompanyRecords, filter: Filter): Stored<Product>[] {
  const { categoryId, includeSubcategories, brandId, tagId, supplierId, productIds, search } = filter;
  const categories = records.productCategories.all();
  // These are the categories that are not wanted; the wanted ones are what remains. Without
  // subcategories, that is the one category itself.
  const others = includeSubcategories
    ? withoutBranch(categoryId, categories, ({ parentId }) => parentId)
    : categories.filter(({ id }) => id !== categoryId);
  // The comparison is by identity, so withoutBranch has to hand back the same objects and not
  // copies.
  const inside = new Set(categories.filter((one) => !others.includes(one)).map(({ id }) => id));
  const text = turkishLowerCase(search ?? '');
  return records.products
    .all()
    .filter(
      (product) =>
        (!categoryId || inside.has(product.categoryId ?? '')) &&
        (!brandId || product.brandId === brandId) &&
        (!tagId || product.tagIds.includes(tagId)) &&
        (!productIds || productIds.includes(product.id)) &&
        (!supplierId ||
          records.productSuppliers
            .with('productId', product.id)
            .some(({ currentAccountId }) => currentAccountId === supplierId)) &&
        turkishLowerCase(`${product.code} ${product.name}`).includes(text),
    );
}

/** What the rule makes of each price; nothing where it can't be worked out. */
function newPrices(records: CompanyRecords, rule: Rule) {
  // Without a source field the rule starts from the very price that it changes.
  const { filter, field, sourceField = field, includeVariants } = rule;
  const matched = productsOf(records, filter);
  const prices = matched.flatMap((product) => {
    const card: Priced = { productId: product.id };
    // A variant takes part only if it has its own price in the field to change. The others get no
    // row, so a rule never gives a variant its first price.
    const variants = product.variants
      .map(({ id, sku }) => ({ ...card, variantId: id, code: sku }))
      .filter((variant) => includeVariants && priceOf(records, variant, field) !== null);
    return [{ ...card, code: product.code }, ...variants].map((priced) => {
      const before = priceOf(records, priced, field);
      // A variant without a price in the source field starts from the card's. With SALE1 worked
      // out from SALE2 that is so for every variant, since none has a SALE2 price.
      const source = priceOf(records, priced, sourceField) ?? priceOf(records, card, sourceField);
      const price = computeBulkPrice(numberOf(before), numberOf(source), rule);
      const after = price === null ? null : String(price);
      // Compared as numbers, so a price of "100.00" for which the rule gives 100 is skipped and
      // not recorded as a change.
      const skipped = price === null || price === numberOf(before);
      return { ...priced, name: product.name, currency: product.currency, before, after, skipped };
    });
  });
  // Counts products, while prices has a row for each card and for each variant that takes part.
  return { matched: matched.length, prices };
}

/**
 * All prices are worked out before the first is written, so no result depends on another write of
 * the same rule. A record is made even if nothing changed.
 */
export function applyRule(records: CompanyRecords, rule: Rule): Stored<BulkPriceChange> {
  const { field, operation, value } = rule;
  const prices = newPrices(records, rule).prices.flatMap(
    ({ productId, variantId, before, after, skipped }) =>
      after === null || skipped ? [] : [{ productId, variantId, before, after }],
  );
  for (const price of prices) setPrice(records, price, field, price.after);
  return records.bulkPriceChanges.create({ field, operation, value, prices, revertedAt: null });
}

/** Gives the prices back that nobody has changed since. */
export function revertChange(
  records: CompanyRecords,
  { id, field, prices, revertedAt }: Stored<BulkPriceChange>,
) {
  if (revertedAt) throw conflict('Bu güncelleme zaten geri alındı.');
  const changes = records.bulkPriceChanges.all();
  // Updates must be undone from the newest back, field by field and price by price. Say one update
  // took a price from 100 to 110 and a later one to 121: undoing the first would find 121 instead
  // of 110 and leave it. The slice relies on all() giving the records in the order they were made.
  const newer = changes
    .slice(changes.findIndex((change) => change.id === id) + 1)
    .findLast(
      (change) =>
        change.field === field &&
        !change.revertedAt &&
        change.prices.some((one) =>
          prices.some((price) => price.productId === one.productId && price.variantId === one.variantId),
        ),
    );
  if (newer) {
    const time = new Date(newer.createdAt);
    throw conflict(
      `Önce ${dottedDay(turkishDay(time))} ${turkishTime(time)} tarihli yeni güncellemeyi geri alın.`,
    );
  }
  // A price that was edited since is left alone and counted as skipped. The comparison is of text,
  // so it needs setPrice to store the price just as it is recorded in after.
  const unchanged = prices.filter((price) => priceOf(records, price, field) === price.after);
  for (const price of unchanged) setPrice(records, price, field, price.before);
  // Set even if some or all prices were skipped, so a second attempt is refused.
  records.bulkPriceChanges.update(id, { revertedAt: now().toISOString() });
  return { reverted: unchanged.length, skipped: prices.length - unchanged.length };
}

/** The rule that was sent. Whoever may not see costs can't change them, nor learn them from other prices. */
function readRule({ body, can }: MemberContext): Rule {
  const rule = body(bulkPriceRequestSchema);
  const usesCost = rule.field === 'PURCHASE' || rule.sourceField === 'PURCHASE';
  if (usesCost && !can('product.viewCost')) throw forbidden();
  return rule;
}

/**
 * Writes nothing. The rows include the skipped prices, which changed leaves out of its count.
 */
function preview(context: MemberContext) {
  const { matched, prices } = newPrices(context.records, readRule(context));
  return {
    matched,
    changed: prices.filter(({ skipped }) => !skipped).length,
    rows: prices.map(({ before, after, ...row }) => ({ ...row, oldPrice: before, newPrice: after })),
  };
}

const requireManager = requireMember('product.managePrice');

/**
 * The history comes newest first and gives the number of prices instead of the prices themselves.
 * Since map has made a new array, reverse does not disturb the stored order.
 */
export const bulkPriceRoutes = [
  post('bulk-prices/preview', requireManager, preview),
  post('bulk-prices/apply', requireManager, (context) => ({
    changed: applyRule(context.records, readRule(context)).prices.length,
  })),
  get('bulk-prices/history', requireManager, ({ service, records }) =>
    records.bulkPriceChanges
      .all()
      .map(({ prices, ...change }) => ({
        ...change,
        changed: prices.length,
        createdByName: service.nameOf(change.createdBy),
      }))
      .reverse(),
  ),
  post('bulk-prices/history/:id/revert', requireManager, ({ records, param }) =>
    revertChange(records, records.bulkPriceChanges.get(param('id'))),
  ),
];
