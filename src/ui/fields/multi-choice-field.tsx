import { Text, View } from '@/design-system';
import { Chip } from '../lists/chip';
import { kitStyles } from '../styles';
import { type Labels, labelOptions } from './picker-field';
import { FieldMessage } from './text-field';

export type MultiChoiceFieldProps<Key extends string> = {
  label: string;
  labels: Labels<Key>;
  /** In the order in which they were chosen. */
  value: readonly NoInfer<Key>[];
  onChange: (value: NoInfer<Key>[]) => void;
  error?: string | null;
};

/** Any number of a few values, all of them in sight. */
export function MultiChoiceField<Key extends string>({
  label,
  labels,
  value,
  onChange,
  error,
}: MultiChoiceFieldProps<Key>) {
  return (
    <View style={kitStyles.field}>
      <Text style={kitStyles.fieldLabel}>{label}</Text>
      <View role="group" aria-label={label} style={kitStyles.wrapRow}>
        {labelOptions(labels).map((option) => (
          <Chip
            key={option.value}
            checkable
            label={option.label}
            selected={value.includes(option.value)}
            onPress={() => onChange(toggled(value, option.value))}
          />
        ))}
      </View>
      <FieldMessage error={error} />
    </View>
  );
}

/** The list without the value, or with it at its end. */
export const toggled = <Value,>(list: readonly Value[], value: Value): Value[] =>
  list.includes(value) ? list.filter((other) => other !== value) : [...list, value];
