/*
 * Shows the form for a category's name, code and parent, both for a new category and for an
 * existing one. Creating and updating end in the same save call, which gets undefined in place of
 * an id for a new category.
 */
import { entryOf, toOptions } from '@/data';
import { createCurrentAccountGroupRequestSchema, updateCurrentAccountGroupRequestSchema } from '@/domain';
import { withoutBranch } from '@/lib';
import { CodeField, FormSheet, PickerField, TextField, useEditForm } from '@/ui';
import { type AccountGroupStats, accountGroups, parentOf, pathOf, useGroupTree } from './account-groups-api';

type GroupSheetProps = {
  /** Null for a new one. */
  group: AccountGroupStats | null;
  onClose: () => void;
};

/** Creates a category of accounts, or edits one. */
export function GroupSheet({ group, onClose }: GroupSheetProps) {
  const tree = useGroupTree().data;
  // The parent choices come from the tree without the branch of the edited category, because a
  // parent from its own branch would close the tree into a loop.
  const form = useEditForm({
    record: group,
    query: group && entryOf(accountGroups.stats(), group.id),
    initialValues: { name: '', code: '', parentId: '' },
    choices: { parentId: tree && toOptions(withoutBranch(group?.id, tree, parentOf), pathOf) },
    schema: group ? updateCurrentAccountGroupRequestSchema : createCurrentAccountGroupRequestSchema,
    create: (request) => accountGroups.save(undefined, request),
    update: (request, { id }) => accountGroups.save(id, request),
    success: 'Kategori kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  // Saving needs a name of two characters after trimming and a code. The code is upper-cased
  // before other characters are stripped, so "ab 1" becomes "AB1", while a letter such as "ş" is
  // dropped.
  const { name, code } = form.values;
  return (
    <FormSheet
      title={form.record ? 'Kategoriyi düzenle' : 'Yeni kategori'}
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
