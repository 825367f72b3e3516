import type { BarcodeMatch } from '@/business/barcode-resolution';
import { inventory, type ProductRecord, type StockCount, type WarehouseStockRow } from '@/data';
import type { DecimalString } from '@/domain';
import { turkishLowerCase } from '@/lib';
import { detailedStock } from '../stock/stock-api';

/** What a line of a count is about. */
export type CountedProduct = { productId?: string; code: string; name: string; unitName?: string };

/** What a phone knows of the products that it has counted. */
export type KnownProducts = {
  /** By their variants. */
  products: Record<string, CountedProduct>;
  /**
   * The variants that codes stand for, so that a scan needs no answer from the service. An empty text
   * stands for several variants: there the service has to say more.
   */
  codes: Record<string, string>;
  /** The products whose barcodes are among the codes, by their ids. */
  learned: Record<string, true>;
};

/** A count with what its lines are about. */
export type CountList = StockCount &
  KnownProducts & {
    /** What the books say by now, by variant: a counted line has them as they were then. */
    onHand: Record<string, DecimalString>;
  };

/** Before anything has been read. */
export const nothingKnown = (): KnownProducts => ({ products: {}, codes: {}, learned: {} });

export const toCountedProduct = ({ product: { id, code, name } }: BarcodeMatch): CountedProduct => ({
  productId: id,
  code,
  name,
});

/** However a product's code is written, it is the same one. */
const codeKey = (code: string) => turkishLowerCase(code.trim());

/** The variant that a code stands for, as far as the phone knows. */
export const variantWithCode = ({ codes }: CountList, code: string) => codes[codeKey(code)] || undefined;

export function learnCode({ codes }: CountList, code: string, variantId: string): void {
  const key = codeKey(code);
  codes[key] = (codes[key] ?? variantId) === variantId ? variantId : '';
}

function learnStock(list: CountList, rows: readonly WarehouseStockRow[]): void {
  for (const { productId, productVariantId, productCode, productName, variantSku, unitName } of rows) {
    const isVariant = variantSku !== productCode;
    list.products[productVariantId] = {
      productId,
      code: isVariant ? variantSku : productCode,
      name: productName,
      unitName,
    };
    learnCode(list, variantSku, productVariantId);
  }
}

/** Such as one that a colleague has found, and no warehouse has ever held. */
const UNKNOWN_PRODUCT: CountedProduct = { code: 'Ürün', name: 'adı bulunamadı' };

/**
 * Adds what the lines are about and what their products' own codes are, as far as it isn't known yet, and with
 * `readStock` what there is of them by now.
 */
export async function withProducts(
  count: StockCount,
  { products, codes, learned, onHand = {} }: KnownProducts & Partial<CountList> = nothingKnown(),
  readStock = false,
): Promise<CountList> {
  const list: CountList = { ...count, products, codes, learned, onHand };
  const unnamed = () => count.lines.flatMap(({ productVariantId: id }) => (list.products[id] ? [] : [id]));
  if (unnamed().length === 0 && !readStock) return list;

  const stockOf = (warehouseId: string) => inventory.warehouses.stock(warehouseId).fetch({ fresh: true });
  const stock = await stockOf(count.warehouseId);
  list.onHand = Object.fromEntries(stock.map((row) => [row.productVariantId, row.quantityOnHand]));
  learnStock(list, stock);
  // What this warehouse never held was found by a colleague, and lies in another one as a rule.
  const warehouses = unnamed().length > 0 ? await inventory.warehouses.list().fetch() : [];
  for (const { id } of warehouses) {
    const strangers = unnamed();
    if (id === count.warehouseId || strangers.length === 0) continue;
    const rows = await stockOf(id);
    learnStock(
      list,
      rows.filter(({ productVariantId }) => strangers.includes(productVariantId)),
    );
  }
  for (const id of unnamed()) list.products[id] = UNKNOWN_PRODUCT;
  return list;
}

/** Learns a product's barcodes, apart from those that stand for a box: the user is to hear of one each time. */
export function learnProduct(list: CountList, { variants }: Pick<ProductRecord, 'variants'>): void {
  for (const { id, barcodes } of variants) {
    for (const { barcode, unitId } of barcodes) if (!unitId) learnCode(list, barcode, id);
  }
}

/** Learns the barcodes of all that is counted, also of what the books say there is none of. */
export async function learnBarcodes(list: CountList): Promise<void> {
  const left = new Map<string, string>();
  for (const [variantId, { productId }] of Object.entries(list.products)) {
    if (productId && !list.learned[productId]) left.set(productId, variantId);
  }
  const withVariants: string[] = [];
  const pages = detailedStock({ warehouseId: list.warehouseId, status: 'ALL', pageSize: 200 });
  // Once fewer products are left than pages, they are read one by one.
  for (let page = 1, last = 1; page <= last && left.size > last - page; page += 1) {
    const { items, meta } = await pages.fetchPage(page, { inPassing: true });
    last = meta.totalPages;
    for (const { id, barcode, variantCount } of items) {
      const variantId = left.get(id);
      if (!variantId) continue;
      left.delete(id);
      // The report tells one barcode of each product.
      if (variantCount > 0) withVariants.push(id);
      else {
        if (barcode) learnCode(list, barcode, variantId);
        list.learned[id] = true;
      }
    }
  }
  for (const id of [...left.keys(), ...withVariants]) {
    learnProduct(list, await inventory.products.get(id).fetch({ inPassing: true }));
    list.learned[id] = true;
  }
}
