import type { TradeTotals } from '@/domain';
import { KeyValue, money, Panel } from '@/ui';

type TotalsPanelProps = { totals: TradeTotals; currency: string };

/** What the lines come to; a dash while one of them can't be read. */
export function TotalsPanel({ totals, currency }: TotalsPanelProps) {
  const { subtotal, discountTotal, taxTotal, withholdingTotal, grandTotal } = totals;
  const amount = (value: number) => money(Number.isNaN(value) ? null : value.toFixed(2), currency);
  return (
    <Panel>
      <KeyValue label="Ara toplam" value={amount(subtotal)} />
      {discountTotal > 0 && <KeyValue label="İskonto" value={amount(discountTotal)} />}
      <KeyValue label="KDV" value={amount(taxTotal)} />
      {withholdingTotal > 0 && <KeyValue label="Tevkifat" value={`−${amount(withholdingTotal)}`} />}
      <KeyValue label="Genel toplam" value={amount(grandTotal)} emphasize />
    </Panel>
  );
}
