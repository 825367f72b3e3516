import { useState } from 'react';
import { type CustomField, customFields, entryOf } from '@/data';
import {
  CUSTOM_FIELD_TYPE_LABELS,
  type CustomFieldEntity,
  type CustomFieldType,
  createCustomFieldDefinitionRequestSchema,
  customFieldKey,
  updateCustomFieldDefinitionRequestSchema,
} from '@/domain';
import { FormSheet, PickerField, TextField, Toggle, useEditForm, WholeNumberField } from '@/ui';

type CustomFieldSheetProps = {
  entityType: CustomFieldEntity;
  /** Null for a new one. */
  field: CustomField | null;
  /** Where a new one stands among the others. */
  nextOrder: number;
  onClose: () => void;
};

type Values = {
  label: string;
  key: string;
  fieldType: CustomFieldType;
  /** One on each line. */
  options: string;
  isRequired: boolean;
  sortOrder: number;
};

const linesOf = (text: string) =>
  text
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);

export function CustomFieldSheet({ entityType, field, nextOrder, onClose }: CustomFieldSheetProps) {
  // It stays: a save whose answer was lost has taken it, and with the next one its repetition would be another field.
  const [sortOrder] = useState(nextOrder);
  const initialValues: Values = {
    label: '',
    key: '',
    fieldType: 'TEXT',
    options: '',
    isRequired: false,
    sortOrder,
  };
  const form = useEditForm({
    record: field,
    query: field && entryOf(customFields.list(entityType), field.id),
    initialValues,
    toValues: ({ options }) => ({ options: options?.join('\n') ?? '' }),
    toRequest: ({ options, ...values }: Values) => ({
      ...values,
      entityType,
      key: values.key || customFieldKey(values.label),
      options: values.fieldType === 'SELECT' ? linesOf(options) : undefined,
    }),
    schema: field ? updateCustomFieldDefinitionRequestSchema : createCustomFieldDefinitionRequestSchema,
    validate: ({ fieldType, options }) => ({
      // Nobody could fill it in, and a record that requires it could never be saved.
      options: fieldType === 'SELECT' && linesOf(options).length === 0 && 'En az bir seçenek girin.',
    }),
    create: (request) => customFields.save(undefined, request),
    update: (request, { id }) => customFields.save(id, request),
    fallback: 'Alan kaydedilemedi.',
  });
  /** The key follows the name until somebody changes it. */
  const rename = (label: string) =>
    form.setValues((last) => ({
      label,
      key: !field && last.key === customFieldKey(last.label) ? customFieldKey(label) : last.key,
    }));
  return (
    <FormSheet
      title={form.record ? 'Alanı düzenle' : 'Yeni alan'}
      form={form}
      onClose={onClose}
      canSave={form.values.label.trim() !== ''}
    >
      <TextField label="Alan adı" required maxLength={150} {...form.field('label')} onChange={rename} />
      <TextField
        label="Anahtar (dışa aktarma ve API’de)"
        required
        maxLength={60}
        autoCapitalize="none"
        autoCorrect={false}
        editable={!field}
        {...form.field('key')}
      />
      <PickerField label="Tür" labels={CUSTOM_FIELD_TYPE_LABELS} {...form.field('fieldType')} />
      <WholeNumberField label="Sıra" {...form.field('sortOrder')} />
      {form.values.fieldType === 'SELECT' && (
        <TextField label="Seçenekler (her satıra bir)" required multiline {...form.field('options')} />
      )}
      <Toggle label="Zorunlu alan" {...form.field('isRequired')} />
    </FormSheet>
  );
}
