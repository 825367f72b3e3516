/*
 * Creates a vehicle from the blank values, using the fields and checks that the edit form shares.
 * Unlike there, the choices are built without an existing vehicle. After saving, the id in the
 * response leads to the new vehicle's detail route.
 */
import { inventory } from '@/data';
import { createVehicleRequestSchema } from '@/domain';
import {
  checkVehicle,
  newVehicle,
  useVehicleChoices,
  VehicleFields,
} from '@/features/inventory/vehicles/vehicle-fields';
import { FormScreen, useForm } from '@/ui';

export default function NewVehicleScreen() {
  const form = useForm({
    initialValues: newVehicle,
    choices: useVehicleChoices(),
    schema: createVehicleRequestSchema,
    validate: checkVehicle,
    submit: inventory.vehicles.create,
    success: (_, { displayName }) => `${displayName} kaydedildi.`,
    fallback: 'Araç oluşturulamadı.',
  });
  return (
    <FormScreen form={form} redirectTo={({ id }) => `/inventory/vehicles/${id}`}>
      <VehicleFields form={form} />
    </FormScreen>
  );
}
