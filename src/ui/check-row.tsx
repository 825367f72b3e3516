/*
 * Draws a row with a tick box made of text, and lends its mark to the chips that can be ticked.
 * The caller holds the state, so a press only reports itself.
 */
import { Pressable, StyleSheet, Text } from '@/design-system';
import { MAX_FONT_SCALE, MIN_TOUCH, s, theme } from './constants';
import { kit } from './styles';

/**
 * The mark is part of the visible text alone; screen readers get the plain label and the checked
 * state.
 */
export const checkMark = (checked: boolean) => (checked ? '☑' : '☐');

export type CheckRowProps = { label: string; checked: boolean; onPress: () => void };

/** A row of a `ListGroup` that is chosen together with others. */
export function CheckRow({ label, checked, onPress }: CheckRowProps) {
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={styles.row}
    >
      <Text style={[kit.body, checked && styles.checked]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {`${checkMark(checked)} ${label}`}
      </Text>
    </Pressable>
  );
}

/**
 * The negative offset draws the focus outline inside the row, where neighbouring rows don't cover
 * it.
 */
const styles = StyleSheet.create({
  row: {
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    outlineOffset: -2,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  checked: { color: theme.primary, fontWeight: 600 },
});
