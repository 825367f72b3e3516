import { PickerField, type PickerFieldProps } from './picker-field';

/** What a picker of values of one type takes beside the values. */
export type ValuePickerProps<Value extends string> = Omit<
  PickerFieldProps,
  'options' | 'value' | 'onChange' | 'allowClear'
> & { value: NoInfer<Value> | null } & (
    | { allowClear?: false; onChange: (value: NoInfer<Value>) => void }
    | { /** Offers to choose none. */ allowClear: true; onChange: (value: NoInfer<Value> | null) => void }
  );

export type OptionFieldProps<Value extends string> = ValuePickerProps<Value> & {
  options: readonly { value: Value; label: string }[];
};

/** Picks one of the options, whose values are of a type of their own. */
export function OptionField<Value extends string>({ options, ...field }: OptionFieldProps<Value>) {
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
