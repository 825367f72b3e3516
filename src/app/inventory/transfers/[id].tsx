/*
 * Shows one stock transfer with links to its source and destination movements and, where allowed,
 * a way to undo it. Undoing goes through the movements API: `reversible` holds the source movement
 * id to reverse, not a yes or no. It is null unless the transfer is COMPLETED, carries `undoing`
 * and the user holds STOCK_REVERSE. The same value decides whether the action is offered, and the
 * dialog needs it together with `isReversing`.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { UndoAction } from '@/business/undo-action';
import { inventory, Permission, type StockTransferRecord, usePermissions } from '@/data';
import { TransferBadge } from '@/features/inventory/stock/transfer-badge';
import { useWarehouseName } from '@/features/inventory/use-goods';
import { date, KeyValue, LinkRow, Panel, RecordRoute, RecordScreen } from '@/ui';

export default function TransferDetailScreen() {
  return (
    <RecordRoute read={inventory.transfers.get}>
      {(transfer) => <TransferDetail transfer={transfer} />}
    </RecordRoute>
  );
}

function TransferDetail({ transfer }: { transfer: StockTransferRecord }) {
  const { transferNumber, status, sourceMovementId, destinationMovementId } = transfer;
  const router = useRouter();
  const { can } = usePermissions();
  // The lookup can come back without a name, so both of its uses fall back to a dash.
  const nameOf = useWarehouseName();
  const [isReversing, setReversing] = useState(false);
  // Returns a handler instead of navigating, so `open(id)` can be given to onPress during render
  // without pushing a route at once.
  const open = (movementId: string) => () => router.push(`/inventory/movements/${movementId}`);
  /** Its reversal takes the other one back as well, where the service says what that comes to. */
  const reversible =
    status === 'COMPLETED' && transfer.undoing && can(Permission.STOCK_REVERSE) ? sourceMovementId : null;
  return (
    <RecordScreen
      title={transferNumber}
      badge={<TransferBadge status={status} />}
      actions={[
        reversible !== null && {
          label: 'Transferi geri al',
          destructive: true,
          // Only opens the dialog; the reversal is sent from there, with the reason the user
          // gives. If a reloaded transfer can no longer be undone, `reversible` turns null and the
          // dialog goes away even while this flag is still true.
          onPress: () => setReversing(true),
        },
      ]}
    >
      <Panel>
        <KeyValue label="Tarih" value={date(transfer.transferDate)} />
        <KeyValue label="Kaynak depo" value={nameOf(transfer.sourceWarehouseId) ?? '—'} />
        <KeyValue label="Hedef depo" value={nameOf(transfer.destinationWarehouseId) ?? '—'} />
        <KeyValue label="Referans" value={transfer.externalReference || '—'} />
        <KeyValue label="Açıklama" value={transfer.description || '—'} />
      </Panel>
      {sourceMovementId && <LinkRow title="Kaynak çıkış hareketi" onPress={open(sourceMovementId)} />}
      {destinationMovementId && (
        <LinkRow title="Hedef giriş hareketi" onPress={open(destinationMovementId)} />
      )}
      {reversible && isReversing && (
        <UndoAction
          title="Transfer geri alınsın mı?"
          effect="Mallar kaynak depoya döner. Gerekçe denetim kaydına yazılır."
          undoing={transfer.undoing}
          confirmLabel="Geri al"
          reasonLabel="Gerekçe"
          action={(reason) => inventory.movements.reverse(reversible, reason)}
          success={`${transferNumber} geri alındı.`}
          fallback="Transfer geri alınamadı."
          onClose={() => setReversing(false)}
        />
      )}
    </RecordScreen>
  );
}
