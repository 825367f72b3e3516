import { useRouter } from 'expo-router';
import { countsWithUnsent, inventory, Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { CountStatusBadge } from '@/features/inventory/counts/count-status';
import { useFreshOnReturn } from '@/features/inventory/use-fresh-on-return';
import { Button, date, joinTexts, PagedList, RecordCard } from '@/ui';

/** What was counted here is sent while its count is open, so the list tells where something was left. */
const UNSENT = { key: 'inv:counts:unsent', staleMs: 0, fetch: countsWithUnsent };

export default function CountsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const counts = usePaginatedQuery(inventory.counts.list());
  const unsent = useQuery(UNSENT);
  useFreshOnReturn(unsent);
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
