/*
 * Lists sales reps with this month's sales against their target, and lets those who may manage
 * sales add, edit and delete them. CrudScreen drives the flow: it receives the query, the texts,
 * the deletion settings and the sheet, and passes the ready-made row actions to the card renderer.
 * Reading and managing are separate permissions, so a user may see the list without being offered
 * changes.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { SalesRepSheet } from '@/features/cards/sales-rep-sheet';
import { type SalesRepCard, salesReps } from '@/features/cards/sales-reps-api';
import { CrudScreen, joinTexts, money, percent, RecordCard, StatusBadge, showSuccess, Toggle } from '@/ui';

/**
 * Any one of these is enough to load the list.
 */
const READERS = [Permission.SALES_VIEW, Permission.PURCHASE_VIEW, Permission.CURRENT_ACCOUNT_VIEW];

export default function SalesRepsScreen() {
  const router = useRouter();
  const { can, canAny } = usePermissions();
  const mayManage = can(Permission.SALES_MANAGE);
  const [showInactive, setShowInactive] = useState(false);
  // The query is switched off for a user with none of the reading permissions, so no request is
  // made for them. The toggle is part of the request, so inactive reps are fetched when asked for
  // rather than filtered here.
  const list = useQuery(salesReps.list(showInactive), { enabled: canAny(READERS) });

  return (
    <CrudScreen
      query={list}
      header={<Toggle label="Pasif plasiyerleri de göster" value={showInactive} onChange={setShowInactive} />}
      empty={{
        title: 'Plasiyer yok',
        description: 'Satış temsilcilerinizi ekleyin; faturalarda seçip prim ve hedeflerini izleyin.',
      }}
      addLabel={mayManage && 'Yeni plasiyer'}
      canEdit={mayManage}
      deletion={({ id, name }) =>
        mayManage && {
          title: 'Plasiyer silinsin mi?',
          description: `${name} silinecek. Belgelerde kullanıldıysa pasife alınır.`,
          action: async () => {
            // Removal has two successful outcomes: a rep used in documents is set inactive instead
            // of deleted. The message depends on the reply, and a reply without content counts as
            // a plain deletion.
            const removal = await salesReps.remove(id);
            showSuccess(
              removal?.deactivated
                ? `${name} belgelerde kullanıldığı için pasife alındı.`
                : `${name} silindi.`,
            );
          },
          fallback: 'Silinemedi.',
        }
      }
      sheet={(salesRep, onClose) => <SalesRepSheet salesRep={salesRep} onClose={onClose} />}
      testID="sales-reps"
    >
      {(salesRep, actions) => {
        const { id, code, name, region, userName, commissionRate, monthNetSales, monthlyTarget } = salesRep;
        // With no monthly target the suffix is empty and the line shows the sales alone. With a
        // target but no rate, the rate is shown as 0 percent.
        const target = monthlyTarget
          ? ` / hedef ${money(monthlyTarget)} (${percent(salesRep.monthTargetRate ?? 0)})`
          : '';
        return (
          <RecordCard
            title={`${code} · ${name}`}
            name={name}
            badge={<TargetBadge salesRep={salesRep} />}
            lines={[
              joinTexts(region, userName, `Prim ${percent(commissionRate)}`),
              `Bu ay ${money(monthNetSales)}${target}`,
            ]}
            dimmed={!salesRep.isActive}
            onPress={() => router.push(`/cards/sales-reps/${id}`)}
            actions={actions}
          />
        );
      }}
    </CrudScreen>
  );
}

/**
 * The order of the checks matters: an inactive rep gets the passive badge even when a rate exists.
 * An undefined rate gives no badge, while a rate of 0 still does. The tone changes at exactly 100,
 * so 99 is info and 100 is success.
 */
function TargetBadge({ salesRep: { isActive, monthTargetRate } }: { salesRep: SalesRepCard }) {
  if (!isActive) return <StatusBadge label="Pasif" tone="neutral" />;
  if (monthTargetRate === undefined) return null;
  return <StatusBadge label={percent(monthTargetRate)} tone={monthTargetRate >= 100 ? 'success' : 'info'} />;
}
