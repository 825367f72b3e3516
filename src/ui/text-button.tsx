/*
 * Draws a button that is only a text, with a touch area of at least `MIN_TOUCH` in height. It
 * keeps no state: the flags and the current press choose which styles are laid over the base.
 */
import { Pressable, StyleSheet, Text } from '@/design-system';
import { fontSize, MAX_FONT_SCALE, MIN_TOUCH, s, theme } from './constants';

export type TextButtonProps = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  underlined?: boolean;
  /** Lets the label end with the texts around it. */
  flush?: boolean;
  testID?: string;
};

/** A button that takes little of the eye: a way out, or a side way. */
export function TextButton({
  label,
  onPress,
  disabled = false,
  underlined = false,
  flush = false,
  testID,
}: TextButtonProps) {
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        flush && styles.flush,
        (pressed || disabled) && { opacity: 0.6 },
      ]}
      testID={testID}
    >
      <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={[styles.label, underlined && styles.underlined]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The negative margin of `flush` equals the horizontal padding of `button`, so the two cancel out:
 * the label lines up with its neighbours while the padding still takes touches. Change them
 * together.
 */
const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    paddingHorizontal: s.lg,
  },
  flush: { marginHorizontal: -s.lg },
  label: { color: theme.primary, fontSize: fontSize.base, fontWeight: 600, textAlign: 'center' },
  underlined: { textDecorationLine: 'underline' },
});
