/*
 * Serves products that come in variants: lists them, shows a card with the stock of each variant,
 * opens new ones, adds variants and changes a variant's prices. The variants are stored with the
 * product, while options and differing prices are stored in productGroups, the prices by variant
 * id. Requests name new variants by SKU, so writing has a fixed order: store the product with its
 * new variants, turn SKUs into ids for the prices, then book the opening stock. Where a product
 * has no group record, groupOf derives one from its variants.
 */
import type { GroupedProduct, GroupedProductSummary, GroupedVariant } from '@/data/api/grouped-products';
import type { ProductVariant } from '@/data/api/inventory/products';
import {
  AppError,
  addGroupedVariantsRequestSchema,
  createGroupedProductRequestSchema,
  createProductRequestSchema,
  type DecimalString,
  groupedProductListQuerySchema,
  updateProductVariantRequestSchema,
  type VariantOption,
} from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { takeNumber } from '../company/numbering';
import { groupedBy } from '../grouped-by';
import type { Sent } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, patch, post, requireMember } from '../route';
import { matching, notFound, now, Page, type Stored } from '../store';
import { createVariant, type Product, searchedTexts } from './products';
import { moveStock } from './stock';
import { stockBalances, stockOf } from './stock-balances';

/**
 * A missing price and null mean the same here: the card's price applies.
 */
type VariantPrices = { salePrice?: DecimalString | null; purchasePrice?: DecimalString | null };

/** What the variants of a product have in common beside its card. */
export type ProductGroup = {
  productId: string;
  /** Also with values that no variant has. */
  options: readonly VariantOption[];
  /** By variant, where they differ from the product's. */
  prices: Readonly<Record<string, VariantPrices>>;
};

/** What tells the variants apart, of a product whose variants were made one by one. */
function optionsOf(variants: readonly ProductVariant[]): VariantOption[] {
  // Variants without attributes, such as the general one, add nothing. Renk Meşe, Renk Ceviz and
  // Renk Beyaz with Yüzey Parlak give two options: Renk with three values and Yüzey with one.
  const values = variants.flatMap(({ attributes }) => Object.entries(attributes ?? {}));
  return groupedBy(values, ([name]) => name).map(([name, entries]) => ({
    name,
    values: [...new Set(entries.map(([, value]) => value))],
  }));
}

/**
 * A derived group is only returned, not stored, so it keeps following the variants until
 * changeGroup writes a record for the product.
 */
export function groupOf(
  { productGroups }: CompanyRecords,
  { id: productId, variants }: Stored<Product>,
): ProductGroup {
  const [group] = productGroups.with('productId', productId);
  return group ?? { productId, options: optionsOf(variants), prices: {} };
}

/** What a variant is sold and bought for: at prices of its own, else at those of the card. */
export function pricesOfVariant(records: CompanyRecords, product: Stored<Product>, variantId = '') {
  const { salePrice, purchasePrice } = groupOf(records, product).prices[variantId] ?? {};
  return {
    salePrice: salePrice ?? product.defaultSalePrice ?? null,
    purchasePrice: purchasePrice ?? product.defaultPurchasePrice ?? null,
  };
}

/**
 * Without a record so far, the change is laid over the derived group, so that the options are
 * stored too when only prices change.
 */
export function changeGroup(
  records: CompanyRecords,
  product: Stored<Product>,
  changes: Partial<ProductGroup>,
) {
  const [group] = records.productGroups.with('productId', product.id);
  if (group) records.productGroups.update(group.id, changes);
  else records.productGroups.create({ ...groupOf(records, product), ...changes });
}

function summaryOf({ records }: MemberContext, product: Stored<Product>): Sent<GroupedProductSummary> {
  const { id, code, name, variants, defaultSalePrice } = product;
  const { options, prices } = groupOf(records, product);
  // Sorted as numbers, because as text 14900 would come before 9800. Inactive variants don't
  // count. One with no price of its own takes the card's, and if that is missing too, it drops
  // out. With the card at 1450 and some variants at 2350, the range runs from 1450 to 2350; with
  // no price at all, both ends are null.
  const salePrices = variants
    .filter(({ isActive }) => isActive)
    .flatMap((variant) => prices[variant.id]?.salePrice ?? defaultSalePrice ?? [])
    .sort((a, b) => Number(a) - Number(b));
  return {
    id,
    code,
    name,
    unitCode: records.units.get(product.baseUnitId).code,
    variantCount: variants.length,
    totalStock: String(stockOf(records, id).onHand),
    minSalePrice: salePrices[0] ?? null,
    maxSalePrice: salePrices.at(-1) ?? null,
    options: [...options],
  };
}

function variantOf(
  { records, can }: MemberContext,
  product: Stored<Product>,
  { id, attributes, sku, barcodes, isDefault, isActive }: ProductVariant,
): Sent<GroupedVariant> {
  // Shows the variant's own prices only. A null salePrice means that the card's applies; a null
  // purchasePrice can also mean that the member may not see costs.
  const { salePrice = null, purchasePrice = null } = groupOf(records, product).prices[id] ?? {};
  const balances = stockBalances(records, product.id, { productVariantId: id });
  // Rounding removes what adding fractions leaves behind, as in 0.1 + 0.2, which gives slightly
  // more than 0.3.
  const total = (quantities: number[]) => String(roundHalfUp(sum(quantities), 6));
  // The default mark alone doesn't make a variant the general one: where variants were listed one
  // by one, the first is the default but has attributes, and it is reported with isDefault false.
  return {
    id,
    isDefault: isDefault && !attributes,
    attributes: attributes ?? {},
    sku,
    barcode: barcodes[0]?.barcode ?? null,
    salePrice,
    purchasePrice: can(['product.viewCost', 'stock.viewCost']) ? purchasePrice : null,
    onHand: total(balances.map(({ onHand }) => onHand)),
    byWarehouse: Object.fromEntries(
      groupedBy(balances, ({ warehouseId }) => warehouseId).map(([warehouseId, there]) => [
        warehouseId,
        total(there.map(({ onHand }) => onHand)),
      ]),
    ),
    isActive,
  };
}

/**
 * The card names the company's warehouses whether or not they hold any of the product, while
 * byWarehouse of a variant has entries only where there is a balance. A reader has to take a
 * missing entry as nothing there.
 */
function cardOf(context: MemberContext, product: Stored<Product>): Sent<GroupedProduct> {
  const { records } = context;
  const { id, code, name, defaultSalePrice = null, variants } = product;
  return {
    id,
    code,
    name,
    unitCode: records.units.get(product.baseUnitId).code,
    defaultSalePrice,
    options: [...groupOf(records, product).options],
    variants: variants.map((variant) => variantOf(context, product, variant)),
    warehouses: records.warehouses.all().map((warehouse) => ({ id: warehouse.id, name: warehouse.name })),
  };
}

function groupedProduct({ records, param }: MemberContext): Stored<Product> {
  const product = records.products.get(param('id'));
  // A product without variants is answered as not found, so callers can count on hasVariants.
  if (!product.hasVariants) throw notFound();
  return product;
}

type NewVariants = ReturnType<typeof addGroupedVariantsRequestSchema.parse>;

/** Makes the variants, each under a SKU of its own. */
function newVariants({ products }: CompanyRecords, { variants }: Pick<NewVariants, 'variants'>) {
  // Holds the SKUs of all products and grows with each variant made, so a SKU given twice in one
  // request is refused like one already in use. Callers run this before they store the product, so
  // a refusal leaves the products as they were.
  const taken = new Set(products.all().flatMap((product) => product.variants.map(({ sku }) => sku)));
  return variants.map(({ sku, attributes, barcode }) => {
    if (taken.has(sku))
      throw new AppError('ALREADY_EXISTS', `"${sku}" SKU başka bir varyantta kullanılıyor.`, 409);
    taken.add(sku);
    return createVariant(sku, { attributes, barcode });
  });
}

/** Books what there is of new variants, in one movement. */
function openStock(records: CompanyRecords, product: Stored<Product>, request: NewVariants) {
  const main = records.warehouses.all().find(({ isMain }) => isMain);
  const warehouseId = request.warehouseId ?? main?.id ?? '';
  // Variants are matched by SKU, so the product passed in must already hold the new ones. A
  // quantity that is missing or zero makes no line. The cost is the variant's own purchase price,
  // else the card's.
  const lines = request.variants.flatMap(({ sku, openingQuantity = '0', purchasePrice }) =>
    Number(openingQuantity) > 0
      ? [
          {
            productId: product.id,
            productVariantId: product.variants.find((variant) => variant.sku === sku)?.id,
            warehouseId,
            direction: 'IN' as const,
            quantity: openingQuantity,
            unitCost: purchasePrice ?? product.defaultPurchasePrice,
          },
        ]
      : [],
  );
  // Without any quantity there is no movement at all, rather than an empty one.
  if (lines.length === 0) return;
  const documentDate = turkishDay(now());
  moveStock(records, { type: 'OPENING', documentDate, description: 'Varyant açılışı', lines });
}

const pricesOf = (product: Stored<Product>, { variants }: NewVariants): ProductGroup['prices'] =>
  Object.fromEntries(
    variants.flatMap(({ sku, salePrice, purchasePrice }) => {
      // Turns the SKU of the request into the id under which prices are kept. A variant with
      // neither price gets no entry and falls back to the card.
      const variant = product.variants.find((made) => made.sku === sku);
      return variant && (salePrice || purchasePrice) ? [[variant.id, { salePrice, purchasePrice }]] : [];
    }),
  );

/** Opens a card with all its variants, after a general one for what is none of them. */
export function createGroup(
  records: CompanyRecords,
  request: ReturnType<typeof createGroupedProductRequestSchema.parse>,
): Stored<Product> {
  const { code: asked, options, variants, warehouseId, ...card } = request;
  // Only a code that was asked for is compared with the others; otherwise the next product number
  // is taken.
  if (asked && records.products.with('code', asked).length > 0) {
    throw new AppError('ALREADY_EXISTS', `"${asked}" başka bir kayıtta kullanılıyor.`, 409);
  }
  const code = asked || takeNumber(records, 'PRODUCT');
  // The general variant comes first and has the card's code as its SKU. The arguments are worked
  // out before create runs, so a SKU already in use stops the request before a product is stored.
  const product = records.products.create({
    ...createProductRequestSchema.parse({ ...card, hasVariants: true }),
    code,
    status: 'ACTIVE',
    variants: [createVariant(code, { isDefault: true }), ...newVariants(records, { variants })],
  });
  const added = { options, variants, warehouseId };
  // Needs the stored product: the group carries its id, and the prices are kept under the ids that
  // its variants got when they were made.
  records.productGroups.create({ productId: product.id, options, prices: pricesOf(product, added) });
  openStock(records, product, added);
  return product;
}

function addVariants(context: MemberContext): Sent<GroupedProduct> {
  const { records, body } = context;
  const { id, variants } = groupedProduct(context);
  const request = body(addGroupedVariantsRequestSchema);
  // Comes before the prices and the stock, which both look for the new variants in the updated
  // product.
  const product = records.products.update(id, { variants: [...variants, ...newVariants(records, request)] });
  const prices = { ...groupOf(records, product).prices, ...pricesOf(product, request) };
  // The options of the request take the place of the former ones, so values that it leaves out are
  // gone from the group. Prices are merged instead: those of earlier variants stay.
  changeGroup(records, product, { options: request.options, prices });
  openStock(records, product, request);
  return cardOf(context, product);
}

function changeVariant(context: MemberContext): Sent<GroupedVariant> {
  const { records, body, param } = context;
  const { id, variants } = groupedProduct(context);
  // Whatever the request holds beside isActive is treated as prices.
  const { isActive, ...prices } = body(updateProductVariantRequestSchema);
  const variant = variants.find((one) => one.id === param('variantId'));
  if (!variant) throw notFound();
  // An omitted isActive keeps the present state, so prices can be changed on their own.
  const changed = { ...variant, isActive: isActive ?? variant.isActive };
  const product = records.products.update(id, {
    variants: variants.map((one) => (one === variant ? changed : one)),
  });
  const group = groupOf(records, product);
  // Laid over the variant's former prices: a request with only a salePrice keeps the
  // purchasePrice. A price stored as null puts the card's back into force.
  changeGroup(records, product, {
    prices: { ...group.prices, [variant.id]: { ...group.prices[variant.id], ...prices } },
  });
  return variantOf(context, product, changed);
}

export const productGroupRoutes = [
  get('product-groups', requireMember('product.view'), (context) => {
    const query = context.query(groupedProductListQuerySchema);
    const grouped = [...context.records.products.with('hasVariants', true)];
    const found = matching(grouped, query, { search: searchedTexts, sortBy: ({ name }) => name });
    return new Page(
      found.map((product) => summaryOf(context, product)),
      query,
    );
  }),
  get('product-groups/:id', requireMember('product.view'), (context) =>
    cardOf(context, groupedProduct(context)),
  ),
  post('product-groups', requireMember('product.create'), ({ records, body }) => {
    const { id } = createGroup(records, body(createGroupedProductRequestSchema));
    return { id };
  }),
  post('product-groups/:id/variants', requireMember('product.update'), addVariants),
  patch('product-groups/:id/variants/:variantId', requireMember('product.managePrice'), changeVariant),
];
