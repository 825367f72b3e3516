/*
 * Creates a warehouse from the shared fields and then opens its detail page.
 */
import { inventory } from '@/data';
import { type CreateWarehouseRequest, createWarehouseRequestSchema } from '@/domain';
import { newWarehouse, WarehouseFields } from '@/features/inventory/warehouses/warehouse-fields';
import { FormScreen, useForm } from '@/ui';

const INCOMPLETE = 'Kod ve ad zorunlu.';

export default function NewWarehouseScreen() {
  const form = useForm({
    initialValues: newWarehouse,
    schema: createWarehouseRequestSchema,
    // Trims before checking, so a code of blanks alone counts as missing. Both fields carry the
    // same message, each under its own key.
    validate: ({ code, name }) => ({ code: !code.trim() && INCOMPLETE, name: !name.trim() && INCOMPLETE }),
    // The type is not asked for but follows from `isMain`, so the two cannot contradict each other
    // in the request.
    toRequest: (warehouse): CreateWarehouseRequest => ({
      ...warehouse,
      warehouseType: warehouse.isMain ? 'MAIN' : 'BRANCH',
    }),
    submit: inventory.warehouses.create,
    fallback: 'Depo oluşturulamadı.',
  });
  return (
    <FormScreen form={form} redirectTo={({ id }) => `/inventory/warehouses/${id}`} testID="new-warehouse">
      <WarehouseFields form={form} />
    </FormScreen>
  );
}
