/*
 * Creates or edits a work center in one form sheet. With a record, the form starts from its stored
 * values and saves through updateWorkCenter; with null, it starts from the initial values and
 * saves through createWorkCenter. Numbers typed as decimals are held as text in between.
 */
import { entryOf } from '@/data';
import { workCenterUpsertSchema } from '@/domain';
import {
  AmountField,
  DecimalField,
  FieldRow,
  FormSheet,
  TextField,
  Toggle,
  useEditForm,
  WeekdayField,
  WholeNumberField,
} from '@/ui';
import { capacityApi, type WorkCenter } from './capacity-api';

type WorkCenterSheetProps = {
  /** Null for a new one. */
  workCenter: WorkCenter | null;
  onClose: () => void;
};

export function WorkCenterSheet({ workCenter, onClose }: WorkCenterSheetProps) {
  const form = useEditForm({
    record: workCenter,
    query: workCenter && entryOf(capacityApi.workCenters(), workCenter.id),
    initialValues: {
      code: '',
      name: '',
      hoursPerDay: '8',
      parallelUnits: 1,
      hourlyCost: '0',
      workDays: [1, 2, 3, 4, 5],
      active: true,
    },
    // Only the two decimal fields need converting to text.
    toValues: ({ hoursPerDay, hourlyCost }) => ({
      hoursPerDay: String(hoursPerDay),
      hourlyCost: String(hourlyCost),
    }),
    schema: workCenterUpsertSchema,
    // An empty or zero number of parallel units is sent as 1. The days are copied before sorting,
    // since sort would otherwise reorder the form's own array.
    toRequest: ({ parallelUnits, workDays, ...values }) => ({
      ...values,
      parallelUnits: parallelUnits || 1,
      workDays: [...workDays].sort(),
    }),
    create: capacityApi.createWorkCenter,
    update: (request, { id }) => capacityApi.updateWorkCenter(id, request),
    success: 'İş istasyonu kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  // These four decide whether saving is possible. An empty number of hours counts as 0 and blocks
  // it, while text that is no number passes this check and is left to the schema.
  const { code, name, hoursPerDay, workDays } = form.values;

  return (
    <FormSheet
      title={workCenter?.name ?? 'Yeni istasyon'}
      form={form}
      onClose={onClose}
      canSave={
        code.trim() !== '' && name.trim().length >= 2 && Number(hoursPerDay) !== 0 && workDays.length > 0
      }
    >
      <TextField label="Kod" required maxLength={30} {...form.field('code')} />
      <TextField label="Ad" required maxLength={120} {...form.field('name')} />
      <FieldRow>
        <DecimalField label="Günlük çalışma saati" selectTextOnFocus {...form.field('hoursPerDay')} />
        <WholeNumberField
          label="Paralel birim (makine/ekip)"
          selectTextOnFocus
          {...form.field('parallelUnits')}
        />
      </FieldRow>
      <AmountField label="Saat maliyeti (₺)" selectTextOnFocus {...form.field('hourlyCost')} />
      <WeekdayField label="Çalışma günleri" {...form.field('workDays')} />
      <Toggle label="Etkin" {...form.field('active')} />
    </FormSheet>
  );
}
