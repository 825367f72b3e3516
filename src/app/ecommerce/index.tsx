/*
 * Lists online orders with a status filter, under two figures from the channel report. The report
 * and the orders are separate queries that share one refresh. From here the user reaches the
 * channels, the report and the single orders, and with the right permission also the file import
 * and the form for a new order.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { ecommerceApi } from '@/features/ecommerce/ecommerce-api';
import { OrderBadge } from '@/features/ecommerce/order-badge';
import {
  Button,
  ButtonRow,
  date,
  FilterChips,
  joinTexts,
  money,
  PagedList,
  RecordCard,
  StatTile,
  StatTiles,
} from '@/ui';

/**
 * The keys are sent as the status filter and the labels are what the chips show. A status that is
 * missing here can still appear in the list when no chip limits it.
 */
const FILTER_LABELS = { OPEN: 'Açık', NEW: 'Yeni', PREPARING: 'Hazırlanıyor', SHIPPED: 'Kargoda' };

export default function EcommerceOrdersScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  // Starts with the open orders. Null stands for the chip that shows all, and the query then gets
  // undefined instead of a status.
  const [status, setStatus] = useState<keyof typeof FILTER_LABELS | null>('OPEN');
  // The tiles appear only once this has data. The list doesn't wait for it, so a slow or failed
  // report leaves the orders usable.
  const report = useQuery(ecommerceApi.report());
  const orders = usePaginatedQuery(ecommerceApi.list({ status: status ?? undefined }));
  // Replaces the refresh of the orders query in the object given to PagedList. Otherwise a refresh
  // of the list would renew the orders while the tiles kept their old figures.
  const refresh = () => {
    report.refresh();
    orders.refresh();
  };

  return (
    <PagedList
      query={{ ...orders, refresh }}
      header={
        <>
          <ButtonRow>
            <Button
              label="Satış kanalları"
              variant="secondary"
              onPress={() => router.push('/ecommerce/channels')}
            />
            <Button
              label="Kanal raporu"
              variant="secondary"
              onPress={() => router.push('/ecommerce/report')}
            />
          </ButtonRow>
          {report.data && (
            <StatTiles>
              <StatTile label="Kargolanacak" value={report.data.awaitingShipment} />
              <StatTile
                label="Bu ay net"
                value={money(report.data.totals.net)}
                hint={`${report.data.totals.orderCount} sipariş`}
              />
            </StatTiles>
          )}
          <FilterChips label="Durum" labels={FILTER_LABELS} value={status} onChange={setStatus} allLast />
        </>
      }
      empty={{ title: 'Sipariş yok' }}
      footer={
        can(Permission.ECOMMERCE_MANAGE) && (
          <ButtonRow>
            <Button
              label="Dosyadan aktar"
              variant="secondary"
              onPress={() => router.push('/ecommerce/import')}
            />
            <Button label="Sipariş gir" onPress={() => router.push('/ecommerce/new')} />
          </ButtonRow>
        )
      }
      testID="ecommerce-orders"
    >
      {({ id, channel, externalOrderNo, customerName, status, total, orderDate }) => (
        <RecordCard
          title={joinTexts(channel.name, externalOrderNo)}
          amount={money(total)}
          badge={<OrderBadge status={status} />}
          lines={[joinTexts(customerName, date(orderDate))]}
          onPress={() => router.push(`/ecommerce/${id}`)}
        />
      )}
    </PagedList>
  );
}
