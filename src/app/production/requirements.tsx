/*
 * Shows how much of each component is needed and how much is there, warehouse by warehouse, under
 * a notice that sums up the shortages. A single test for shortage decides both the count in the
 * notice and the wording on the cards, so the two agree.
 */
import { useQuery } from '@/data';
import { type MaterialRequirement, productionApi } from '@/features/production/production-api';
import { joinTexts, Notice, QueryScreen, qty, RecordCard } from '@/ui';

/**
 * Compares as a number because a text such as '0.000' is truthy and would pass for a shortage;
 * '2.5' does count as one.
 */
const isShort = ({ shortage }: MaterialRequirement) => Number(shortage) > 0;

export default function MaterialRequirementsScreen() {
  const query = useQuery(productionApi.requirements());
  return (
    <QueryScreen query={query} empty={{ title: 'Açık iş emri yok' }} testID="material-requirements">
      {(requirements) => {
        // Counts rows and not distinct components, so one that is short in two warehouses adds
        // two.
        const short = requirements.filter(isShort).length;
        return (
          <>
            {short > 0 ? (
              <Notice tone="warning">{`${short} bileşende stok yetersiz.`}</Notice>
            ) : (
              <Notice tone="success">Tüm bileşenler depoda mevcut.</Notice>
            )}
            {requirements.map((requirement) => {
              const { component, warehouse, required, available, shortage } = requirement;
              return (
                <RecordCard
                  key={`${component.id} ${warehouse.id}`}
                  title={joinTexts(component.name, warehouse.name)}
                  amount={isShort(requirement) ? `Eksik ${qty(shortage, component.unitCode)}` : 'Yeterli'}
                  lines={[`Gereken / depoda: ${qty(required)} / ${qty(available, component.unitCode)}`]}
                />
              );
            })}
          </>
        );
      }}
    </QueryScreen>
  );
}
