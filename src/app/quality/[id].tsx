/*
 * Opens one quality inspection, as a form while it is pending and the user may decide on it, and
 * otherwise as a page to read. The form is keyed by the route id, so moving to another inspection
 * starts it with fresh state.
 */
import { useLocalSearchParams } from 'expo-router';
import { Permission, usePermissions } from '@/data';
import { InspectionForm } from '@/features/quality/inspection-form';
import { InspectionPage } from '@/features/quality/inspection-page';
import { quality } from '@/features/quality/quality-api';
import { RecordRoute } from '@/ui';

export default function QualityInspectionScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const mayDecide = usePermissions().can(Permission.QUALITY_MANAGE);
  return (
    <RecordRoute read={quality.inspection}>
      {(inspection, query) =>
        inspection.status === 'PENDING' && mayDecide ? (
          <InspectionForm key={id} id={id} inspection={inspection} query={query} />
        ) : (
          <InspectionPage inspection={inspection} />
        )
      }
    </RecordRoute>
  );
}
