/*
 * Lists the work centers with their daily capacity, working days and hourly cost. `CrudScreen`
 * runs the list and opens `WorkCenterSheet` for adding or editing; the production permission
 * decides whether either is offered.
 */
import { Permission, usePermissions, useQuery } from '@/data';
import { WEEKDAY_LABELS } from '@/domain';
import { capacityApi } from '@/features/production/capacity-api';
import { WorkCenterSheet } from '@/features/production/work-center-sheet';
import { CrudScreen, formatNumber, joinTexts, money, RecordCard, StatusBadge } from '@/ui';

export default function WorkCentersScreen() {
  const mayManage = usePermissions().can(Permission.PRODUCTION_MANAGE);
  return (
    <CrudScreen
      query={useQuery(capacityApi.workCenters())}
      empty={{
        title: 'İş istasyonu yok',
        description: 'Kesim, montaj, paketleme gibi istasyonları tanımlayın.',
      }}
      addLabel={mayManage && 'Yeni istasyon'}
      canEdit={mayManage}
      sheet={(workCenter, onClose) => <WorkCenterSheet workCenter={workCenter} onClose={onClose} />}
    >
      {({ code, name, active, hoursPerDay, parallelUnits, hourlyCost, workDays }, actions) => {
        // Capacity counts the units that work side by side: 7.5 hours a day on 2 units is shown as
        // 15 hours.
        const hours = formatNumber(hoursPerDay * parallelUnits, 'tr', 3);
        // Days appear in the order in which `workDays` holds them; nothing sorts them here.
        const days = workDays.map((day) => WEEKDAY_LABELS[day]).join(' ');
        return (
          <RecordCard
            title={joinTexts(code, name)}
            badge={active ? <StatusBadge label="Etkin" tone="success" /> : <StatusBadge label="Pasif" />}
            lines={[`Günlük kapasite ${hours} sa · ${days}`, `Saat maliyeti ${money(hourlyCost)}`]}
            actions={actions}
          />
        );
      }}
    </CrudScreen>
  );
}
