/*
 * Lists the fixed assets with a search, a status filter and summary tiles above them. Two queries
 * feed the screen: the list follows the search and the filter, while the summary takes neither, so
 * its tiles do not change as the list is narrowed. Pulling to refresh covers both. A row opens the
 * asset's own page, and users with the right permission can add a new asset from the footer.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { FIXED_ASSET_STATUS_LABELS, type FixedAssetStatus } from '@/domain';
import { type FixedAssetListItem, fixedAssets } from '@/features/cards/assets-and-loans-api';
import { FixedAssetSheet } from '@/features/cards/fixed-asset-sheet';
import {
  Button,
  date,
  EnumBadge,
  FilterChips,
  joinTexts,
  ListSearch,
  money,
  NOTHING_FOUND,
  pullToRefresh,
  QueryList,
  RecordCard,
  StatTile,
  StatTiles,
  StatusBadge,
} from '@/ui';

export default function FixedAssetsScreen() {
  const { canAny } = usePermissions();
  // Guards the add button alone; the list and the tiles are drawn for whoever reaches the screen.
  const mayManage = canAny([Permission.CASH_MANAGE, Permission.SETTINGS_UPDATE]);
  // Null stands for the choice of all statuses. The screen starts with ACTIVE, so assets that have
  // left use are hidden until the filter is changed.
  const [status, setStatus] = useState<FixedAssetStatus | null>('ACTIVE');
  const [search, setSearch] = useState('');
  // The sheet is mounted just while this is true and gets a null asset, which marks a new one.
  // Closing unmounts it, so the next opening starts with fresh state.
  const [adding, setAdding] = useState(false);
  // Loaded apart from the list: the tiles appear when this answer arrives and are left out until
  // then, without holding back the rows.
  const summary = useQuery(fixedAssets.summary());
  // The screen's own empty values are translated for the service: a null status becomes 'ALL', and
  // an empty search becomes undefined so that no search is asked for. Choosing all statuses and
  // typing "masa" gives status 'ALL' with search "masa".
  const assets = useQuery(fixedAssets.list({ status: status ?? 'ALL', search: search || undefined }));

  return (
    <QueryList
      query={assets}
      empty={
        search
          ? NOTHING_FOUND
          : {
              title: 'Demirbaş yok',
              description: 'Sabit kıymetleri ekleyin; amortisman ve net değer otomatik hesaplanır.',
            }
      }
      {...pullToRefresh(assets, summary)}
      header={
        <>
          <ListSearch label="Ara" placeholder="Kod, ad, seri no" value={search} onSearch={setSearch} />
          <FilterChips
            label="Durum"
            labels={FIXED_ASSET_STATUS_LABELS}
            value={status}
            onChange={setStatus}
            allLast
          />
          {summary.data && (
            <StatTiles>
              <StatTile
                label="Net defter değeri"
                value={money(summary.data.netBookValue, summary.data.currency)}
                hint={`${summary.data.activeCount} demirbaş`}
              />
              <StatTile
                label="Bu yıl amortisman"
                value={money(summary.data.currentYearDepreciation, summary.data.currency)}
                hint={`Maliyet ${money(summary.data.totalCost, summary.data.currency)}`}
              />
            </StatTiles>
          )}
          {adding && <FixedAssetSheet asset={null} onClose={() => setAdding(false)} />}
        </>
      }
      footer={mayManage && <Button label="Yeni demirbaş" onPress={() => setAdding(true)} />}
      testID="fixed-assets"
    >
      {(asset) => <AssetRow asset={asset} />}
    </QueryList>
  );
}

/**
 * One asset's card. For an active asset the status goes without saying, so it has a badge just
 * when it is fully depreciated; other statuses are named.
 */
function AssetRow({ asset }: { asset: FixedAssetListItem }) {
  const router = useRouter();
  // These four may be missing, and a dash takes the place of the first line when joining them
  // leaves nothing. The second line has the acquisition date and cost, so the net value in the
  // corner can be compared with what was paid.
  const { id, code, name, status, category, employeeName, departmentName, location } = asset;
  return (
    <RecordCard
      title={`${code} · ${name}`}
      name={name}
      amount={money(asset.netBookValue)}
      badge={
        status === 'ACTIVE' ? (
          asset.fullyDepreciated && <StatusBadge label="İtfa edildi" tone="info" />
        ) : (
          <EnumBadge value={status} labels={FIXED_ASSET_STATUS_LABELS} />
        )
      }
      lines={[
        joinTexts(category, employeeName, departmentName, location) || '—',
        joinTexts(`Edinim ${date(asset.acquisitionDate)}`, money(asset.cost)),
      ]}
      onPress={() => router.push(`/cards/fixed-assets/${id}`)}
    />
  );
}
