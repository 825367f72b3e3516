/*
 * The start page of inventory: key figures, the most urgent low stock, the latest movements and
 * transfers, and the import and export jobs still running. The dashboard query feeds the figures
 * and the recent records, while low stock and the jobs have queries of their own. Most rows and
 * tiles lead on through useWayTo, which turns a path into a press handler. Figures and low stock
 * are asked for again when the user returns, and a pull refreshes the jobs as well.
 */
import { type ReactNode, useEffect } from 'react';
import { MOVEMENT_TYPE_LABELS } from '@/business/labels';
import {
  type InventoryDashboard,
  inventory,
  type LowStockRow,
  Permission,
  pageOf,
  type QueryResult,
  useIsScreenFocused,
  usePermissions,
  useQuery,
} from '@/data';
import { exportName } from '@/features/inventory/import-export/export-section';
import { importName } from '@/features/inventory/import-export/import-section';
import { isRunning } from '@/features/inventory/import-export/job-status';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Badge,
  date,
  joinTexts,
  ListGroup,
  ListItem,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  qty,
  Screen,
  SectionTitle,
  StatTile,
  StatTiles,
} from '@/ui';

export default function InventoryDashboardScreen() {
  const { can } = usePermissions();
  const dashboard = useQuery(inventory.reports.dashboard());
  // Only the first five rows are asked for, as a preview. The answer counts as fresh for 15,000
  // ms, so a short visit to another screen doesn't load it again.
  const lowStock = useQuery({ ...pageOf(inventory.reports.lowStock({ pageSize: 5 })), staleMs: 15_000 });
  // Without the permission the query stays off and its data undefined, which runningJobs treats as
  // no jobs.
  const imports = useQuery(inventory.imports.list(), { enabled: can(Permission.PRODUCT_IMPORT) });
  const exports = useQuery(inventory.exports.list(), { enabled: can(Permission.PRODUCT_EXPORT) });
  useFreshOnReturn(dashboard);
  useFreshOnReturn(lowStock);

  const running = [
    ...runningJobs('İçe aktarma', imports.data, importName),
    ...runningJobs('Dışa aktarma', exports.data, exportName),
  ];
  // Shaped like a query so that pullToRefresh can take it. A pull asks for both job lists, but
  // refreshing stays false, so the pull indicator doesn't wait for them.
  const refreshJobs = { refreshing: false, refresh: () => [imports.refresh(), exports.refresh()] };
  // The low stock section sits inside the dashboard's QueryView and appears once the figures are
  // there. The running jobs stand outside it, so they show even while the figures are loading or
  // have failed.
  return (
    <Screen {...pullToRefresh(dashboard, lowStock, refreshJobs)} testID="inventory-dashboard">
      <QueryView query={dashboard}>
        {(figures) => (
          <>
            <Figures {...figures} />
            <SectionTitle>Kritik düşük stok</SectionTitle>
            <QueryView query={lowStock}>{({ items }) => <LowStock rows={items} />}</QueryView>
            <RecentRecords {...figures} />
          </>
        )}
      </QueryView>
      {running.length > 0 && <RunningJobs names={running} />}
    </Screen>
  );
}

/** Asks again when the user comes back to the screen, unless the answer is still fresh. */
function useFreshOnReturn({ revalidate }: QueryResult<unknown>) {
  const isFocused = useIsScreenFocused();
  // Runs on the first focus as well as on each return. It also runs when revalidate changes, so
  // this relies on a function that stays the same between renders; a new one each time would ask
  // after every render.
  useEffect(() => {
    if (isFocused) revalidate();
  }, [isFocused, revalidate]);
}

/** What is counted, each with the way to its list. */
function Figures(figures: InventoryDashboard) {
  const { can } = usePermissions();
  const wayTo = useWayTo();
  // The two stock warnings take on their colour only above zero. The stock value needs both the
  // cost permission and a figure, and without a currency it is shown in TRY.
  const { lowStockCount, outOfStockCount, totalStockValue, stockValueCurrency } = figures;
  return (
    <StatTiles>
      <StatTile
        label="Aktif ürün"
        value={figures.totalActiveProducts}
        onPress={wayTo('/inventory/products?status=ACTIVE')}
      />
      <StatTile
        label="Stoklu ürün"
        value={figures.stockedProductCount}
        onPress={wayTo('/inventory/products?type=STOCKED')}
      />
      <StatTile
        label="Hizmet"
        value={figures.serviceProductCount}
        onPress={wayTo('/inventory/products?type=SERVICE')}
      />
      <StatTile
        label="Düşük stok"
        value={lowStockCount}
        tone={lowStockCount > 0 ? 'warning' : undefined}
        onPress={wayTo('/inventory/products?lowStock=true')}
      />
      <StatTile
        label="Stokta olmayan"
        value={outOfStockCount}
        tone={outOfStockCount > 0 ? 'error' : undefined}
        onPress={wayTo('/inventory/detailed?stock=OUT_OF_STOCK')}
      />
      <StatTile label="Aktif depo" value={figures.totalWarehouses} onPress={wayTo('/inventory/warehouses')} />
      <StatTile
        label="Aktif rezervasyon"
        value={figures.activeReservationCount}
        onPress={wayTo('/inventory/reservations?status=ACTIVE')}
      />
      <StatTile label="Açık sayım" value={figures.draftCountCount} onPress={wayTo('/inventory/counts')} />
      {can(Permission.STOCK_VIEW_COST) && totalStockValue && (
        <StatTile
          label="Toplam stok değeri"
          value={money(totalStockValue, stockValueCurrency ?? 'TRY')}
          onPress={wayTo('/inventory/reports/stock-value')}
        />
      )}
    </StatTiles>
  );
}

/**
 * A row stands for one variant in one warehouse, so the key joins both ids: a variant that is
 * short in two warehouses has two rows. The quantity on order is converted before the test,
 * because the text '0' would count as true and show an empty order.
 */
const LowStock = ({ rows }: { rows: readonly LowStockRow[] }) => {
  const wayTo = useWayTo();
  return (
    <Rows empty="Yeniden sipariş seviyesinin altında ürün yok.">
      {rows.map((row) => (
        <ListItem
          key={row.productVariantId + row.warehouseId}
          title={`${row.productCode} — ${row.productName}`}
          subtitle={joinTexts(
            row.warehouseName,
            `Mevcut ${qty(row.quantityOnHand)}`,
            `Kullanılabilir ${qty(row.quantityAvailable)}`,
            `Eksik ${qty(row.shortageQuantity, row.unitCode)}`,
            Number(row.quantityOnOrder) > 0 && `Siparişte ${qty(row.quantityOnOrder, row.unitCode)}`,
            row.supplierName,
          )}
          onPress={wayTo(`/inventory/products/${row.productId}`)}
        />
      ))}
    </Rows>
  );
};

type RecentRecordsProps = Pick<InventoryDashboard, 'recentMovements' | 'recentTransfers'>;

/**
 * The badge of a transfer knows two cases: COMPLETED is shown as completed, and every other status
 * as cancelled.
 */
function RecentRecords({ recentMovements, recentTransfers }: RecentRecordsProps) {
  const wayTo = useWayTo();
  return (
    <>
      <SectionTitle>Son hareketler</SectionTitle>
      <Rows empty="Henüz stok hareketi yok.">
        {recentMovements.map(({ id, documentNumber, type, documentDate, lineCount }) => (
          <ListItem
            key={id}
            title={joinTexts(documentNumber, MOVEMENT_TYPE_LABELS[type])}
            subtitle={joinTexts(date(documentDate), `${lineCount} satır`)}
            onPress={wayTo(`/inventory/movements/${id}`)}
          />
        ))}
      </Rows>
      <SectionTitle>Son transferler</SectionTitle>
      <Rows empty="Henüz transfer yok.">
        {recentTransfers.map(({ id, transferNumber, transferDate, status }) => (
          <ListItem
            key={id}
            title={transferNumber}
            subtitle={date(transferDate)}
            right={
              status === 'COMPLETED' ? (
                <Badge label="Tamamlandı" tone="success" />
              ) : (
                <Badge label="İptal" tone="neutral" />
              )
            }
            onPress={wayTo(`/inventory/transfers/${id}`)}
          />
        ))}
      </Rows>
    </>
  );
}

/**
 * Expects the result of one map as its only child, since it goes by the length of that array. A
 * second child beside it would make an array of two, and the empty text would never show.
 */
const Rows = ({ empty, children }: { empty: string; children: ReactNode[] }) =>
  children.length > 0 ? <ListGroup iconInset={false}>{children}</ListGroup> : <Muted>{empty}</Muted>;

/**
 * The bound on Job lets one function serve imports and exports: each list needs only what
 * isRunning looks at, and typeOf reads the rest from the job's own type. An undefined list, as
 * while loading, gives no names.
 */
const runningJobs = <Job extends Parameters<typeof isRunning>[0]>(
  kind: string,
  jobs: readonly Job[] | undefined,
  typeOf: (job: Job) => string,
) => (jobs ?? []).filter(isRunning).map((job) => `${kind}: ${typeOf(job)}`);

/**
 * The job rows can't be pressed; the last row leads to the screen with the details.
 */
function RunningJobs({ names }: { names: readonly string[] }) {
  const wayTo = useWayTo();
  return (
    <>
      <SectionTitle>Devam eden içe/dışa aktarma</SectionTitle>
      <ListGroup iconInset={false}>
        {names.map((name, index) => (
          // Two jobs of one kind have the same name.
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows hold nothing that could get mixed up
          <ListItem key={index} title={name} right={<Badge label="İşleniyor" tone="info" />} />
        ))}
        <ListItem
          title="İçe/Dışa Aktarma"
          subtitle="İşlerin ayrıntılı durumunu görün"
          onPress={wayTo('/inventory/import-export')}
        />
      </ListGroup>
    </>
  );
}
