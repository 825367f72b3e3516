/*
 * Brings together the goods waiting for inspection, the inspections themselves and the reject
 * rates, one tab at a time. The screen owns the tab and passes the same frame of tabs and buttons
 * into whichever list is showing. A list is mounted with its tab and runs its own query, so the
 * other two ask for nothing meanwhile. Pressing a waiting item opens an inspection on the server
 * and moves on to its page.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { QUALITY_INSPECTION_STATUS_LABELS, QUALITY_TRIGGER_LABELS } from '@/domain';
import { ManualInspectionSheet } from '@/features/quality/manual-inspection-sheet';
import {
  INSPECTION_TONES,
  type InspectionSummary,
  type PendingInspection,
  quality,
  type RejectRate,
} from '@/features/quality/quality-api';
import { inspectedQuantity } from '@/features/quality/quantities';
import { addDays } from '@/lib';
import {
  Button,
  ButtonRow,
  date,
  EnumBadge,
  GroupedList,
  type GroupedListProps,
  joinTexts,
  percent,
  pullToRefresh,
  QueryList,
  QueryView,
  qty,
  RecordCard,
  ReportRow,
  ScrollTabs,
  useAction,
  useToday,
} from '@/ui';

/**
 * `as const` keeps the keys as literal types; the tab state below takes its type from them, so a
 * new tab extends that type by itself.
 */
const TABS = [
  { key: 'pending', label: 'Bekleyenler' },
  { key: 'inspections', label: 'Muayeneler' },
  { key: 'suppliers', label: 'Tedarikçi kalitesi' },
] as const;

/**
 * Head and footer do not depend on the row type, so `never` will do, and the frame fits lists with
 * different rows.
 */
type Frame = Pick<GroupedListProps<never>, 'head' | 'footer'>;

export default function QualityScreen() {
  const router = useRouter();
  const mayManage = usePermissions().can(Permission.QUALITY_MANAGE);
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('pending');
  const [isOpening, setOpening] = useState(false);
  // Given to the lists as props instead of being drawn around them, so each list places the tabs
  // and buttons within its own layout.
  const frame: Frame = {
    head: <ScrollTabs tabs={TABS} active={tab} onChange={setTab} />,
    footer: (
      <ButtonRow>
        <Button label="Kontrol planları" variant="secondary" onPress={() => router.push('/quality/plans')} />
        {mayManage && <Button label="Elle muayene" variant="secondary" onPress={() => setOpening(true)} />}
      </ButtonRow>
    ),
  };
  return (
    <>
      {tab === 'pending' && <PendingList frame={frame} mayOpen={mayManage} />}
      {tab === 'inspections' && <InspectionList frame={frame} />}
      {tab === 'suppliers' && <RejectRates frame={frame} />}
      {isOpening && <ManualInspectionSheet onClose={() => setOpening(false)} />}
    </>
  );
}

/**
 * A waiting item has no id of its own, so its source supplies one: the document line if there is
 * one, else the production order. `||` also passes over an empty text, which `??` would keep.
 */
const keyOf = ({ documentLineId, productionOrderId }: PendingInspection) =>
  documentLineId || productionOrderId || '';

/**
 * The values for opening an inspection of a waiting item. An empty source id becomes undefined, so
 * that it is not sent as if it named something.
 */
const requestOf = (item: PendingInspection) => ({
  trigger: item.trigger,
  productId: item.productId,
  warehouseId: item.warehouseId,
  quantity: inspectedQuantity(item.quantity),
  documentLineId: item.documentLineId || undefined,
  productionOrderId: item.productionOrderId || undefined,
  planId: item.planId,
});

/** What has come in or was made and is still to be inspected. */
function PendingList({ frame, mayOpen }: { frame: Frame; mayOpen: boolean }) {
  const router = useRouter();
  const { run } = useAction();
  const pending = useQuery(quality.pending());
  /** One at a time, so that no further press opens a second inspection of the same goods. */
  const open = async (item: PendingInspection) => {
    // Goes through `run` under a single name, which also supplies the message when opening fails.
    const inspection = await run('open', () => quality.open(requestOf(item)), {
      fallback: 'Muayene açılamadı.',
    });
    // Without an inspection in hand there is no page to go to, so the user stays on the list.
    if (inspection) router.push(`/quality/${inspection.id}`);
  };
  // The `QueryView` in the header is there for the loading, error and empty states; once there are
  // items it draws nothing, and the rows come from `groups`. Those are empty until the data
  // arrives. Each row gets an `id` from `keyOf`, while the item itself stays whole for
  // `requestOf`. Without the permission the cards have no `onPress` and are just for reading.
  return (
    <GroupedList
      {...frame}
      {...pullToRefresh(pending)}
      header={
        <QueryView
          query={pending}
          empty={{
            title: 'Bekleyen muayene yok',
            description:
              'Kontrol planı olan ürünlerin mal kabulleri ve tamamlanan iş emirleri burada görünür.',
          }}
        >
          {() => null}
        </QueryView>
      }
      groups={[{ key: 'all', rows: (pending.data ?? []).map((item) => ({ ...item, id: keyOf(item) })) }]}
      cards
    >
      {(item) => (
        <RecordCard
          title={joinTexts(item.productCode, item.productName)}
          amount={qty(item.quantity, item.unitCode)}
          lines={[
            joinTexts(
              QUALITY_TRIGGER_LABELS[item.trigger],
              item.sourceNumber,
              date(item.sourceDate),
              item.supplierName,
            ),
          ]}
          onPress={mayOpen ? () => open(item) : undefined}
        />
      )}
    </GroupedList>
  );
}

/**
 * Inspections already opened, whatever their outcome; the card leads to the same page that a newly
 * opened one does.
 */
function InspectionList({ frame }: { frame: Frame }) {
  const router = useRouter();
  const inspections = useQuery(quality.inspections());
  return (
    <QueryList
      {...frame}
      query={inspections}
      empty={{ title: 'Muayene yok', description: 'Bekleyenler sekmesinden muayene açın.' }}
    >
      {(inspection) => (
        <InspectionCard inspection={inspection} onPress={() => router.push(`/quality/${inspection.id}`)} />
      )}
    </QueryList>
  );
}

/**
 * The rejected amount is compared as a number because it is decimal text, and "0.000" would count
 * as present. The date is that of the inspection, or of its creation while it has not been carried
 * out.
 */
function InspectionCard({ inspection, onPress }: { inspection: InspectionSummary; onPress: () => void }) {
  const { number, productCode, trigger, sourceNumber, status, quantity, rejectedQuantity } = inspection;
  return (
    <RecordCard
      title={joinTexts(number, productCode)}
      amount={joinTexts(qty(quantity), Number(rejectedQuantity) > 0 && `red ${qty(rejectedQuantity)}`)}
      badge={<EnumBadge value={status} labels={QUALITY_INSPECTION_STATUS_LABELS} tones={INSPECTION_TONES} />}
      lines={[
        joinTexts(
          QUALITY_TRIGGER_LABELS[trigger],
          sourceNumber,
          date(inspection.inspectedAt ?? inspection.createdAt),
        ),
      ]}
      onPress={onPress}
    />
  );
}

/** How much was rejected of what each supplier has sent, and of each product. */
function RejectRates({ frame }: { frame: Frame }) {
  // Today by the Turkish calendar day, whatever zone the device is set to.
  const dateTo = useToday('turkey');
  // The period reaches 90 days back: from 31 March of a common year to 31 December before it. The
  // group title names the same 90 days, so the two have to change together.
  const summary = useQuery(quality.summary({ dateFrom: addDays(dateTo, -90), dateTo }));
  // The empty defaults keep the code below simple while loading. They are not mistaken for a
  // result, since `groups` stays empty until `summary.data` is there, and the note about missing
  // inspections cannot show too early.
  const { bySupplier = [], byProduct = [] } = summary.data ?? {};
  // The list identifies rows by `id`, whereas a rate carries `key`. Suppliers and products share
  // this shape and so the same row layout.
  const withId = (rates: readonly RejectRate[]) => rates.map((rate) => ({ ...rate, id: rate.key }));
  return (
    <GroupedList
      {...frame}
      {...pullToRefresh(summary)}
      header={<QueryView query={summary}>{() => null}</QueryView>}
      groups={
        summary.data
          ? [
              {
                key: 'suppliers',
                title: 'Tedarikçiye göre (son 90 gün)',
                subtitle: bySupplier.length === 0 ? 'Karar verilmiş mal kabul muayenesi yok' : undefined,
                rows: withId(bySupplier),
              },
              { key: 'products', title: 'Ürüne göre', rows: withId(byProduct) },
            ]
          : []
      }
    >
      {({ name, inspections, rejectRate }) => (
        <ReportRow title={name} subtitle={`${inspections} muayene`} amount={`${percent(rejectRate)} red`} />
      )}
    </GroupedList>
  );
}
