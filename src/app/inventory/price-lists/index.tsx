/*
 * Lists the price lists with their state and a short description, and opens the one that is
 * pressed. An empty result shows a hint to create a sales or purchase list. The button for a new
 * list depends on the price permission, whereas the cards are drawn without checking it.
 */
import { useRouter } from 'expo-router';
import { inventory, Permission, usePermissions, useQuery } from '@/data';
import { describeList } from '@/features/inventory/pricing/price-list-texts';
import { Button, QueryScreen, RecordCard, StatusBadge } from '@/ui';

export default function PriceListsScreen() {
  const router = useRouter();
  // Hides the button only; the query runs whatever the permission says.
  const { can } = usePermissions();
  return (
    <QueryScreen
      query={useQuery(inventory.priceLists.list())}
      empty={{ title: 'Fiyat listesi yok', description: 'Satış veya alış listesi oluşturun.' }}
      footer={
        can(Permission.PRODUCT_MANAGE_PRICE) && (
          <Button label="Yeni liste" onPress={() => router.push('/inventory/price-lists/new')} />
        )
      }
      testID="price-lists"
    >
      {(lists) =>
        lists.map((list) => (
          <RecordCard
            key={list.id}
            title={list.name}
            badge={
              <StatusBadge
                label={list.isActive ? 'Aktif' : 'Pasif'}
                tone={list.isActive ? 'success' : undefined}
              />
            }
            lines={[describeList(list)]}
            onPress={() => router.push(`/inventory/price-lists/${list.id}`)}
          />
        ))
      }
    </QueryScreen>
  );
}
