import { Pressable, Text, useAccent } from '@/design-system';
import { theme } from '../constants';
import { useInSight } from '../in-sight';
import { kitStyles } from '../styles';
import { checkMark } from './list-group';

type ChipProps = {
  label: string;
  /** Says what a mere sign in the label means. */
  accessibilityLabel?: string;
  selected: boolean;
  onPress: () => void;
  /** What it was pressed for is under way. */
  loading?: boolean;
  /** Takes no presses for the moment. */
  disabled?: boolean;
  /** Shows a box to tick, where the user may choose several. */
  checkable?: boolean;
  /** A colour that users have given to what the chip stands for, such as "#2563EB". */
  color?: string | null;
  testID?: string;
};

export function Chip({
  label,
  accessibilityLabel = label,
  selected,
  onPress,
  loading = false,
  disabled = loading,
  checkable = false,
  color,
  testID,
}: ChipProps) {
  const onLayout = useInSight(selected);
  const accent = useAccent();
  const mark = checkable ? checkMark(selected) : selected && '✓';
  return (
    <Pressable
      role={checkable ? 'checkbox' : 'button'}
      aria-checked={checkable ? selected : undefined}
      aria-busy={loading}
      aria-label={loading ? `${accessibilityLabel}, yükleniyor` : accessibilityLabel}
      aria-selected={checkable ? undefined : selected}
      disabled={disabled}
      onLayout={onLayout}
      onPress={onPress}
      style={[
        kitStyles.chip,
        selected && { backgroundColor: accent.tint, borderColor: accent.fill },
        color && { borderColor: color },
        color && selected && { backgroundColor: color },
        disabled && kitStyles.locked,
      ]}
      testID={testID}
    >
      <Text
        style={[
          kitStyles.chipText,
          selected && [kitStyles.chipTextSelected, { color: accent.text }],
          color && selected && { color: theme.textOnBrand },
        ]}
        maxFontSizeMultiplier={1.4}
      >
        {loading ? 'Yükleniyor…' : mark ? `${mark} ${label}` : label}
      </Text>
    </Pressable>
  );
}
