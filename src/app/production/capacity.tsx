/*
 * Shows the planned work of the workshop in three tabs: the load of each work center, the
 * estimated finish of each order, and the operations waiting their turn. The first two draw on one
 * shared plan, while the queue has a query of its own that starts when its tab is rendered.
 * Refreshing invalidates by key prefix instead of renewing the plan alone. From the queue, a
 * permitted user can also move an operation on by one step.
 */
import { useRouter } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { invalidateQueries, Permission, usePermissions, useQuery } from '@/data';
import {
  type CapacityPlan,
  capacityApi,
  type PlannedOrder,
  type PlannedWorkCenter,
  type QueuedOperation,
} from '@/features/production/capacity-api';
import { DayLoad } from '@/features/production/day-load';
import { OperationBadge, useOperationStep } from '@/features/production/order-operations';
import { minutesText } from '@/features/production/texts';
import {
  Button,
  ButtonRow,
  date,
  EmptyState,
  Highlight,
  joinTexts,
  KeyValue,
  Muted,
  Notice,
  Panel,
  QueryView,
  RecordCard,
  Screen,
  ScrollTabs,
  SectionTitle,
  StatusBadge,
} from '@/ui';

type Tab = 'load' | 'orders' | 'queue';

/** The next two weeks of the workshop. */
export default function CapacityScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<Tab>('load');
  const plan = useQuery(capacityApi.plan());
  // Counts zero until the plan has arrived, so the tab first has its plain label. With two late
  // orders it reads 'İş emirleri (2 gecikecek)'.
  const lateCount = plan.data?.orders.filter(({ late }) => late).length ?? 0;
  const tabs: { key: Tab; label: string }[] = [
    { key: 'load', label: 'İstasyon yükü' },
    { key: 'orders', label: lateCount > 0 ? `İş emirleri (${lateCount} gecikecek)` : 'İş emirleri' },
    { key: 'queue', label: 'Kuyruk' },
  ];
  // Typed over Tab, so a tab added to that union without a view here fails the type check. The
  // queue ignores the plan it is handed, yet it still appears inside the plan's QueryView.
  const views: Record<Tab, (data: CapacityPlan) => ReactNode> = {
    load: ({ workCenters }) => <WorkCenterLoads workCenters={workCenters} />,
    orders: ({ orders }) => <PlannedOrders orders={orders} />,
    queue: () => <Queue />,
  };
  return (
    <Screen
      refreshing={plan.refreshing}
      onRefresh={() => invalidateQueries('inv:production:capacity:')}
      head={<ScrollTabs tabs={tabs} active={tab} onChange={setTab} />}
    >
      <ButtonRow>
        <Button
          label="İş istasyonları"
          variant="secondary"
          onPress={() => router.push('/production/work-centers')}
        />
        <Button label="Rotalar" variant="secondary" onPress={() => router.push('/production/routings')} />
      </ButtonRow>
      <QueryView query={plan}>{views[tab]}</QueryView>
    </Screen>
  );
}

/** How many days of a work center are shown. */
const MOST_DAYS = 10;

/**
 * Days with neither capacity nor load are dropped before the list is cut, so the limit counts days
 * worth showing. Out of 14 days with 4 idle ones, the other 10 all appear; cutting first would let
 * idle days use up places. A day with load but no capacity is kept, because its work would
 * otherwise vanish from the view.
 */
function WorkCenterLoads({ workCenters }: { workCenters: readonly PlannedWorkCenter[] }) {
  if (workCenters.length === 0)
    return (
      <EmptyState title="İş istasyonu yok" description="Önce iş istasyonu ve reçete rotası tanımlayın." />
    );
  return workCenters.map(({ workCenterId, code, name, overflowMinutes, days }) => (
    <Panel key={workCenterId}>
      <SectionTitle>{joinTexts(code, name)}</SectionTitle>
      {overflowMinutes !== 0 && (
        <Notice tone="error">{`2 haftaya sığmayan iş: ${minutesText(overflowMinutes)}`}</Notice>
      )}
      {days
        .filter(({ capacityMinutes, loadMinutes }) => capacityMinutes > 0 || loadMinutes > 0)
        .slice(0, MOST_DAYS)
        .map((day) => (
          <DayLoad key={day.date} day={day} />
        ))}
    </Panel>
  ));
}

function PlannedOrders({ orders }: { orders: readonly PlannedOrder[] }) {
  const router = useRouter();
  if (orders.length === 0) return <EmptyState title="Açık iş emri yok" />;
  return orders.map(({ orderId, orderNumber, productName, remainingMinutes, late, ...order }) => {
    // Zero remaining minutes is taken to mean an order without a routing. The badge tests this
    // before lateness, so such an order is marked neither late nor on time.
    const hasWork = remainingMinutes !== 0;
    // An estimate is used whenever there is one. Without it, an order with 90 minutes left reads
    // 'Ufuk dışında', as its end lies beyond the planned period, and an order with no work left
    // gets a dash.
    const finish = order.estimatedFinish ? date(order.estimatedFinish) : hasWork ? 'Ufuk dışında' : '—';
    return (
      <RecordCard
        key={orderId}
        title={joinTexts(orderNumber, productName)}
        badge={
          !hasWork ? (
            <StatusBadge label="Rota yok" />
          ) : late ? (
            <StatusBadge label="Gecikecek" tone="error" />
          ) : (
            <StatusBadge label="Zamanında" tone="success" />
          )
        }
        lines={[
          `Planlanan ${date(order.plannedDate)}`,
          <Muted key="finish">
            <Highlight error={late}>{`Tahmini bitiş ${finish}`}</Highlight>
          </Muted>,
          hasWork && `Kalan iş ${minutesText(remainingMinutes)}`,
        ]}
        onPress={() => router.push(`/production/${orderId}`)}
      />
    );
  });
}

/** Asks anew each time its tab is opened. */
function Queue() {
  // The hook stands inside the markup but runs on every render without a condition, as hooks must.
  return (
    <QueryView query={useQuery(capacityApi.queue())} empty={{ title: 'Bekleyen operasyon yok' }}>
      {(operations) => (
        <>
          <SectionTitle>Sıradaki operasyonlar</SectionTitle>
          {operations.map((operation) => (
            <QueuedPanel key={operation.id} operation={operation} />
          ))}
        </>
      )}
    </QueryView>
  );
}

/**
 * Each panel calls the step hook for its own operation, so the waiting state is kept apart from
 * the hook calls of the other panels. Viewers without the permission see the same details but no
 * button.
 */
function QueuedPanel({ operation }: { operation: QueuedOperation }) {
  const { orderNumber, name, status, workCenterName, scheduledStart, plannedMinutes } = operation;
  const mayManage = usePermissions().can(Permission.PRODUCTION_MANAGE);
  const { isBusy, moveOn } = useOperationStep(operation);
  // PENDING offers the start and any other status the finish. Label, spoken name and look of the
  // button all follow this one flag. The spoken name adds order and operation, since the short
  // label repeats from panel to panel.
  const isWaiting = status === 'PENDING';
  return (
    <Panel>
      <SectionTitle action={<OperationBadge status={status} />}>{joinTexts(orderNumber, name)}</SectionTitle>
      <KeyValue label="İstasyon" value={workCenterName} />
      <KeyValue
        label="Planlı gün / süre"
        value={joinTexts(date(scheduledStart), minutesText(plannedMinutes))}
      />
      {mayManage && (
        <Button
          label={isWaiting ? 'Başlat' : 'Bitir'}
          aria-label={`${orderNumber} ${name} ${isWaiting ? 'başlat' : 'bitir'}`}
          variant={isWaiting ? 'secondary' : 'primary'}
          loading={isBusy}
          onPress={moveOn}
        />
      )}
    </Panel>
  );
}
