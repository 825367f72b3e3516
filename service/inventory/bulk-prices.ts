import type { z } from 'zod';
import {
  type BulkPriceField,
  type bulkPriceFilterSchema,
  bulkPriceRequestSchema,
  computeBulkPrice,
  type DecimalString,
} from '@/domain';
import { turkishLowerCase, withoutBranch } from '@/lib';
import { conflict, forbidden } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import type { Product } from './products';

type Filter = z.output<typeof bulkPriceFilterSchema>;
type Rule = z.output<typeof bulkPriceRequestSchema>;
type Price = DecimalString | null;
type PriceChange = { productId: string; before: Price; after: DecimalString };

/** A rule that was applied, with what it takes to undo it. */
export type BulkPriceChange = Pick<Rule, 'field' | 'operation' | 'value'> & {
  prices: readonly PriceChange[];
  revertedAt: string | null;
};

/** Under which name the product's card keeps each price. */
const members = {
  PURCHASE: 'defaultPurchasePrice',
  SALE1: 'defaultSalePrice',
  SALE2: 'salePrice2',
  SALE3: 'salePrice3',
} as const;

const priceOf = (product: Product, field: BulkPriceField): Price => product[members[field]] ?? null;
const numberOf = (price: Price) => (price === null ? null : Number(price));

function productsOf(records: CompanyRecords, filter: Filter): Stored<Product>[] {
  const { categoryId, includeSubcategories, brandId, tagId, supplierId, productIds, search } = filter;
  const categories = records.productCategories.all();
  const others = includeSubcategories
    ? withoutBranch(categoryId, categories, ({ parentId }) => parentId)
    : categories.filter(({ id }) => id !== categoryId);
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

/** What the rule makes of each product's price; nothing where it can't be worked out. */
function newPrices(records: CompanyRecords, rule: Rule) {
  const { filter, field, sourceField = field } = rule;
  return productsOf(records, filter).map((product) => {
    const before = priceOf(product, field);
    const price = computeBulkPrice(numberOf(before), numberOf(priceOf(product, sourceField)), rule);
    const after = price === null ? null : String(price);
    return { product, before, after, skipped: price === null || price === numberOf(before) };
  });
}

const setPrice = ({ products }: CompanyRecords, id: string, field: BulkPriceField, price: Price) =>
  products.update(id, { [members[field]]: price ?? undefined });

export function applyRule(records: CompanyRecords, rule: Rule): Stored<BulkPriceChange> {
  const { field, operation, value } = rule;
  const prices = newPrices(records, rule).flatMap(({ product, before, after, skipped }) =>
    after === null || skipped ? [] : [{ productId: product.id, before, after }],
  );
  for (const { productId, after } of prices) setPrice(records, productId, field, after);
  return records.bulkPriceChanges.create({ field, operation, value, prices, revertedAt: null });
}

/** Gives the prices back that nobody has changed since. */
export function revertChange(
  records: CompanyRecords,
  { id, field, prices, revertedAt }: Stored<BulkPriceChange>,
) {
  if (revertedAt) throw conflict('Bu güncelleme zaten geri alındı.');
  const unchanged = prices.filter(({ productId, after }) => {
    const product = records.products.find(productId);
    return product && priceOf(product, field) === after;
  });
  for (const { productId, before } of unchanged) setPrice(records, productId, field, before);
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

function preview(context: MemberContext) {
  const prices = newPrices(context.records, readRule(context));
  return {
    matched: prices.length,
    changed: prices.filter(({ skipped }) => !skipped).length,
    rows: prices.map(({ product: { id, code, name, currency }, before, after, skipped }) => ({
      productId: id,
      code,
      name,
      oldPrice: before,
      newPrice: after,
      currency,
      skipped,
    })),
  };
}

const requireManager = requireMember('product.managePrice');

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
