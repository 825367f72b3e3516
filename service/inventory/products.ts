/*
 * Keeps the product cards: lists and shows them with stock, tags and main image, opens and changes
 * them, and finds the product behind a scanned code or a printed label. Stock figures aren't part
 * of the card; productView gathers them on reading, and the list filters rely on the fields that
 * it adds. This module and product-groups import from each other, so neither may call the other's
 * functions while it is still loading.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import type { ProductVariant } from '@/data/api/inventory/products';
import {
  AppError,
  barcodeLookupQuerySchema,
  createProductRequestSchema,
  type createUnitRequestSchema,
  type ProductStatus,
  productListQuerySchema,
  resolveProductQrRequestSchema,
  updateProductRequestSchema,
} from '@/domain';
import { takeNumber } from '../company/numbering';
import { invalidField } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { primaryImageOf } from './product-files';
import { groupOf } from './product-groups';
import { shortageOf, stockBalances, stockOf } from './stock-balances';

const mayViewCost = ['product.viewCost', 'stock.viewCost'] as const;

export type Unit = z.output<typeof createUnitRequestSchema>;

export type Product = z.output<typeof createProductRequestSchema> & {
  /**
   * Set even if the request had none: newProduct then takes the next number.
   */
  code: string;
  status: ProductStatus;
  variants: ProductVariant[];
};

/** What tells single pieces or batches of a variant apart. */
export type Lot = { productId: string; variantId: string; lotCode: string; expiryDate?: string };
export type Serial = { productId: string; variantId: string; serialNumber: string };

/**
 * What is passed in more overrides the defaults, which is how isDefault and attributes get in. A
 * barcode becomes the one entry of barcodes and is marked primary; without it the list is empty.
 */
export const createVariant = (
  sku: string,
  { barcode, ...more }: Partial<ProductVariant> & { barcode?: string } = {},
): ProductVariant => ({
  id: randomUUID(),
  sku,
  isDefault: false,
  isActive: true,
  barcodes: barcode ? [{ id: randomUUID(), barcode, isPrimary: true }] : [],
  ...more,
});

/** A product is found by its name, its code and whatever stands on its variants. */
export const searchedTexts = ({ name, code, variants }: Pick<Product, 'name' | 'code' | 'variants'>) => [
  name,
  code,
  ...variants.flatMap(({ sku, barcodes }) => [sku, ...barcodes.map(({ barcode }) => barcode)]),
];

function productView(product: Stored<Product>, { records, can }: MemberContext) {
  // tagIds is taken out to be sent as tags instead. The purchase price is taken out too and goes
  // back in only for members who may see costs.
  const { tagIds, defaultPurchasePrice, ...card } = product;
  const isStocked = product.type === 'STOCKED';
  // Stays null for a product that isn't stocked, and the three stock fields pass that null on. A
  // stocked product with nothing left shows "0" instead, so the two cases can be told apart.
  const stock = isStocked ? stockOf(records, product.id) : null;
  return {
    ...card,
    primaryImageFileAssetId: primaryImageOf(records, product.id),
    tags: tagIds.map((id) => ({ id })),
    trackInventory: isStocked,
    stockOnHand: stock && String(stock.onHand),
    stockAvailable: stock && String(stock.available),
    stockReserved: stock && String(stock.reserved),
    warehouseIds: stockBalances(records, product.id).flatMap((balance) =>
      balance.onHand === 0 ? [] : [balance.warehouseId],
    ),
    isLowStock: shortageOf(records, product).isLow,
    defaultPurchasePrice: can(mayViewCost) ? defaultPurchasePrice : null,
  };
}

/** A new card with its first variant, which holds the barcode. */
export function newProduct(
  records: CompanyRecords,
  { primaryBarcode: barcode, ...request }: z.output<typeof createProductRequestSchema>,
): Product {
  // The barcode is compared with lot codes and serial numbers too, since lookUp searches all three
  // together. The check stands before takeNumber, so a refused barcode uses up no product number.
  if (barcode && codesOf(records).some(({ code }) => code === barcode)) {
    throw new AppError('ALREADY_EXISTS', `"${barcode}" barkodu başka bir üründe kullanılıyor.`, 409);
  }
  const code = request.code ?? takeNumber(records, 'PRODUCT');
  return {
    ...request,
    code,
    status: 'ACTIVE',
    variants: [createVariant(code, { barcode, isDefault: true })],
  };
}

/** Everything that a scanned code stands for. */
function codesOf({ products, lots, serials }: CompanyRecords) {
  const barcodes = products
    .all()
    .flatMap(({ id: productId, variants }) =>
      variants.flatMap(({ id: variantId, barcodes }) =>
        barcodes.map(({ barcode: code }) => ({ code, matchKind: 'BARCODE', productId, variantId })),
      ),
    );
  // The order counts, because lookUp takes the first match: barcodes go before lots, and lots
  // before serial numbers. Lots and serial numbers bring their record along for the answer.
  return [
    ...barcodes,
    ...lots.all().map((lot) => ({ ...lot, code: lot.lotCode, matchKind: 'LOT', lot })),
    ...serials.all().map((serial) => ({ ...serial, code: serial.serialNumber, matchKind: 'SERIAL', serial })),
  ];
}

function lookUp({ records, query }: MemberContext) {
  const { barcode } = query(barcodeLookupQuerySchema);
  const matches = codesOf(records).filter(({ code }) => code === barcode);
  const [match] = matches;
  if (!match) return { outcome: 'NOT_FOUND' };
  // Several matches within one product aren't ambiguous; the first of them decides the kind and
  // the variant.
  if (matches.some(({ productId }) => productId !== match.productId)) return { outcome: 'AMBIGUOUS' };

  const { id, status } = records.products.get(match.productId);
  // The nulls give the answer the same shape for a plain barcode; a match that has a lot or serial
  // overrides them.
  const { matchKind, variantId, lot, serial } = { lot: null, serial: null, ...match };
  return { outcome: 'FOUND', matchKind, product: { id, status, variant: { id: variantId }, lot, serial } };
}

/** The product whose variant a printed label names. Others have their barcode or code in a QR code. */
function readLabel({ records, body }: MemberContext) {
  const { code } = body(resolveProductQrRequestSchema);
  // A code fits if it equals one of the searched texts or contains the id of a variant, so a label
  // may carry more text around that id. Unlike lookUp, this doesn't search lots and serial
  // numbers.
  const [product, ...others] = records.products
    .all()
    .filter((one) => searchedTexts(one).includes(code) || one.variants.some(({ id }) => code.includes(id)));
  if (others.length > 0) return { outcome: 'AMBIGUOUS' };
  return { outcome: product ? 'FOUND' : 'NOT_FOUND', productId: product?.id ?? null };
}

/** Refuses another currency where prices would stay that whoever edits the card doesn't see there. */
function changesOf(context: MemberContext, product: Stored<Product>) {
  const changes = context.body(updateProductRequestSchema);
  const { currency, defaultPurchasePrice } = product;
  // Sending the present currency again is no change and passes without the checks below.
  if (!changes.currency || changes.currency === currency) return changes;
  // Prices are bare amounts in the card's currency: a variant's 2350 in TRY would turn into 2350
  // in USD. The card itself doesn't show these prices, so they block the change for everyone.
  const ofVariants = Object.values(groupOf(context.records, product).prices).some(
    ({ salePrice, purchasePrice }) => salePrice || purchasePrice,
  );
  // A purchase price on the card blocks the change only for members who may not see it; the others
  // have it before them when they edit the currency. If both reasons hold, the message names the
  // variants.
  if (ofVariants || (defaultPurchasePrice && !context.can(mayViewCost))) {
    const prices = ofVariants ? 'Varyantların fiyatları' : 'Alış fiyatı';
    throw invalidField('currency', `${prices} ${currency} cinsinden; para birimi değiştirilemez.`);
  }
  return changes;
}

export const productRoutes = [
  get('price-lists/level-names', requireMember(), ({ records }) => ({ names: records.priceLevelNames })),
  ...resource('products', {
    collection: ({ products }) => products,
    view: productView,
    can: { read: 'product.view', create: 'product.create', update: 'product.update' },
    query: productListQuerySchema,
    unique: 'code',
    // newProduct only builds the record, after its barcode check, and returns it.
    create: ({ records, body }) => newProduct(records, body(createProductRequestSchema)),
    update: changesOf,
    search: searchedTexts,
    filters: {
      // The filters work on the result of productView, where tagIds has already become tags.
      tagId: ({ tags }, tagId) => tags.some(({ id }) => id === tagId),
      warehouseId: ({ warehouseIds }, id) => warehouseIds.includes(id),
      // Asked for false, this finds the products that aren't low instead of leaving the list
      // unfiltered.
      lowStock: ({ isLowStock }, low) => isLowStock === low,
    },
  }),
  get('products/barcode-lookup', requireMember('product.view'), lookUp),
  post('products/qr/resolve', requireMember('product.view'), readLabel),
];
