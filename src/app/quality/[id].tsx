import { useLocalSearchParams } from 'expo-router';
import { Permission, usePermissions, useQuery } from '@/data';
import { InspectionForm } from '@/features/quality/inspection-form';
import { InspectionPage } from '@/features/quality/inspection-page';
import { quality } from '@/features/quality/quality-api';
import { QueryScreen } from '@/ui';

export default function QualityInspectionScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const mayDecide = usePermissions().can(Permission.QUALITY_MANAGE);
  const query = useQuery(quality.inspection(id));
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(inspection) =>
        inspection.status === 'PENDING' && mayDecide ? (
          <InspectionForm key={id} inspection={inspection} query={query} />
        ) : (
          <InspectionPage inspection={inspection} query={query} />
        )
      }
    </QueryScreen>
  );
}
