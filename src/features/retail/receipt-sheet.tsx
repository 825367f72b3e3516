/*
 * Shows a finished sale as a receipt, with its lines, totals, means of payment and, if it was
 * cancelled, the reason. Amounts are shown as the sale holds them and nothing is added up again.
 * Below them are the ways on: to the invoice, if the user has a way there, and to cancelling, for
 * a sale that still stands and a user with the right to manage the till. Cancelling itself is left
 * to onCancel.
 */
import { Permission, usePermissions } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { BottomSheet, Button, joinTexts, KeyValue, money, Notice, percent, qty, ReportRow } from '@/ui';
import type { RetailSale } from './retail-api';

type ReceiptSheetProps = { sale: RetailSale; onClose: () => void; onCancel: () => void };

export function ReceiptSheet({ sale, onClose, onCancel }: ReceiptSheetProps) {
  // There may be no way to the invoice for this user, and then its button isn't drawn.
  const openInvoice = useWayTo()(`/finance/trade/${sale.tradeDocumentId}`);
  const { can } = usePermissions();
  // The keys are the labels and their order is that of the rows. Amounts of zero are left out, so
  // a sale paid by card with '0.00' in cash has no cash row.
  const paid = { Nakit: sale.cashAmount, Kart: sale.cardAmount, 'Para üstü': sale.changeAmount };
  return (
    <BottomSheet
      visible
      title={`Fiş ${sale.documentNumber}`}
      onClose={onClose}
      footer={
        <>
          {openInvoice && (
            <Button
              label="Faturayı aç"
              variant="secondary"
              onPress={() => {
                // The sheet is closed first, so that it doesn't stay open over the invoice.
                onClose();
                openInvoice();
              }}
            />
          )}
          {!sale.cancelled && can(Permission.RETAIL_MANAGE) && (
            <Button label="Satışı iptal et" variant="quietDanger" onPress={onCancel} />
          )}
        </>
      }
    >
      {sale.lines.map(({ description, quantity, unitPriceGross, discountRate, lineTotal }, index) => (
        <ReportRow
          // A receipt never changes, and may hold a product twice.
          key={String(index)}
          title={description}
          subtitle={joinTexts(
            `${qty(quantity)} × ${money(unitPriceGross)}`,
            Number(discountRate) > 0 && `${percent(discountRate)} isk.`,
          )}
          amount={money(lineTotal)}
        />
      ))}
      <KeyValue sum label="Ara toplam" value={money(sale.subtotal)} />
      <KeyValue sum label="KDV" value={money(sale.taxTotal)} />
      <KeyValue sum label="Toplam" value={money(sale.total)} emphasize />
      {Object.entries(paid).map(
        ([label, amount]) =>
          Number(amount) > 0 && <KeyValue sum key={label} label={label} value={money(amount)} />,
      )}
      {sale.cancelReason && <Notice tone="warning">{`İptal nedeni: ${sale.cancelReason}`}</Notice>}
    </BottomSheet>
  );
}
