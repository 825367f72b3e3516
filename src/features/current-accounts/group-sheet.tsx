import { type AccountGroupStats, extras, toOptions } from '@/data';
import { createCurrentAccountGroupRequestSchema } from '@/domain';
import { withoutBranch } from '@/lib';
import { CodeField, FormSheet, PickerField, TextField, useForm } from '@/ui';
import { CHANGED_BY_GROUPS, pathOf, useGroupTree } from './account-groups';

type GroupSheetProps = {
  /** Null for a new one. */
  group: AccountGroupStats | null;
  onClose: () => void;
};

/** Creates a category of accounts, or edits one. */
export function GroupSheet({ group, onClose }: GroupSheetProps) {
  const tree = useGroupTree().data;
  const form = useForm({
    initialValues: { name: group?.name ?? '', code: group?.code ?? '', parentId: group?.parentId ?? '' },
    choices: { parentId: tree && toOptions(withoutBranch(group?.id, tree), pathOf) },
    schema: createCurrentAccountGroupRequestSchema,
    submit: (request) => (group ? extras.groups.update(group.id, request) : extras.groups.create(request)),
    invalidate: CHANGED_BY_GROUPS,
    success: 'Kategori kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  const { name, code } = form.values;
  return (
    <FormSheet
      title={group ? 'Kategoriyi düzenle' : 'Yeni kategori'}
      form={form}
      canSave={name.trim().length >= 2 && code !== ''}
      onClose={onClose}
    >
      <TextField label="Ad" required {...form.field('name')} />
      <CodeField
        label="Kod"
        required
        {...form.field('code')}
        onChange={(typed) => form.setValues({ code: typed.toUpperCase().replace(/[^A-Z0-9_-]/g, '') })}
      />
      <PickerField label="Üst kategori" placeholder="Ana kategori" allowClear {...form.choice('parentId')} />
    </FormSheet>
  );
}
