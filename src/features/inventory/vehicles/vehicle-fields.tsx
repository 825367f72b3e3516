/*
 * Holds the parts of a vehicle form: blank values, the check of its required texts, the options of
 * its pickers and the fields themselves. They fit together by field name: each key that
 * useVehicleChoices returns is one that VehicleFields asks of form.choice.
 */
import { toOptions, useBranches, useCardOptions, type Vehicle } from '@/data';
import { CodeField, FieldRow, type Form, PickerField, TextField, Toggle } from '@/ui';

export const newVehicle = {
  code: '',
  plateNumber: '',
  displayName: '',
  brand: '',
  model: '',
  branchId: '',
  assignedUserId: '',
  responsibleUserId: '',
  notes: '',
  isActive: true,
};

/**
 * Derived from the blank values, so a field added there becomes known to the form's type as well.
 */
type VehicleValues = typeof newVehicle;

const INCOMPLETE = 'Kod, plaka ve görünen ad zorunlu.';

/**
 * Gives false for a text that is filled and the message for one that is empty or only spaces. The
 * three share one message, which is why it names all of them.
 */
export const checkVehicle = ({ code, plateNumber, displayName }: VehicleValues) => ({
  code: !code.trim() && INCOMPLETE,
  plateNumber: !plateNumber.trim() && INCOMPLETE,
  displayName: !displayName.trim() && INCOMPLETE,
});

export function useVehicleChoices(stored?: Vehicle) {
  const branches = useBranches().data;
  // One list of users serves both pickers, so the same person can be chosen as assigned and as
  // responsible.
  const { users } = useCardOptions(['users'], stored);
  return {
    branchId: toOptions(branches, ({ name }) => name),
    assignedUserId: users,
    responsibleUserId: users,
  };
}

export function VehicleFields({ form }: { form: Form<VehicleValues> }) {
  return (
    <>
      <FieldRow>
        <CodeField label="Kod" required {...form.field('code')} />
        <CodeField label="Plaka" required {...form.field('plateNumber')} />
      </FieldRow>
      <TextField label="Görünen ad" required {...form.field('displayName')} />
      <FieldRow>
        <TextField label="Marka" {...form.field('brand')} />
        <TextField label="Model" {...form.field('model')} />
      </FieldRow>
      <PickerField label="Şube" placeholder="Seçilmedi" allowClear {...form.choice('branchId')} />
      <PickerField
        label="Atanan kullanıcı"
        placeholder="Seçilmedi"
        allowClear
        {...form.choice('assignedUserId')}
      />
      <PickerField
        label="Sorumlu kullanıcı"
        placeholder="Seçilmedi"
        allowClear
        {...form.choice('responsibleUserId')}
      />
      <TextField label="Notlar" multiline {...form.field('notes')} />
      <Toggle label="Aktif" {...form.field('isActive')} />
    </>
  );
}
