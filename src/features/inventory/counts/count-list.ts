import { type BarcodeMatch, resolveBarcode } from '@/business/barcode-resolution';
import { extras, inventory, type StockCount } from '@/data';
import type { ProductQrPayload } from '@/domain';
import { turkishLowerCase } from '@/lib';

/** What a line of a count is about. */
export type CountedProduct = { code: string; name: string; unitName?: string };

/** A count with what its lines are about, by their variants. */
export type CountList = StockCount & {
  products: Record<string, CountedProduct>;
  /**
   * The variants that codes stand for, so that a scan needs no answer from the service. An empty text
   * stands for several variants: there the service has to say more.
   */
  codes: Record<string, string>;
};

export const toCountedProduct = ({ product: { code, name } }: BarcodeMatch): CountedProduct => ({
  code,
  name,
});

/** However a product's code is written, it is the same one. */
const codeKey = (code: string) => turkishLowerCase(code.trim());

export const variantWithCode = ({ codes }: CountList, code: string) => codes[codeKey(code)] || undefined;

export function learnCode({ codes }: CountList, code: string, variantId: string): void {
  const key = codeKey(code);
  codes[key] = (codes[key] ?? variantId) === variantId ? variantId : '';
}

/** Such as one that was archived meanwhile. */
const UNKNOWN_PRODUCT: CountedProduct = { code: 'Ürün', name: 'adı bulunamadı' };

/** More lines than these lack a name only where the names can't be read at all. */
const MOST_STRANGERS = 20;

/** Adds what the lines are about and what their products' own codes are, as far as it isn't known yet. */
export async function withProducts(count: StockCount, known?: CountList): Promise<CountList> {
  const list = { ...count, products: known?.products ?? {}, codes: known?.codes ?? {} };
  const unnamed = () => count.lines.filter(({ productVariantId }) => !list.products[productVariantId]);
  if (unnamed().length === 0) return list;

  const stock = await inventory.warehouses.stock(count.warehouseId).fetch();
  for (const { productVariantId, productCode, productName, variantSku, unitName } of stock) {
    const isVariant = variantSku !== productCode;
    list.products[productVariantId] = {
      code: isVariant ? variantSku : productCode,
      name: productName,
      unitName,
    };
    learnCode(list, variantSku, productVariantId);
  }
  // What the warehouse never held was found by a colleague; the text of its label leads to the product.
  const strangers = unnamed().slice(0, MOST_STRANGERS);
  await Promise.all(
    strangers.map(async ({ productVariantId: id }) => {
      const label: ProductQrPayload = { v: 1, t: 'pv', id };
      const found = await resolveBarcode(JSON.stringify(label));
      list.products[id] = found.kind === 'found' ? toCountedProduct(found) : UNKNOWN_PRODUCT;
    }),
  );
  return list;
}

/** Learns the barcodes of what lies in the warehouse, for products without variants. */
export async function learnBarcodes(list: CountList): Promise<void> {
  const { warehouseId } = list;
  const pages = extras.detailedStock({ warehouseId, stock: 'IN_STOCK', pageSize: 200 });
  for (let page = 1, last = 1; page <= last; page += 1) {
    const { items, meta } = await pages.fetchPage(page);
    last = meta.totalPages;
    for (const { code, barcode, variantCount } of items) {
      const variantId = variantCount === 0 && variantWithCode(list, code);
      if (barcode && variantId) learnCode(list, barcode, variantId);
    }
  }
}
