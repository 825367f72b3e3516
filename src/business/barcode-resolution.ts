import { apiClient, inventory, type ProductRecord, type ProductVariant } from '@/data';
import { barcodeLookupQuerySchema, olmaroneQrPayloadSchema, type ProductStatus } from '@/domain';
import { plainLetters } from '@/lib';

/** A product with the variant that the code names. */
export type BarcodeMatch = { product: ProductRecord; variantId: string };

export type BarcodeResolution =
  | (BarcodeMatch & {
      kind: 'found';
      /** Whether the product is out of use, though it may still be chosen. */
      passive: boolean;
      /** What the service found the code to be; null when only the search knew it. */
      matchKind: string | null;
      lotCode?: string | null;
      serialNumber?: string | null;
    })
  | { kind: 'multiple'; code: string; matches: BarcodeMatch[] }
  | { kind: 'ambiguous' | 'archived' | 'not-found'; code: string };

type BarcodeLookup = {
  outcome: string;
  matchKind?: string | null;
  product?: {
    id: string;
    status: ProductStatus;
    variant: { id: string };
    lot?: { lotCode: string } | null;
    serial?: { serialNumber: string } | null;
  } | null;
};

/**
 * The code as it was read, and as the product may have it. Only some scanners send the zero that makes an
 * EAN-13 code of a UPC-A one, and a phone whose keyboard is set to Turkish makes "*" of their hyphens.
 */
export const readingsOf = (code: string): ReadonlySet<string> =>
  new Set([
    code,
    code.replaceAll('*', '-'),
    code.replace(/^\d{12}$/, '0$&'),
    code.replace(/^0(?=\d{12}$)/, ''),
  ]);

/**
 * Asks for the code in each of its readings until one is known. Otherwise the first answer holds. The QR code of
 * one of the company's own labels is asked for by the SKU of its variant, which every lookup knows.
 */
export async function askForCode<Answer>(
  scanned: string,
  ask: (reading: string) => Promise<Answer>,
  isKnown: (answer: Answer) => boolean,
): Promise<Answer> {
  const code = (await skuOnLabel(scanned)) ?? scanned;
  const asRead = await ask(code);
  if (isKnown(asRead)) return asRead;
  const [, ...others] = readingsOf(code);
  for (const reading of others) {
    const answer = await ask(reading);
    if (isKnown(answer)) return answer;
  }
  return asRead;
}

/** The product that a scanned or typed code stands for. */
export async function resolveBarcode(scanned: string, signal?: AbortSignal): Promise<BarcodeResolution> {
  const labelled = variantOnLabel(scanned);
  if (labelled) return resolveLabel(scanned, labelled);
  return askForCode(
    scanned.trim(),
    (code) => resolve(code, signal),
    ({ kind }) => kind !== 'not-found',
  );
}

/**
 * The service knows barcodes, lots and serial numbers; what it doesn't know may still be the code or SKU
 * of a product, which a search finds.
 */
async function resolve(code: string, signal?: AbortSignal): Promise<BarcodeResolution> {
  // Such as the address in some QR code: too long for any barcode, and the service would refuse it.
  const query = barcodeLookupQuerySchema.safeParse({ barcode: code }).data;
  if (!query) return { kind: 'not-found', code };

  const loadProduct = (id: string) => inventory.products.get(id).fetch({ signal });
  const lookup = await apiClient.get<BarcodeLookup>('products/barcode-lookup', { query, signal });
  if (lookup.outcome === 'AMBIGUOUS') return { kind: 'ambiguous', code };
  if (lookup.outcome === 'FOUND' && lookup.product) {
    const { id, status, variant, lot, serial } = lookup.product;
    if (status === 'ARCHIVED') return { kind: 'archived', code };
    return {
      kind: 'found',
      product: await loadProduct(id),
      variantId: variant.id,
      passive: status === 'PASSIVE',
      matchKind: lookup.matchKind ?? null,
      lotCode: lot?.lotCode ?? null,
      serialNumber: serial?.serialNumber ?? null,
    };
  }

  const { items } = await inventory.products.list({ search: code, pageSize: 10 }).fetchPage(1, { signal });
  const products = await Promise.all(items.map(({ id }) => loadProduct(id)));
  const byBarcode = matchesIn(products, (product) => variantWithBarcode(product, code));
  const matches = byBarcode.length > 0 ? byBarcode : matchesIn(products, (product) => named(product, code));

  const [match] = matches;
  if (!match) return { kind: 'not-found', code };
  if (matches.length > 1) return { kind: 'multiple', code, matches };
  return { kind: 'found', ...match, passive: match.product.status === 'PASSIVE', matchKind: null };
}

/** The variant that the QR code of a product label names. */
export function variantOnLabel(code: string): string | undefined {
  try {
    return olmaroneQrPayloadSchema.safeParse(JSON.parse(code)).data?.id;
  } catch {
    return undefined;
  }
}

/** What people call a code: that of a label is no text to read. */
export const nameOfCode = (code: string) => (variantOnLabel(code) ? 'QR etiketi' : code);

/** The SKU of that variant; nothing for any other code. */
async function skuOnLabel(code: string): Promise<string | undefined> {
  const variantId = variantOnLabel(code);
  const found = variantId ? await resolveLabel(code, variantId) : undefined;
  return found?.kind === 'found' ? found.product.variants.find(({ id }) => id === variantId)?.sku : undefined;
}

async function resolveLabel(code: string, variantId: string): Promise<BarcodeResolution> {
  const { productId } = await inventory.productQr.resolve({ code });
  if (!productId) return { kind: 'not-found', code };
  const product = await inventory.products.get(productId).fetch();
  if (product.status === 'ARCHIVED') return { kind: 'archived', code };
  return { kind: 'found', product, variantId, passive: product.status === 'PASSIVE', matchKind: null };
}

const matchesIn = (
  products: ProductRecord[],
  variantOf: (product: ProductRecord) => ProductVariant | undefined,
) =>
  products.flatMap((product): BarcodeMatch[] => {
    const variant = variantOf(product);
    return variant ? [{ product, variantId: variant.id }] : [];
  });

const variantWithBarcode = ({ variants }: ProductRecord, code: string) =>
  variants.find(({ barcodes }) => barcodes.some(({ barcode }) => barcode === code));

/** Codes are written in plain capitals, so that "kb-ceviz" means KB-CEVIZ. */
const folded = (text: string) => plainLetters(text).toLowerCase();

/** The variant of a product that has the code as its own or as an SKU, however it is written. */
function named(product: ProductRecord, code: string): ProductVariant | undefined {
  const isCode = (text: string) => folded(text) === folded(code);
  return isCode(product.code) ? defaultVariantOf(product) : product.variants.find(({ sku }) => isCode(sku));
}

/** What is meant by a product when nobody has named a variant. */
export const defaultVariantOf = ({ variants }: Pick<ProductRecord, 'variants'>): ProductVariant | undefined =>
  variants.find(({ isDefault }) => isDefault) ?? variants[0];
