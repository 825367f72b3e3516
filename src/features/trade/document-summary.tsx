/*
 * Lays out a trade document as a panel of labelled figures, from the account and dates through the
 * taxes down to the total and what is settled of it. Amounts pass through one formatter bound to
 * the document's currency. Values that don't apply are handed to the lists as false or undefined,
 * while the withholding and settlement rows are left out by conditions of their own.
 */
import { isReceivable, remainingOf, useWaitingPayments } from '@/business/settlement';
import type { TradeDocument } from '@/data';
import { type DecimalString, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { date, KeyValue, KeyValues, money, Panel, percent } from '@/ui';
import { rateText } from './rate-text';

/** What a document is about, and what it comes to. */
export function DocumentSummary({ document }: { document: TradeDocument }) {
  const { kind, currency, withholdingRate, taxBreakdown } = document;
  const { dueDateLabel } = TRADE_DOCUMENT_KIND_META[kind];
  const amount = (value: DecimalString | number) => money(value, currency);
  // Totals are decimal strings, and '0.00' is truthy as a string, so the comparison needs a
  // number. The flag also picks the label of the total: the payable amount with withholding, the
  // grand total without.
  const hasWithholding = Number(document.withholdingTotal) > 0;
  // Null means that the paid and remaining rows are hidden. A remainder of zero still shows them,
  // because the check below is against null and not for a falsy value.
  const remaining = remainingOf(document);
  const waiting = useWaitingPayments(document);

  return (
    <Panel>
      <KeyValues
        values={{
          Cari: document.currentAccountName,
          Tarih: date(document.documentDate),
          [dueDateLabel]: document.dueDate && date(document.dueDate),
          Depo: document.warehouseName,
          Kur: rateText(document),
          'Ara toplam': amount(document.subtotal),
          İskonto: Number(document.discountTotal) > 0 && amount(document.discountTotal),
        }}
      />
      {taxBreakdown.length > 1 ? (
        taxBreakdown.map(({ rate, tax }) => (
          <KeyValue key={rate} label={`KDV ${percent(rate)}`} value={amount(tax)} />
        ))
      ) : (
        <KeyValue label="KDV" value={amount(document.taxTotal)} />
      )}
      {hasWithholding && (
        <KeyValue label={`Tevkifat (${withholdingRate})`} value={`−${amount(document.withholdingTotal)}`} />
      )}
      <KeyValue
        label={hasWithholding ? 'Ödenecek tutar' : 'Genel toplam'}
        value={amount(document.grandTotal)}
        emphasize
      />
      {remaining !== null && (
        <>
          <KeyValue
            label={isReceivable(kind) ? 'Tahsil edilen' : 'Ödenen'}
            value={amount(document.paidAmount)}
          />
          <KeyValue label="Kalan" value={amount(remaining)} />
        </>
      )}
      <KeyValues
        values={{
          'Gönderilmeyi bekleyen': Number(waiting) > 0 && amount(waiting),
          'Harici belge no': document.externalNumber,
          Not: document.notes,
          'İptal nedeni': document.cancelReason,
        }}
      />
    </Panel>
  );
}
