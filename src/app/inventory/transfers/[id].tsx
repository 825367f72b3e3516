import { useRouter } from 'expo-router';
import { inventory } from '@/data';
import { TransferBadge } from '@/features/inventory/stock/transfer-badge';
import { date, KeyValue, LinkRow, Panel, RecordRoute, RecordScreen } from '@/ui';

export default function TransferDetailScreen() {
  const router = useRouter();
  const open = (movementId: string) => () => router.push(`/inventory/movements/${movementId}`);
  return (
    <RecordRoute read={inventory.transfers.get}>
      {({ transferNumber, transferDate, status, externalReference, description, ...transfer }) => (
        <RecordScreen title={transferNumber}>
          <Panel>
            <KeyValue label="Tarih" value={date(transferDate)} />
            <KeyValue label="Durum" value={<TransferBadge status={status} />} />
            <KeyValue label="Referans" value={externalReference || '—'} />
            <KeyValue label="Açıklama" value={description || '—'} />
          </Panel>
          {transfer.sourceMovementId && (
            <LinkRow title="Kaynak çıkış hareketi" onPress={open(transfer.sourceMovementId)} />
          )}
          {transfer.destinationMovementId && (
            <LinkRow title="Hedef giriş hareketi" onPress={open(transfer.destinationMovementId)} />
          )}
        </RecordScreen>
      )}
    </RecordRoute>
  );
}
