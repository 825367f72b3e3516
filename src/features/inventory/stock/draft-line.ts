import { addOne, newLineKey, serialNumbersIn } from '@/business/lines/lines';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { BAD_DATE, isIsoDate } from '@/ui';

/** A line of a stock document that is being written. */
export type DraftLine = {
  key: string;
  productId: string;
  productName: string;
  productVariantId: string;
  /** Tells the variants of one product apart; empty where there is but one. */
  sku: string;
  quantity: string;
  unitId: string;
  /** The unit that stock is kept in. */
  baseUnitId: string;
  /** Whether batches or single pieces of the product are told apart. */
  isTracked: boolean;
  lotCode: string;
  expiryDate: string;
  /** Separated by commas or line breaks. */
  serialNumbers: string;
  unitCost: string;
  note: string;
  /** In the base unit; missing for what keeps no stock. */
  available?: string;
};

export function lineFromPick(pick: ProductPick, quantity = '1'): DraftLine {
  const { id, code, name, variants, baseUnitId, stockAvailable, ...product } = pick.product;
  const variant = variants.find((one) => one.id === pick.variantId) ?? variants[0];
  return {
    key: newLineKey(),
    productId: id,
    productName: `${code} — ${name}`,
    productVariantId: pick.variantId,
    sku: variants.length > 1 ? (variant?.sku ?? '') : '',
    quantity,
    unitId: pick.unitId ?? baseUnitId,
    baseUnitId,
    isTracked: product.isLotTracked || product.isSerialTracked || product.trackExpiry,
    lotCode: pick.lotCode ?? '',
    expiryDate: '',
    serialNumbers: pick.serialNumber ?? '',
    unitCost: '',
    note: '',
    available: stockAvailable,
  };
}

/**
 * Adds one of what was picked: to the line that has the same variant, unit and lot already, or as a
 * line of its own. Pieces with serial numbers stand apart.
 */
export function addPick(pick: ProductPick) {
  const picked = lineFromPick(pick);
  return addOne(
    picked,
    ({ productVariantId, unitId, lotCode, serialNumbers }) =>
      productVariantId === picked.productVariantId &&
      unitId === picked.unitId &&
      lotCode === picked.lotCode &&
      !serialNumbers &&
      !picked.serialNumbers,
  );
}

/** What stands in the way of a save, by the field where it is told. */
export function lineProblems(lines: readonly DraftLine[]): Record<string, string> {
  if (lines.length === 0) return { lines: 'En az bir satır gerekli.' };
  const problems: Record<string, string> = {};
  for (const [index, { productId, unitId, quantity, expiryDate }] of lines.entries()) {
    const position = index + 1;
    if (!productId || !unitId) {
      problems[`lines.${index}.quantity`] = `${position}. satırda ürün veya birim eksik.`;
    } else if (!(Number(quantity) > 0)) {
      problems[`lines.${index}.quantity`] = `${position}. satırın miktarı sıfırdan büyük olmalı.`;
    }
    if (expiryDate && !isIsoDate(expiryDate)) problems[`lines.${index}.expiryDate`] = BAD_DATE;
  }
  return problems;
}

/** The part of a line that every stock document sends. */
export const movedGoods = ({ serialNumbers, ...line }: DraftLine) => ({
  productId: line.productId,
  productVariantId: line.productVariantId,
  quantity: line.quantity,
  unitId: line.unitId,
  lotCode: line.lotCode,
  serialNumbers: serialNumbersIn(serialNumbers),
});
