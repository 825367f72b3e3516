/*
 * Shows the sheet in which a branch is added or edited. One form serves both cases: whether
 * `branch` is null decides the title, the schema and which of the two writes is used. The fields
 * hold no values themselves but are bound by name to the form, which also carries the texts for
 * how a save ended.
 */
import { type BranchCard, cards, entryOf, useCardOptions } from '@/data';
import { branchCardRequestSchema, updateBranchCardRequestSchema } from '@/domain';
import { CodeField, FormSheet, PickerField, TextField, Toggle, useEditForm } from '@/ui';

type BranchSheetProps = {
  /** Null for a new one. */
  branch: BranchCard | null;
  onClose: () => void;
};

export function BranchSheet({ branch, onClose }: BranchSheetProps) {
  const { users } = useCardOptions(['users']);
  // For a new branch both `record` and `query` are null, as there is no stored entry to follow.
  const form = useEditForm({
    record: branch,
    query: branch && entryOf(cards.branches.list(), branch.id),
    initialValues: {
      name: '',
      code: '',
      city: '',
      district: '',
      addressLine1: '',
      phone: '',
      email: '',
      managerUserId: '',
      notes: '',
      isActive: true,
    },
    choices: { managerUserId: users },
    schema: branch ? updateBranchCardRequestSchema : branchCardRequestSchema,
    // Both writes go through the same `save`; the undefined id is what marks a new branch.
    create: (request) => cards.branches.save(undefined, request),
    update: (request, { id }) => cards.branches.save(id, request),
    // The values still hold what was typed, so " Ereğli deposu " has to be trimmed to be announced
    // as "Ereğli deposu kaydedildi."
    success: (_, { name }) => `${name.trim()} kaydedildi.`,
    fallback: 'Şube kaydedilemedi.',
  });

  // The headquarters get no switch for `isActive`, so they can't be closed from this sheet.
  return (
    <FormSheet title={branch?.name ?? 'Yeni şube'} form={form} onClose={onClose}>
      <TextField label="Şube adı" required maxLength={150} {...form.field('name')} />
      <CodeField label="Şube kodu" required maxLength={30} {...form.field('code')} />
      <TextField label="İl" maxLength={100} {...form.field('city')} />
      <TextField label="İlçe" maxLength={100} {...form.field('district')} />
      <TextField label="Adres" maxLength={255} {...form.field('addressLine1')} />
      <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('phone')} />
      <TextField label="E-posta" keyboardType="email-address" maxLength={255} {...form.field('email')} />
      <PickerField
        label="Şube sorumlusu"
        placeholder="Seçilmedi"
        allowClear
        {...form.choice('managerUserId')}
      />
      <TextField label="Notlar" multiline maxLength={1000} {...form.field('notes')} />
      {!branch?.isHeadquarters && <Toggle label="Aktif" {...form.field('isActive')} />}
    </FormSheet>
  );
}
