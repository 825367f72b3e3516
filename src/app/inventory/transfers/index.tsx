/*
 * Lists stock transfers through a paginated query and opens the detail route of the card that is
 * pressed. The button for a new transfer is drawn only when `canOpen` accepts the very route it
 * pushes, so keep those two paths equal.
 */
import { useRouter } from 'expo-router';
import { inventory, usePaginatedQuery } from '@/data';
import { TransferBadge } from '@/features/inventory/stock/transfer-badge';
import { useCanOpen } from '@/shell/screens/can-open';
import { Button, date, PagedList, RecordCard } from '@/ui';

export default function TransfersScreen() {
  const router = useRouter();
  const canOpen = useCanOpen();
  return (
    <PagedList
      query={usePaginatedQuery(inventory.transfers.list())}
      empty={{ title: 'Transfer yok', description: 'Henüz depolar arası transfer yok.' }}
      footer={
        canOpen('/inventory/transfers/new') && (
          <Button label="Yeni transfer" onPress={() => router.push('/inventory/transfers/new')} />
        )
      }
    >
      {({ id, transferNumber, transferDate, status }) => (
        <RecordCard
          title={transferNumber}
          badge={<TransferBadge status={status} />}
          lines={[date(transferDate)]}
          onPress={() => router.push(`/inventory/transfers/${id}`)}
        />
      )}
    </PagedList>
  );
}
