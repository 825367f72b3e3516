import { Pressable, Text } from '@/design-system';
import { styles } from './styles';

export type ChipProps = { label: string; selected: boolean; onPress: () => void; testID?: string };

export function Chip({ label, selected, onPress, testID }: ChipProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={selected}
      onPress={onPress}
      style={[styles.chip, selected && styles.chipSelected]}
      testID={testID}
    >
      <Text style={[styles.chipText, selected && styles.chipTextSelected]} maxFontSizeMultiplier={1.4}>
        {selected ? `✓ ${label}` : label}
      </Text>
    </Pressable>
  );
}
