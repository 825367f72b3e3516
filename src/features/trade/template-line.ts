import type { DecimalString } from '@/domain';
import { roundHalfUp } from '@/lib';
import type { LineTemplate } from './templates-api';

type Price = {
  unitPrice: DecimalString;
  /** Turns a price in another currency into the document's. */
  priceRate?: DecimalString | null;
};

/** The price in the currency of the document that the line stands in. */
export const documentPrice = ({ unitPrice, priceRate }: Price): DecimalString =>
  priceRate ? String(roundHalfUp(Number(unitPrice) * Number(priceRate), 4)) : unitPrice;

/** A line of a document as a template keeps it. */
export const toTemplateLine = (line: LineTemplate['lines'][number] & Price) => ({
  productId: line.productId,
  productVariantId: line.productVariantId,
  unitId: line.unitId,
  description: line.description.trim() || '—',
  quantity: line.quantity,
  unitPrice: documentPrice(line),
  discountRate: line.discountRate ?? '0',
  taxRate: line.taxRate ?? '0',
});
