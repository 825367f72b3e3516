/*
 * Lists production orders page by page under a status filter, with summary figures above them. The
 * summary and the list are separate queries that share a refresh, so changing the filter alters
 * the rows but not the figures. Pressing a card opens that order, and the button for a new one
 * depends on the permission.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { PRODUCTION_ORDER_KIND_LABELS, PRODUCTION_ORDER_STATUS_LABELS } from '@/domain';
import { ORDER_TONES, productionApi } from '@/features/production/production-api';
import {
  Button,
  date,
  EnumBadge,
  FilterChips,
  joinTexts,
  PagedList,
  qty,
  RecordCard,
  StatTile,
  StatTiles,
} from '@/ui';

/**
 * The keys are passed to the list query as they stand, and the type of the chosen filter is
 * derived from them, so a new entry here becomes both a chip and a query value.
 */
const FILTER_LABELS = {
  OPEN: 'Açık',
  PLANNED: 'Planlanan',
  IN_PROGRESS: 'Üretimde',
  COMPLETED: 'Tamamlanan',
};

export default function ProductionOrdersScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const [status, setStatus] = useState<keyof typeof FILTER_LABELS | null>('OPEN');
  // The first tile adds two counts: 3 planned and 2 in progress show 5. Its hint names the orders
  // in progress until at least one is overdue; then that number takes the hint over and the tile
  // turns to its warning tone.
  const summary = useQuery(productionApi.summary());
  // The chips use null for no choice, while the query takes undefined for no filter.
  const orders = usePaginatedQuery(productionApi.list(status ?? undefined));
  // Takes the place of the list's own refresh, so it must come after the spread below. Otherwise
  // refreshing would leave old counts standing above new rows.
  const refresh = () => {
    summary.refresh();
    orders.refresh();
  };

  return (
    <PagedList
      query={{ ...orders, refresh }}
      header={
        <>
          {summary.loading && <StatTiles />}
          {summary.data && (
            <StatTiles>
              <StatTile
                label="Açık iş emri"
                value={summary.data.planned + summary.data.inProgress}
                hint={
                  summary.data.overdue > 0
                    ? `${summary.data.overdue} gecikti`
                    : `${summary.data.inProgress} üretimde`
                }
                tone={summary.data.overdue > 0 ? 'warning' : undefined}
              />
              <StatTile label="Bu ay tamamlanan" value={summary.data.completedThisMonth} />
            </StatTiles>
          )}
          <Button
            label="Malzeme ihtiyacı"
            variant="secondary"
            onPress={() => router.push('/production/requirements')}
          />
          <FilterChips label="Durum" labels={FILTER_LABELS} value={status} onChange={setStatus} allLast />
        </>
      }
      empty={{ title: 'İş emri yok' }}
      footer={
        can(Permission.PRODUCTION_MANAGE) && (
          <Button label="Yeni iş emri" onPress={() => router.push('/production/new')} />
        )
      }
      testID="production-orders"
    >
      {({ id, orderNumber, kind, product, quantity, producedQuantity, status, overdue, plannedDate }) => (
        <RecordCard
          title={joinTexts(orderNumber, product.name)}
          amount={qty(producedQuantity ?? quantity, product.unitCode)}
          badge={<EnumBadge value={status} labels={PRODUCTION_ORDER_STATUS_LABELS} tones={ORDER_TONES} />}
          lines={[
            joinTexts(
              kind === 'DISASSEMBLY' && PRODUCTION_ORDER_KIND_LABELS[kind],
              overdue && 'Gecikti',
              date(plannedDate),
            ),
          ]}
          onPress={() => router.push(`/production/${id}`)}
        />
      )}
    </PagedList>
  );
}
