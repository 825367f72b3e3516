import { createQueries, useQuery } from '@/data';
import type { CustomFieldType, SetCustomFieldValueRequest } from '@/domain';
import { DateField, DecimalField, PickerField, TextField, Toggle } from '@/ui';

/** A field that the company has added to its current accounts. */
export type CustomField = {
  id: string;
  label: string;
  fieldType: CustomFieldType;
  options?: string[] | null;
  isRequired: boolean;
};

export type CustomValue = SetCustomFieldValueRequest;

export const useCustomFields = () =>
  useQuery(
    createQueries('settings:custom-fields:').get<CustomField[]>('custom-fields', {
      query: { entityType: 'CURRENT_ACCOUNT' },
    }),
  );

/** A value for each of the fields, in their order. */
export const valuesOf = (fields: readonly CustomField[], stored: readonly CustomValue[]): CustomValue[] =>
  fields.map(({ id, fieldType }) => ({
    fieldDefinitionId: id,
    value:
      stored.find(({ fieldDefinitionId }) => fieldDefinitionId === id)?.value ??
      (fieldType === 'BOOLEAN' ? false : null),
  }));

type CustomFieldInputsProps = {
  fields: readonly CustomField[];
  /** As `valuesOf` gives them. */
  values: readonly CustomValue[];
  onChange: (values: CustomValue[]) => void;
};

export function CustomFieldInputs({ fields, values, onChange }: CustomFieldInputsProps) {
  return fields.map((field, index) => (
    <CustomFieldInput
      key={field.id}
      field={field}
      value={values[index]?.value ?? null}
      onChange={(value) =>
        onChange(values.map((other, place) => (place === index ? { ...other, value } : other)))
      }
    />
  ));
}

type CustomFieldInputProps = {
  field: CustomField;
  value: CustomValue['value'];
  onChange: (value: CustomValue['value']) => void;
};

function CustomFieldInput({ field, value, onChange }: CustomFieldInputProps) {
  const { label, fieldType, options, isRequired } = field;
  if (fieldType === 'BOOLEAN') return <Toggle label={label} value={value === true} onChange={onChange} />;

  const input = {
    label,
    required: isRequired,
    value: String(value ?? ''),
    onChange: (text: string | null) => onChange(text || null),
  };
  switch (fieldType) {
    case 'SELECT':
      return (
        <PickerField
          {...input}
          options={(options ?? []).map((option) => ({ value: option, label: option }))}
          allowClear={!isRequired}
        />
      );
    case 'NUMBER':
      return <DecimalField signed {...input} />;
    case 'DATE':
      return <DateField {...input} />;
    default:
      return <TextField {...input} />;
  }
}
