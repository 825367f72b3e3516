import { apiClient, inventory, isRefusal, type ProductRecord, type ProductVariant } from '@/data';
import { barcodeLookupQuerySchema, type ProductStatus, resolveProductQrRequestSchema } from '@/domain';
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

/** What a code names more closely than by its product. The service tells it of the product or beside it. */
type Named = {
  variant?: { id: string };
  lot?: { lotCode: string };
  serial?: { serialNumber: string };
};

type BarcodeLookup = Named & {
  outcome: string;
  matchKind?: string;
  product?: Named & { id: string; status: ProductStatus };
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
 * Asks for the code in each of its readings until one is known; otherwise the first answer holds. There is none for
 * what is too long for a barcode, such as the address in some QR code.
 */
async function askInReadings<Answer>(
  code: string,
  ask: (reading: string) => Promise<Answer>,
  isKnown: (answer: Answer) => boolean,
): Promise<Answer | undefined> {
  if (!barcodeLookupQuerySchema.safeParse({ barcode: code }).success) return undefined;
  const asRead = await ask(code);
  if (isKnown(asRead)) return asRead;
  const [, ...others] = readingsOf(code);
  for (const reading of others) {
    const answer = await ask(reading);
    if (isKnown(answer)) return answer;
  }
  return asRead;
}

/**
 * Asks for a code in whichever reading is known. What isn't may be the QR code of one of the company's own labels:
 * that is asked for by the SKU of its variant, which every lookup knows.
 */
export async function askForCode<Answer>(
  scanned: string,
  ask: (reading: string) => Promise<Answer>,
  isKnown: (answer: Answer) => boolean,
): Promise<Answer | undefined> {
  const answer = await askInReadings(scanned, ask, isKnown);
  if (answer !== undefined && isKnown(answer)) return answer;
  const labelled = await resolveLabel(scanned);
  // Whoever doesn't know the barcode of a box mustn't take it for one piece.
  if (labelled.kind !== 'found' || variantWithBarcode(labelled.product, scanned)) return answer;
  const variant = labelled.product.variants.find(({ id }) => id === labelled.variantId);
  return variant ? ask(variant.sku) : answer;
}

/** The product that a scanned or typed code stands for. */
export async function resolveBarcode(scanned: string, signal?: AbortSignal): Promise<BarcodeResolution> {
  const code = scanned.trim();
  const isKnown = ({ kind }: BarcodeResolution) => kind !== 'not-found';
  const found = await askInReadings(code, (reading) => resolve(reading, signal), isKnown);
  return found && isKnown(found) ? found : resolveLabel(code);
}

/**
 * The service knows barcodes, lots and serial numbers; what it doesn't know may still be the code or SKU
 * of a product, which a search finds.
 */
async function resolve(code: string, signal?: AbortSignal): Promise<BarcodeResolution> {
  const query = barcodeLookupQuerySchema.parse({ barcode: code });
  const loadProduct = (id: string) => inventory.products.get(id).fetch({ signal });
  const lookup = await apiClient.get<BarcodeLookup>('products/barcode-lookup', { query, signal });
  if (lookup.outcome === 'AMBIGUOUS') return { kind: 'ambiguous', code };
  if (lookup.outcome === 'FOUND' && lookup.product) {
    const { id, status, variant, lot, serial } = { ...lookup, ...lookup.product };
    if (status === 'ARCHIVED') return { kind: 'archived', code };
    const product = await loadProduct(id);
    return {
      kind: 'found',
      product,
      variantId: variant?.id ?? defaultVariantOf(product)?.id ?? '',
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

/** The id in the QR code of a product label, whatever else stands there: mostly that of a variant. */
export const variantOnLabel = (code: string): string | undefined =>
  /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/i.exec(code)?.[0].toLowerCase();

/** What people call a code: that of a label is no text to read. */
export const nameOfCode = (code: string) => (variantOnLabel(code) ? 'QR etiketi' : code);

/** What a printed label stands for. Only the service can read its text, which goes there as it was scanned. */
async function resolveLabel(code: string): Promise<BarcodeResolution> {
  const request = resolveProductQrRequestSchema.safeParse({ code }).data;
  const label = request && (await inventory.productQr.resolve(request).catch(asUnknown));
  if (label?.outcome === 'AMBIGUOUS') return { kind: 'ambiguous', code };
  if (!label?.productId) return { kind: 'not-found', code };
  const product = await inventory.products.get(label.productId).fetch();
  const { status, variants } = product;
  if (status === 'ARCHIVED') return { kind: 'archived', code };
  const [variant] = variants.length > 1 ? variants.filter(({ id }) => id === variantOnLabel(code)) : variants;
  if (!variant)
    return { kind: 'multiple', code, matches: variants.map(({ id }) => ({ product, variantId: id })) };
  return { kind: 'found', product, variantId: variant.id, passive: status === 'PASSIVE', matchKind: null };
}

/** The service may refuse what is no label, or whoever may not look for products. */
function asUnknown(error: unknown): undefined {
  if (!isRefusal(error)) throw error;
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
