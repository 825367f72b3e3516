/*
 * Edits an existing vehicle with the fields and checks that the form for a new vehicle uses. The
 * route loads the record with `fresh` set, and useEditForm gets that record, its query and the
 * blank vehicle as initial values. After that the form leads back to the vehicle's detail route.
 */
import { inventory, type Vehicle } from '@/data';
import { updateVehicleRequestSchema } from '@/domain';
import {
  checkVehicle,
  newVehicle,
  useVehicleChoices,
  VehicleFields,
} from '@/features/inventory/vehicles/vehicle-fields';
import { FormScreen, RecordRoute, useEditForm } from '@/ui';

export default function EditVehicleScreen() {
  return (
    <RecordRoute read={inventory.vehicles.get} fresh errorTitle="Araç bulunamadı.">
      {(vehicle) => <EditVehicle vehicle={vehicle} />}
    </RecordRoute>
  );
}

function EditVehicle({ vehicle }: { vehicle: Vehicle }) {
  const { id } = vehicle;
  const form = useEditForm({
    record: vehicle,
    query: inventory.vehicles.get(id),
    initialValues: newVehicle,
    choices: useVehicleChoices(vehicle),
    schema: updateVehicleRequestSchema,
    validate: checkVehicle,
    // The id comes from the loaded record and not from the form, so the update goes to this
    // vehicle whatever the fields hold.
    submit: (request) => inventory.vehicles.update(id, request),
    success: (_, { displayName }) => `${displayName} kaydedildi.`,
    fallback: 'Araç güncellenemedi. Kayıt başka biri tarafından değiştirilmiş olabilir.',
  });
  return (
    <FormScreen form={form} newPage="/inventory/vehicles/new" backTo={`/inventory/vehicles/${id}`}>
      <VehicleFields form={form} />
    </FormScreen>
  );
}
