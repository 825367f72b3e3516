import { View } from '@/design-system';
import { Chip } from './chip';
import { type Labels, labelOptions } from './label-options';
import { kit } from './styles';

export type ChoiceChipsProps<Key extends string> = {
  /** Names the choice for accessibility; no label is drawn. */
  label: string;
  labels: Labels<Key>;
  value: NoInfer<Key> | null;
  onChange: (value: NoInfer<Key>) => void;
};

/** One of a few values, all of them in sight. */
export function ChoiceChips<Key extends string>({ label, labels, value, onChange }: ChoiceChipsProps<Key>) {
  return (
    <View role="radiogroup" aria-label={label} style={kit.wrapRow}>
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
