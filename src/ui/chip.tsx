/*
 * Draws a small button that shows whether it is selected. A checkable chip presents itself as a
 * checkbox with a checked state, any other as a button with a selected state.
 */
import { Pressable, Text } from '@/design-system';
import { checkMark } from './check-row';
import { styles } from './styles';

export type ChipProps = {
  label: string;
  selected: boolean;
  onPress: () => void;
  /** Shows a box to tick, where the user may choose several. */
  checkable?: boolean;
  testID?: string;
};

export function Chip({ label, selected, onPress, checkable = false, testID }: ChipProps) {
  // A checkable chip has a box in both states, while another has a tick when selected and
  // otherwise false, which leaves the bare label.
  const mark = checkable ? checkMark(selected) : selected && '✓';
  return (
    <Pressable
      role={checkable ? 'checkbox' : 'button'}
      aria-checked={checkable ? selected : undefined}
      aria-label={label}
      aria-selected={checkable ? undefined : selected}
      onPress={onPress}
      style={[styles.chip, selected && styles.chipSelected]}
      testID={testID}
    >
      <Text style={[styles.chipText, selected && styles.chipTextSelected]} maxFontSizeMultiplier={1.4}>
        {mark ? `${mark} ${label}` : label}
      </Text>
    </Pressable>
  );
}
