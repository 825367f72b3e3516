import { combineVariantOptions, type VariantAttributes, type VariantOption, variantSku } from '@/domain';

/** As many variants as one request may bring. */
const MAX_COMBINATIONS = 500;

export const TOO_MANY_COMBINATIONS = `${MAX_COMBINATIONS}’den fazla kombinasyon oluşuyor. Değerleri azaltın.`;

/** Names a combination, whatever the order in which its values were recorded. */
export const combinationKey = (attributes: VariantAttributes) =>
  Object.entries(attributes)
    .map(([name, value]) => `${name}=${value}`)
    .sort()
    .join('|');

/** The values that somebody has typed one after the other. */
export const splitValues = (typed: string) => [
  ...new Set(
    typed
      .split(/[,;\n\r]/)
      .map((value) => value.trim())
      .filter(Boolean),
  ),
];

export type NewVariant = { key: string; attributes: VariantAttributes; sku: string };

/**
 * A variant for every combination of the values that is not known yet; null when there are too many to show.
 * Values that begin alike, such as "Lacivert" and "Lacivert Çizgili", would have one SKU: the later ones are numbered.
 */
export function combineVariants(
  baseCode: string,
  options: readonly VariantOption[],
  known: ReadonlySet<string> = new Set(),
  skus: readonly string[] = [],
): NewVariant[] | null {
  const count = options.reduce((product, { values }) => product * values.length, 1);
  if (count - known.size > MAX_COMBINATIONS) return null;
  const variants = combineVariantOptions(options).map((attributes) => ({
    key: combinationKey(attributes),
    attributes,
    sku: variantSku(baseCode, attributes, options),
  }));
  // Two options of one name, which the service refuses, give the same combination several times.
  const byKey = new Map(variants.map((variant) => [variant.key, variant]));
  const taken = new Set(skus);
  return [...byKey.values()].flatMap((variant) => {
    if (known.has(variant.key)) return [];
    let sku = variant.sku;
    for (let number = 2; taken.has(sku); number += 1) sku = `${variant.sku}-${number}`;
    taken.add(sku);
    return [{ ...variant, sku }];
  });
}

/** "Renk: Siyah, Beyaz · Beden: S, M" */
export const optionsText = (options: readonly VariantOption[]) =>
  options.map(({ name, values }) => `${name}: ${values.join(', ')}`).join(' · ');
