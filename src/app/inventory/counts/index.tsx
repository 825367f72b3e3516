/*
 * Lists the stock counts known to the service and leads to each one or to a new one. While the
 * phone is offline, counts kept on it that are absent from the service's list are put in front, so
 * that they can still be opened. Cards also warn of lines on this phone that haven't been sent.
 */
import { useRouter } from 'expo-router';
import {
  inventory,
  lineCountOf,
  Permission,
  useConnectivity,
  usePaginatedQuery,
  usePermissions,
  useQuery,
} from '@/data';
import { CountStatusBadge } from '@/features/inventory/counts/count-status';
import { keptCounts } from '@/features/inventory/counts/kept-count';
import { useWarehouseName } from '@/features/inventory/use-goods';
import { Button, date, joinTexts, PagedList, RecordCard } from '@/ui';

export default function CountsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const counts = usePaginatedQuery(inventory.counts.list());
  const nameOf = useWarehouseName();
  // Until the kept counts have been read, both lists are empty and no card is marked.
  const { lists = [], unsentIds = [] } = useQuery(keptCounts).data ?? {};
  const { online } = useConnectivity();
  // Without a connection the service's list is old or can't be read; what lies here can be counted all the same.
  const known = new Set(counts.items.map(({ id }) => id));
  // Matching by id prevents duplicates. If A and B are kept here and the service's list has B,
  // only A is added, and a total of 20 becomes 21. Online nothing is added.
  const missing = online ? [] : lists.filter(({ id }) => !known.has(id));
  return (
    <PagedList
      query={{ ...counts, items: [...missing, ...counts.items], total: counts.total + missing.length }}
      empty={{ title: 'Sayım yok', description: 'Taslak sayım oluşturarak sahaya çıkın.' }}
      footer={
        can(Permission.STOCK_COUNT) && (
          <Button label="Yeni sayım" onPress={() => router.push('/inventory/counts/new')} />
        )
      }
    >
      {(count) => (
        <RecordCard
          title={count.countNumber}
          badge={<CountStatusBadge status={count.status} />}
          lines={[
            joinTexts(date(count.startedAt), `${lineCountOf(count)} satır`),
            nameOf(count.warehouseId),
            unsentIds.includes(count.id) && 'Bu telefonda gönderilmemiş satırlar var',
          ]}
          onPress={() => router.push(`/inventory/counts/${count.id}`)}
        />
      )}
    </PagedList>
  );
}
