import { roundHalfUp } from '@/lib';
import { invalid } from '../http';
import { COST_DIGITS } from '../money';
import type { CompanyRecords } from '../records';
import { defaultVariantId, type NewLine } from './stock';

/** How many of a product's base unit another one holds, such as the pieces of a box. */
export type UnitConversion = { productId: string; unitId: string; factor: number };

type EnteredLine = Omit<NewLine, 'locationId'> & { unitId: string; expiryDate?: string };

/**
 * Turns a line as somebody has written it down into one to book: in the base unit, and with batches
 * and serial numbers that the product's card knows from then on.
 */
export function enteredLine(records: CompanyRecords, { unitId, expiryDate, ...line }: EnteredLine): NewLine {
  const product = records.products.get(line.productId);
  const { id: productId, name, baseUnitId } = product;
  const conversion = records.unitConversions
    .with('productId', productId)
    .find((one) => one.unitId === unitId);
  const factor = unitId === baseUnitId ? 1 : conversion?.factor;
  if (!factor) throw invalid(`${name}: bu birim ürün için tanımlı değil.`);
  const quantity = roundHalfUp(factor * Number(line.quantity), 6);

  const { lotCode, serialNumbers = [], direction } = line;
  const variantId = line.productVariantId ?? defaultVariantId(product);
  if (product.isSerialTracked && new Set(serialNumbers).size !== quantity) {
    throw invalid(`${name}: ${quantity} adet için ${serialNumbers.length} seri numarası girildi.`);
  }
  const isKnown = (codes: readonly { productId: string }[]) =>
    codes.some((one) => one.productId === productId);
  if (direction === 'IN') {
    if (lotCode && !isKnown(records.lots.with('lotCode', lotCode)))
      records.lots.create({ productId, variantId, lotCode, expiryDate });
    for (const serialNumber of serialNumbers)
      if (!isKnown(records.serials.with('serialNumber', serialNumber)))
        records.serials.create({ productId, variantId, serialNumber });
  }
  return {
    ...line,
    quantity: String(quantity),
    unitCost: line.unitCost && (Number(line.unitCost) / factor).toFixed(COST_DIGITS),
  };
}
