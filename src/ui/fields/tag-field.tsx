import { Text, View } from '@/design-system';
import { Chip } from '../lists/chip';
import { kitStyles } from '../styles';

type TagFieldProps = {
  /** Without any the field takes no room. */
  tags: readonly { id: string; name: string; color?: string | null }[];
  /** The ids of the chosen ones, in the order in which they were chosen. */
  value: readonly string[];
  onChange: (value: string[]) => void;
};

/** Marks a record with any number of the company's tags. */
export function TagField({ tags, value, onChange }: TagFieldProps) {
  if (tags.length === 0) return null;
  return (
    <View role="group" aria-label="Etiketler" style={kitStyles.field}>
      <Text aria-hidden style={kitStyles.fieldLabel}>
        Etiketler
      </Text>
      <View style={kitStyles.wrapRow}>
        {tags.map(({ id, name, color }) => {
          const selected = value.includes(id);
          return (
            <Chip
              key={id}
              label={name}
              color={color}
              checkable
              selected={selected}
              onPress={() => onChange(selected ? value.filter((other) => other !== id) : [...value, id])}
            />
          );
        })}
      </View>
    </View>
  );
}
