/*
 * Lists the quality plans on a CRUD screen, one card for each plan, and opens the plan sheet for a
 * plan to add or edit. A card names the product that the plan is for, or says that it applies to
 * all products if it has no product id. Triggers are translated through their labels, while
 * criteria appear only as a count.
 */
import { Permission, usePermissions, useQuery } from '@/data';
import { QUALITY_TRIGGER_LABELS } from '@/domain';
import { PlanSheet } from '@/features/quality/plan-sheet';
import { quality } from '@/features/quality/quality-api';
import { CrudScreen, joinTexts, RecordCard, StatusBadge } from '@/ui';

export default function QualityPlansScreen() {
  // The same flag feeds addLabel and canEdit, so adding and editing stay tied to one permission.
  // Without it addLabel is false instead of a text.
  const mayManage = usePermissions().can(Permission.QUALITY_MANAGE);
  return (
    <CrudScreen
      query={useQuery(quality.plans())}
      empty={{
        title: 'Plan yok',
        description: 'Mal kabul ya da üretim çıkışında kontrol edilecek ürünler için plan tanımlayın.',
      }}
      addLabel={mayManage && 'Yeni plan'}
      canEdit={mayManage}
      sheet={(plan, onClose) => <PlanSheet plan={plan} onClose={onClose} />}
    >
      {(
        { name, active, productId, productCode, productName, triggers, criteria, inspectionCount },
        actions,
      ) => (
        <RecordCard
          title={name}
          badge={<StatusBadge label={active ? 'Etkin' : 'Pasif'} tone={active ? 'success' : 'neutral'} />}
          lines={[
            productId ? joinTexts(productCode, productName) : 'Genel (tüm ürünler)',
            `Kontrol anı: ${triggers.map((trigger) => QUALITY_TRIGGER_LABELS[trigger]).join(', ')}`,
            `Kriter / muayene: ${criteria.length} / ${inspectionCount}`,
          ]}
          actions={actions}
        />
      )}
    </CrudScreen>
  );
}
