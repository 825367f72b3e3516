/*
 * Shows one line of a trade document as a card, with its total, the price it comes from, and how
 * much of it other documents have taken over.
 */
import type { TradeDocumentLine } from '@/data';
import { joinTexts, money, percent, qty, RecordCard } from '@/ui';
import { discountText } from './trade-lines';

type DocumentLineCardProps = {
  line: TradeDocumentLine;
  /** The currency of the document. */
  currency: string;
  /** Whether other documents can take over a part of the line. */
  partial: boolean;
};

export function DocumentLineCard({ line, currency, partial }: DocumentLineCardProps) {
  // A line may be priced in a currency other than the document's, so the unit price uses its own
  // where given, while the total uses the document's.
  const { description, quantity, unitCode, unitPrice, priceCurrency, taxRate } = line;
  const amount = qty(quantity, unitCode);
  return (
    <RecordCard
      title={description}
      amount={money(line.lineTotal, currency)}
      lines={[
        joinTexts(
          `${amount} × ${money(unitPrice, priceCurrency ?? currency)}`,
          discountText(line, currency),
          `KDV ${percent(taxRate)}`,
        ),
        partial &&
          Number(line.processedQuantity) > 0 &&
          joinTexts(
            `Aktarılan ${qty(line.processedQuantity)}`,
            `kalan ${qty(line.remainingQuantity, unitCode)}`,
          ),
      ]}
    />
  );
}
