/*
 * Adds a fault type or edits the one it is given. `faultType` decides the title, the button's
 * label and whether there is an entry to query, while the schema and the name field are the same
 * for both.
 */
import { entryOf } from '@/data';
import { serviceFaultTypeRequestSchema } from '@/domain';
import { FormSheet, TextField, useEditForm } from '@/ui';
import { type ServiceFaultType, serviceApi } from './service-api';

type FaultTypeSheetProps = {
  /** Null for a new one. */
  faultType: ServiceFaultType | null;
  onClose: () => void;
};

export function FaultTypeSheet({ faultType, onClose }: FaultTypeSheetProps) {
  // `isActive` has no field here, so a new one starts as true. `canSave` counts the trimmed name:
  // “ K ” has one character and is not enough.
  const form = useEditForm({
    record: faultType,
    query: faultType && entryOf(serviceApi.faultTypes(), faultType.id),
    initialValues: { name: '', isActive: true },
    schema: serviceFaultTypeRequestSchema,
    create: serviceApi.createFaultType,
    update: (request, { id }) => serviceApi.updateFaultType(id, request),
  });
  return (
    <FormSheet
      title={faultType?.name ?? 'Yeni arıza sebebi'}
      form={form}
      saveLabel={faultType ? 'Kaydet' : 'Ekle'}
      canSave={form.values.name.trim().length >= 2}
      onClose={onClose}
    >
      <TextField
        label="Arıza sebebi adı"
        required
        maxLength={120}
        placeholder="ör. Ekran kırığı, Sıvı teması, Yazılım"
        {...form.field('name')}
      />
    </FormSheet>
  );
}
