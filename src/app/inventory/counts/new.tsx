/*
 * Creates a draft stock count for a warehouse, with an optional note, and then goes to the new
 * count by the id that the service returns.
 */
import { inventory, useWarehouses, warehouseOptions } from '@/data';
import { createStockCountRequestSchema } from '@/domain';
import { FormScreen, PickerField, TextField, useForm } from '@/ui';

export default function NewCountScreen() {
  const warehouses = useWarehouses();
  const form = useForm({
    initialValues: { warehouseId: '', notes: '' },
    choices: { warehouseId: warehouseOptions(warehouses.data) },
    schema: createStockCountRequestSchema,
    // Yields the message while no warehouse is chosen and false, meaning no error, once there is
    // one.
    validate: ({ warehouseId }) => ({ warehouseId: !warehouseId && 'Depo seçin.' }),
    submit: inventory.counts.create,
    success: 'Sayım taslağı oluşturuldu.',
    fallback: 'Sayım taslağı oluşturulamadı.',
  });
  // A warehouse is chosen again at once; only a note is worth a question.
  const dirty = Boolean(form.values.notes.trim());
  // The spread comes first, so this dirty flag replaces the form's own. A note of spaces alone is
  // trimmed to nothing and doesn't count.
  return (
    <FormScreen
      form={{ ...form, dirty }}
      redirectTo={({ id }) => `/inventory/counts/${id}`}
      saveLabel="Taslak oluştur"
    >
      <PickerField label="Depo" required source={warehouses} {...form.choice('warehouseId')} />
      <TextField label="Not" multiline {...form.field('notes')} />
    </FormScreen>
  );
}
