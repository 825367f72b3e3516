/*
 * Shows a document's sums as labelled rows, formatted with two decimals in its currency. Rows for
 * discount and withholding appear only above zero.
 */
import type { TradeTotals } from '@/domain';
import { KeyValue, money, Panel } from '@/ui';

/** An amount of the totals; a dash while a line can't be read. */
export const totalText = (amount: number, currency: string) =>
  money(Number.isNaN(amount) ? null : amount.toFixed(2), currency);

type TotalsPanelProps = { totals: TradeTotals; currency: string };

/** What the lines come to. */
export function TotalsPanel({ totals, currency }: TotalsPanelProps) {
  const { subtotal, discountTotal, taxTotal, withholdingTotal, grandTotal } = totals;
  const amount = (value: number) => totalText(value, currency);
  // NaN > 0 is false, so an unreadable line hides the two optional rows while the other three show
  // a dash. Withholding comes as a positive number and gets its minus sign here, as text.
  return (
    <Panel>
      <KeyValue sum label="Ara toplam" value={amount(subtotal)} />
      {discountTotal > 0 && <KeyValue sum label="İskonto" value={amount(discountTotal)} />}
      <KeyValue sum label="KDV" value={amount(taxTotal)} />
      {withholdingTotal > 0 && <KeyValue sum label="Tevkifat" value={`−${amount(withholdingTotal)}`} />}
      <KeyValue sum label="Genel toplam" value={amount(grandTotal)} emphasize />
    </Panel>
  );
}
