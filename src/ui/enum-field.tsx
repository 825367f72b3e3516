import { type Labels, labelOptions } from './label-options';
import { PickerField, type PickerFieldProps } from './picker-field';

export type EnumFieldProps<Key extends string> = Omit<
  PickerFieldProps,
  'options' | 'value' | 'onChange' | 'allowClear'
> & {
  labels: Labels<Key>;
  value: NoInfer<Key> | null;
} & (
    | { allowClear?: false; onChange: (value: NoInfer<Key>) => void }
    | { /** Offers to choose none. */ allowClear: true; onChange: (value: NoInfer<Key> | null) => void }
  );

/** Picks one value of an enumeration by its label. */
export function EnumField<Key extends string>({ labels, ...field }: EnumFieldProps<Key>) {
  const options = labelOptions(labels);
  return (
    <PickerField
      {...field}
      options={options}
      onChange={(chosen) => {
        const option = options.find(({ value }) => value === chosen);
        if (option) field.onChange(option.value);
        else if (field.allowClear) field.onChange(null);
      }}
    />
  );
}
