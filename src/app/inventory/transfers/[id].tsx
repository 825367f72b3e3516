import { useLocalSearchParams, useRouter } from 'expo-router';
import { inventory, useQuery } from '@/data';
import { TransferBadge } from '@/features/inventory/stock/transfer-badge';
import { date, KeyValue, LinkRow, Panel, QueryScreen, RecordScreen } from '@/ui';

export default function TransferDetailScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const router = useRouter();
  const query = useQuery(inventory.transfers.get(id));
  const open = (movementId: string) => () => router.push(`/inventory/movements/${movementId}`);
  return (
    <QueryScreen query={query} ownScreen={false}>
      {({ transferNumber, transferDate, status, externalReference, description, ...transfer }) => (
        <RecordScreen query={query} title={transferNumber}>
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
    </QueryScreen>
  );
}
