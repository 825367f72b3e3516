import { useRouter } from 'expo-router';
import { inventory, Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { CountStatusBadge } from '@/features/inventory/counts/count-status';
import { unsentCounts } from '@/features/inventory/counts/kept-count';
import { Button, date, joinTexts, PagedList, RecordCard } from '@/ui';

export default function CountsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const counts = usePaginatedQuery(inventory.counts.list());
  const unsent = useQuery(unsentCounts);
  return (
    <PagedList
      query={counts}
      empty={{ title: 'Sayım yok', description: 'Taslak sayım oluşturarak sahaya çıkın.' }}
      footer={
        can(Permission.STOCK_COUNT) && (
          <Button label="Yeni sayım" onPress={() => router.push('/inventory/counts/new')} />
        )
      }
    >
      {({ id, countNumber, status, startedAt, lines }) => (
        <RecordCard
          title={countNumber}
          badge={<CountStatusBadge status={status} />}
          lines={[
            joinTexts(date(startedAt), `${lines.length} satır`),
            unsent.data?.includes(id) && 'Bu telefonda gönderilmemiş satırlar var',
          ]}
          onPress={() => router.push(`/inventory/counts/${id}`)}
        />
      )}
    </PagedList>
  );
}
