/*
 * A form sheet that creates a project or edits one. The project prop decides which: null brings a
 * proposed code and blank values, a record brings a query for its full detail. useEditForm holds
 * the values and the inputs bind to it by name, except the customer, whose id and name are two
 * values that have to change together.
 */
import { CurrentAccountField } from '@/business/current-account-field';
import { cards, type ProjectDetail, useCardOptions } from '@/data';
import { PROJECT_STATUS_LABELS, type ProjectStatus, projectRequestSchema } from '@/domain';
import {
  AmountField,
  CodeField,
  DateField,
  FieldRow,
  FormSheet,
  PickerField,
  TextButton,
  TextField,
  useEditForm,
} from '@/ui';
import { useNextCode } from './use-next-code';

/**
 * Amounts and dates are held as text here. The customer takes two entries: the id tells whether
 * one is chosen, the name is what the field shows.
 */
const newProject = {
  code: '',
  name: '',
  status: 'ACTIVE' as ProjectStatus,
  currentAccountId: '',
  currentAccountName: '',
  managerUserId: '',
  startDate: '',
  endDate: '',
  contractAmount: '',
  budget: '',
  location: '',
  description: '',
};

/** Null for a new project. */
type ProjectSheetProps = { project: ProjectDetail | null; onClose: () => void };

export function ProjectSheet({ project, onClose }: ProjectSheetProps) {
  // An existing project has its code already, so null goes in place of the query. The condition
  // sits in the argument because a hook has to run on every render.
  const nextCode = useNextCode(project ? null : cards.projects.nextCode());
  const { users } = useCardOptions(['users']);
  const form = useEditForm({
    record: project,
    query: project && cards.projects.get(project.id),
    initialValues: { ...newProject, code: nextCode },
    choices: { managerUserId: users },
    schema: projectRequestSchema,
    create: cards.projects.create,
    // The id comes with the second argument, so the project prop, which is null for a new project,
    // needs no check here.
    update: (request, { id }) => cards.projects.update(id, request),
    fallback: 'Proje kaydedilemedi.',
  });
  // Without an id the field gets null instead of an object with an empty name, and the button that
  // removes the customer is hidden.
  const { currentAccountId, currentAccountName } = form.values;

  return (
    <FormSheet
      title={form.record ? `${form.record.code} · ${form.record.name}` : 'Yeni proje'}
      form={form}
      onClose={onClose}
    >
      <CodeField label="Proje kodu" required maxLength={30} {...form.field('code')} />
      <TextField label="Proje adı" required maxLength={200} {...form.field('name')} />
      <PickerField label="Durum" labels={PROJECT_STATUS_LABELS} {...form.field('status')} />
      <CurrentAccountField
        label="Müşteri (cari)"
        required={false}
        value={currentAccountId ? { name: currentAccountName } : null}
        onChange={({ id, name }) => form.setValues({ currentAccountId: id, currentAccountName: name })}
        error={form.errorOf('currentAccountId')}
      />
      {currentAccountId !== '' && (
        <TextButton
          label="Müşteriyi kaldır"
          onPress={() => form.setValues({ currentAccountId: '', currentAccountName: '' })}
        />
      )}
      <PickerField
        label="Proje yöneticisi"
        placeholder="Seçilmedi"
        allowClear
        {...form.choice('managerUserId')}
      />
      <FieldRow>
        <DateField label="Başlangıç" {...form.field('startDate')} />
        <DateField label="Bitiş (planlanan)" {...form.field('endDate')} />
      </FieldRow>
      <AmountField label="Sözleşme / teklif tutarı (₺)" {...form.field('contractAmount')} />
      <AmountField label="Gider bütçesi (₺)" {...form.field('budget')} />
      <TextField label="Konum / şantiye" maxLength={200} {...form.field('location')} />
      <TextField label="Açıklama" multiline maxLength={2000} {...form.field('description')} />
    </FormSheet>
  );
}
