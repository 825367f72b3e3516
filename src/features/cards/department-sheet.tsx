/*
 * Edits a department or makes a new one in a single sheet. A null department decides for the
 * second: it gets a suggested code and goes to create, while an existing one is loaded by its id
 * and goes to update. The list of all departments feeds the choice of a parent.
 */
import { cards, type DepartmentCard, entryOf, toOptions, useCardOptions } from '@/data';
import { departmentRequestSchema } from '@/domain';
import { withoutBranch } from '@/lib';
import { AmountField, CodeField, FormSheet, Muted, PickerField, TextField, Toggle, useEditForm } from '@/ui';
import { useNextCode } from './use-next-code';

type DepartmentSheetProps = {
  /** Null for a new one. */
  department: DepartmentCard | null;
  /** All of them, also those that are no longer in use. */
  all: readonly DepartmentCard[];
  onClose: () => void;
};

export function DepartmentSheet({ department, all, onClose }: DepartmentSheetProps) {
  // An existing department keeps its code, so no next one is asked for.
  const nextCode = useNextCode(department ? null : cards.departments.nextCode());
  const { employees } = useCardOptions(['employees']);
  // As parents, the department itself and whatever hangs below it are left out, for otherwise the
  // tree could close into a circle. The paths serve as labels, which tells departments of the same
  // name apart.
  const form = useEditForm({
    record: department,
    query: department && entryOf(cards.departments.list(), department.id),
    initialValues: {
      code: nextCode,
      name: '',
      parentId: '',
      managerEmployeeId: '',
      costCenterCode: '',
      monthlyBudget: '',
      description: '',
      isActive: true,
    },
    choices: {
      parentId: toOptions(
        withoutBranch(department?.id, all, ({ parentId }) => parentId),
        ({ path }) => path,
      ),
      managerEmployeeId: employees,
    },
    schema: departmentRequestSchema,
    create: cards.departments.create,
    update: (request, { id }) => cards.departments.update(id, request),
    fallback: 'Departman kaydedilemedi.',
  });
  const name = form.values.name.trim();
  // The name is trimmed first, so a space at the end doesn't count as a new name. A new department
  // has no staff cards to warn about.
  const isRenamed = department && name && name !== department.name;

  return (
    <FormSheet title={department?.path ?? 'Yeni departman'} form={form} onClose={onClose}>
      <CodeField label="Kod" required maxLength={30} {...form.field('code')} />
      <TextField label="Departman adı" required maxLength={150} {...form.field('name')} />
      <PickerField label="Üst departman" placeholder="Yok (en üst)" allowClear {...form.choice('parentId')} />
      <PickerField
        label="Yönetici"
        placeholder="Seçilmedi"
        allowClear
        searchable
        {...form.choice('managerEmployeeId')}
      />
      <TextField label="Masraf merkezi kodu" maxLength={30} {...form.field('costCenterCode')} />
      <AmountField label="Aylık gider bütçesi (₺)" {...form.field('monthlyBudget')} />
      <TextField label="Açıklama" multiline maxLength={500} {...form.field('description')} />
      <Toggle label="Aktif" {...form.field('isActive')} />
      {isRenamed && <Muted>Ad değişirse bu departmandaki personel kartları da güncellenir.</Muted>}
    </FormSheet>
  );
}
