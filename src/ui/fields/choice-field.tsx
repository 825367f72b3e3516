import { Text, View } from '@/design-system';
import { Chip } from '../lists/chip';
import { kitStyles } from '../styles';
import { type Labels, labelOptions } from './picker-field';
import { FieldMessage } from './text-field';

type ChoiceFieldProps<Key extends string> = ChoiceChipsProps<Key> & { error?: string | null };

/** A field whose few values are all in sight; a longer list is a `PickerField`. */
export function ChoiceField<Key extends string>({ error, ...choice }: ChoiceFieldProps<Key>) {
  return (
    <View style={kitStyles.field}>
      <Text aria-hidden style={kitStyles.fieldLabel}>
        {choice.label}
      </Text>
      <ChoiceChips {...choice} />
      <FieldMessage error={error} />
    </View>
  );
}

type ChoiceChipsProps<Key extends string> = {
  /** Names the choice for accessibility; no label is drawn. */
  label: string;
  labels: Labels<Key>;
  value: NoInfer<Key> | null;
  onChange: (value: NoInfer<Key>) => void;
};

/** One of a few values, all of them in sight. */
export function ChoiceChips<Key extends string>({ label, labels, value, onChange }: ChoiceChipsProps<Key>) {
  return (
    <View role="radiogroup" aria-label={label} style={kitStyles.wrapRow}>
      {labelOptions(labels).map((option) => (
        <Chip
          key={option.value}
          label={option.label}
          selected={option.value === value}
          onPress={() => onChange(option.value)}
        />
      ))}
    </View>
  );
}
