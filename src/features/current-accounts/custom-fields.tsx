import type { CustomField } from '@/data';
import type { SetCustomFieldValueRequest } from '@/domain';
import {
  BAD_DATE,
  BAD_NUMBER,
  DateField,
  DecimalField,
  date,
  isIsoDate,
  NOT_A_NUMBER,
  PickerField,
  qty,
  TextField,
  Toggle,
} from '@/ui';

type CustomValue = SetCustomFieldValueRequest['value'];

/** What an account has in the company's own fields, by their ids. */
export type CustomValues = Readonly<Record<string, CustomValue>>;

/** A value for each of the fields. */
export const customValuesOf = (
  fields: readonly CustomField[],
  stored: readonly SetCustomFieldValueRequest[],
): CustomValues =>
  Object.fromEntries(
    fields.map(({ id, fieldType }) => [
      id,
      stored.find(({ fieldDefinitionId }) => fieldDefinitionId === id)?.value ??
        (fieldType === 'BOOLEAN' ? false : null),
    ]),
  );

/** The values as they are read, by the labels of the fields. */
export const customTextsOf = (
  fields: readonly CustomField[],
  stored: readonly SetCustomFieldValueRequest[],
): Record<string, string> => {
  const values = customValuesOf(fields, stored);
  return Object.fromEntries(fields.map(({ id, label, fieldType }) => [label, textOf(fieldType, values[id])]));
};

function textOf(type: CustomField['fieldType'], value: CustomValue = null): string {
  if (type === 'BOOLEAN') return value ? 'Evet' : 'Hayır';
  if (value === null) return '—';
  if (type === 'DATE') return date(String(value));
  return type === 'NUMBER' ? qty(String(value)) : String(value);
}

/**
 * The values as the service takes them, which refuses those of a field that a colleague has deleted meanwhile.
 * It leaves alone what isn't among them.
 */
export const toCustomFieldsRequest = (
  fields: readonly CustomField[],
  values: Partial<CustomValues>,
): SetCustomFieldValueRequest[] =>
  fields.flatMap(({ id }) => {
    const value = values[id];
    return value === undefined ? [] : [{ fieldDefinitionId: id, value }];
  });

/** What the service would store although it is no date or number, by the paths of the fields. */
export const customFieldErrors = (fields: readonly CustomField[], values: CustomValues, path = '') =>
  Object.fromEntries(
    fields.map(({ id, fieldType }) => {
      const value = values[id];
      if (value === NOT_A_NUMBER) return [path + id, BAD_NUMBER];
      return [path + id, fieldType === 'DATE' && !!value && !isIsoDate(String(value)) && BAD_DATE];
    }),
  );

type FieldProps = { value: CustomValue; onChange: (value: CustomValue) => void; error?: string };

type CustomFieldInputsProps = {
  fields: readonly CustomField[];
  /** Binds the field of this id. */
  field: (id: string) => FieldProps;
};

export const CustomFieldInputs = ({ fields, field }: CustomFieldInputsProps) =>
  fields.map((definition) => (
    <CustomFieldInput key={definition.id} definition={definition} {...field(definition.id)} />
  ));

function CustomFieldInput({
  definition: { label, fieldType, options, isRequired },
  value,
  onChange,
  error,
}: FieldProps & { definition: CustomField }) {
  if (fieldType === 'BOOLEAN') return <Toggle label={label} value={value === true} onChange={onChange} />;

  const input = {
    label,
    required: isRequired,
    value: String(value ?? ''),
    onChange: (text: string | null) => onChange(text || null),
    error,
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
