/*
 * Loads a warehouse by its route and lets the user change it. The form sits in a component of its
 * own, so its hooks start with a record already at hand. The fields are those of the creation
 * form, joined by a switch for the active state.
 */
import { inventory, type WarehouseRecord } from '@/data';
import { updateWarehouseRequestSchema } from '@/domain';
import { newWarehouse, WarehouseFields } from '@/features/inventory/warehouses/warehouse-fields';
import { FormScreen, RecordRoute, Toggle, useEditForm } from '@/ui';

export default function EditWarehouseScreen() {
  return (
    <RecordRoute read={inventory.warehouses.get} fresh errorTitle="Depo bulunamadı.">
      {(warehouse) => <EditWarehouse warehouse={warehouse} />}
    </RecordRoute>
  );
}

function EditWarehouse({ warehouse }: { warehouse: WarehouseRecord }) {
  const { id } = warehouse;
  // `isActive` is added to the shared starting values because the switch below binds to a form
  // field of that name.
  const form = useEditForm({
    record: warehouse,
    query: inventory.warehouses.get(id),
    initialValues: { ...newWarehouse, isActive: true },
    schema: updateWarehouseRequestSchema,
    submit: (request) => inventory.warehouses.update(id, request),
    fallback: 'Depo güncellenemedi. Başka biri kaydı değiştirdiyse detayı yenileyin.',
  });
  return (
    <FormScreen
      form={form}
      newPage="/inventory/warehouses/new"
      backTo={`/inventory/warehouses/${id}`}
      testID="edit-warehouse"
    >
      <WarehouseFields form={form} />
      <Toggle label="Aktif" {...form.field('isActive')} />
    </FormScreen>
  );
}
