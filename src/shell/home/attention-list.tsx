/*
 * Turns the dashboard's counts into a list of things that need attention, each with a way to the
 * screen that deals with it. The summaries come in through data and are tested one by one, so a
 * row appears when its summary is there and its count is above zero. Nothing is fetched or kept
 * here; the rows follow from the data of the current render.
 */
import Bell from 'lucide-react-native/icons/bell';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import Package from 'lucide-react-native/icons/package';
import PackageX from 'lucide-react-native/icons/package-x';
import { formatMoney, ListGroup, ListItem } from '@/ui';
import { useWayTo } from '../screens/can-open';
import type { DashboardSummary } from './dashboard-summary';

/** What the user should look into; without anything of the kind it draws nothing. */
export function AttentionList({ data }: { data: DashboardSummary }) {
  // Called with a path while rendering; what it returns becomes the row's press handler, so
  // nothing opens until the row is pressed.
  const open = useWayTo();
  const { tradeSummary, inventorySummary, currentAccountSummary, notificationSummary } = data;
  // The empty object stands in for an absent trade summary, which would otherwise throw here. Both
  // sides are then undefined and their rows drop out.
  const { sales, purchases, currency } = tradeSummary ?? {};
  // Has no such fallback, so notificationSummary must be present.
  const { unreadCount, latestTitle } = notificationSummary;

  // Counts are compared with zero instead of being used as conditions themselves, because React
  // would draw a bare 0, and React Native doesn't allow that outside a Text. The risk limit row
  // avoids it with a ternary ending in null.
  return (
    <ListGroup title="Dikkat gerektirenler">
      {sales && sales.overdueCount > 0 && (
        <ListItem
          icon={CircleAlert}
          tone="red"
          title="Vadesi Geçen"
          subtitle={`${sales.overdueCount} fatura tahsil edilmedi`}
          value={formatMoney(sales.overdueTotal, currency)}
          onPress={open('/finance/invoices?side=SALES&due=overdue')}
        />
      )}
      {purchases && purchases.dueIn7DaysCount > 0 && (
        <ListItem
          icon={HandCoins}
          tone="amber"
          title="Yaklaşan Ödemeler"
          subtitle="7 gün içinde vadesi dolan alış faturaları"
          value={String(purchases.dueIn7DaysCount)}
          onPress={open('/finance/invoices?side=PURCHASE&due=due7')}
        />
      )}
      {inventorySummary && inventorySummary.lowStockCount > 0 && (
        <ListItem
          icon={Package}
          tone="amber"
          title="Düşük Stok"
          subtitle="Yeniden sipariş seviyesinin altında"
          value={String(inventorySummary.lowStockCount)}
          onPress={open('/inventory/reports/low-stock')}
        />
      )}
      {inventorySummary && inventorySummary.outOfStockCount > 0 && (
        <ListItem
          icon={PackageX}
          tone="red"
          title="Stoğu Tükenen"
          subtitle="Satılabilir stoğu kalmayan ürünler"
          value={String(inventorySummary.outOfStockCount)}
          onPress={open('/inventory/detailed?stock=OUT_OF_STOCK')}
        />
      )}
      {currentAccountSummary?.accountsOverRiskLimit ? (
        <ListItem
          icon={CircleAlert}
          tone="amber"
          title="Risk Limiti Aşılan Cariler"
          value={String(currentAccountSummary.accountsOverRiskLimit)}
          onPress={open('/current-accounts?riskStatus=RISKY')}
        />
      ) : null}
      {unreadCount > 0 && (
        <ListItem
          icon={Bell}
          tone="blue"
          title="Bildirimler"
          subtitle={latestTitle ?? undefined}
          value={`${unreadCount} okunmamış`}
          onPress={open('/notifications')}
        />
      )}
    </ListGroup>
  );
}
