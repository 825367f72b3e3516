/*
 * Lists the grouped products page by page with a search, and opens the pressed one or, with the
 * permission to create, the form for a new one. The search text is state of the screen and part of
 * the query, so a changed text asks for another list. GroupCard turns each summary into a card
 * with its stock and price range.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import {
  type GroupedProductSummary,
  groupedProducts,
  Permission,
  usePaginatedQuery,
  usePermissions,
} from '@/data';
import { optionsText } from '@/features/inventory/catalog/variant-options';
import { useGoods } from '@/features/inventory/use-goods';
import { Button, joinTexts, Muted, PagedList, qty, RecordCard } from '@/ui';

export default function GroupedListScreen() {
  const router = useRouter();
  const mayCreate = usePermissions().can(Permission.PRODUCT_CREATE);
  const [search, setSearch] = useState('');
  // An empty search is sent as undefined, which means no search at all.
  const groups = usePaginatedQuery(groupedProducts.list({ search: search || undefined, pageSize: 100 }));
  return (
    <PagedList
      query={groups}
      search={{ label: 'Ara', placeholder: 'Ad, kod, SKU veya barkod', value: search, onSearch: setSearch }}
      empty={{ title: 'Gruplu stok yok' }}
      listFooter={
        groups.items.length > 0 && <Muted>Karta dokununca varyant stokları ve fiyatları açılır.</Muted>
      }
      footer={
        mayCreate && (
          <Button label="Gruplu stok formu" onPress={() => router.push('/inventory/grouped/new')} />
        )
      }
    >
      {(group) => <GroupCard group={group} onPress={() => router.push(`/inventory/grouped/${group.id}`)} />}
    </PagedList>
  );
}

function GroupCard({ group, onPress }: { group: GroupedProductSummary; onPress: () => void }) {
  const { id, code, name, unitCode, variantCount, totalStock, minSalePrice, maxSalePrice, options } = group;
  const { priceText } = useGoods(id);
  // Missing prices are dropped here, and the Set below merges equal ones after formatting: a
  // lowest and a highest price of 100 show as one price, while 100 and 120 show as a range.
  const prices = [minSalePrice, maxSalePrice].flatMap((price) => (price ? priceText(price) : []));
  return (
    <RecordCard
      title={joinTexts(code, name)}
      lines={[
        joinTexts(
          `${variantCount} varyant`,
          `stok ${qty(totalStock, unitCode)}`,
          [...new Set(prices)].join(' – '),
        ),
        optionsText(options),
      ]}
      onPress={onPress}
    />
  );
}
