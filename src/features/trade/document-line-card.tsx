import type { TradeDocumentLine } from '@/data';
import { joinTexts, money, qty, RecordCard, Strong } from '@/ui';

type DocumentLineCardProps = {
  line: TradeDocumentLine;
  /** The currency of the document. */
  currency: string;
  /** Whether other documents can take over a part of the line. */
  partial: boolean;
};

export function DocumentLineCard({ line, currency, partial }: DocumentLineCardProps) {
  const { description, quantity, unitCode, unitPrice, priceCurrency, discountRate, taxRate } = line;
  const amount = [qty(quantity), unitCode].filter(Boolean).join(' ');
  return (
    <RecordCard
      title={description}
      badge={<Strong>{money(line.lineTotal, currency)}</Strong>}
      lines={[
        joinTexts(
          `${amount} × ${money(unitPrice, priceCurrency ?? currency)}`,
          Number(discountRate) > 0 && `%${qty(discountRate)} isk.`,
          `KDV %${qty(taxRate)}`,
        ),
        partial &&
          Number(line.processedQuantity) > 0 &&
          joinTexts(`Aktarılan ${qty(line.processedQuantity)}`, `kalan ${qty(line.remainingQuantity)}`),
      ]}
    />
  );
}
