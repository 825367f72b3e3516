/*
 * Lists the recipes with their routings and opens a sheet to define or change the steps of one.
 * Routings and work centers are combined into one query, because a routing can be edited only when
 * an active work center exists. If there is none, a notice says so and the buttons are disabled.
 */
import { useState } from 'react';
import { combineQueries, Permission, usePermissions, useQuery } from '@/data';
import { capacityApi, type Routing } from '@/features/production/capacity-api';
import { RoutingSheet } from '@/features/production/routing-sheet';
import { minutesText } from '@/features/production/texts';
import { joinTexts, money, Notice, QueryList, RecordCard } from '@/ui';

export default function RoutingsScreen() {
  const mayManage = usePermissions().can(Permission.PRODUCTION_MANAGE);
  const [edited, setEdited] = useState<Routing>();
  const query = combineQueries({
    routings: useQuery(capacityApi.routings()),
    workCenters: useQuery(capacityApi.workCenters()),
  });
  // While nothing has loaded, routings stays undefined, so the list is not handed an empty result
  // too early.
  const { routings, workCenters = [] } = query.data ?? {};
  // The first active center in the list, or an empty string when there is none. The notice also
  // waits for the data, so it doesn't flash up during loading.
  const usualCenterId = workCenters.find(({ active }) => active)?.id ?? '';

  return (
    <>
      <QueryList
        query={{ ...query, data: routings?.map((routing) => ({ id: routing.bomId, ...routing })) }}
        header={query.data && !usualCenterId && <Notice tone="warning">Önce iş istasyonu tanımlayın.</Notice>}
        empty={{ title: 'Reçete yok', description: 'Önce reçete tanımlayın.' }}
      >
        {(routing) => {
          const { bomName, productCode, steps, unitMinutes, unitCost } = routing;
          // A recipe without steps is still listed, and its button then offers to define a routing
          // instead of editing one.
          const hasSteps = steps.length > 0;
          return (
            <RecordCard
              title={joinTexts(bomName, productCode)}
              name={bomName}
              lines={[
                hasSteps ? steps.map(({ name }) => name).join(' → ') : 'Rota yok',
                hasSteps && `Birim süre / maliyet ${minutesText(unitMinutes)} · ${money(unitCost)}`,
              ]}
              actions={[
                mayManage && {
                  label: hasSteps ? 'Düzenle' : 'Rota tanımla',
                  disabled: !usualCenterId,
                  onPress: () => setEdited(routing),
                },
              ]}
            />
          );
        }}
      </QueryList>
      {edited && (
        <RoutingSheet
          routing={edited}
          workCenters={workCenters}
          usualCenterId={usualCenterId}
          onClose={() => setEdited(undefined)}
        />
      )}
    </>
  );
}
