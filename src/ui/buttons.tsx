import { Children, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { fontSize, MIN_TOUCH, s, theme } from './constants';
import { useLargeText } from './device';
import type { IconType } from './icons';
import { kitStyles } from './styles';

type TextButtonProps = {
  label: string;
  /** Names what it is for, where several stand on a screen. */
  'aria-label'?: string;
  onPress: () => void;
  disabled?: boolean;
  underlined?: boolean;
  testID?: string;
};

/** A button that takes little of the eye: a way out, or a side way. */
export function TextButton({
  label,
  'aria-label': spoken,
  onPress,
  disabled = false,
  underlined = false,
  testID,
}: TextButtonProps) {
  const { text } = useAccent();
  return (
    <Pressable
      role="button"
      aria-label={spoken}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, (pressed || disabled) && { opacity: 0.6 }]}
      testID={testID}
    >
      <Text style={[styles.label, { color: text }, underlined && styles.underlined]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    paddingHorizontal: s.lg,
  },
  label: { fontSize: fontSize.base, fontWeight: 600, textAlign: 'center' },
  underlined: { textDecorationLine: 'underline' },
  count: {
    borderRadius: 9,
    color: theme.textOnBrand,
    fontSize: fontSize.xs,
    fontWeight: 700,
    lineHeight: 18,
    minWidth: 18,
    overflow: 'hidden',
    position: 'absolute',
    right: 2,
    textAlign: 'center',
    top: 2,
  },
});

type IconButtonProps = {
  /** Names the button for accessibility, since it shows only its glyph or icon. */
  label: string;
  glyph?: string;
  icon?: IconType;
  onPress: () => void;
  disabled?: boolean;
  /** For what is done most on a screen: stands out like a main button. */
  primary?: boolean;
  /** How many of what it opens are in force: stands at its corner. */
  count?: number;
  testID?: string;
};

export function IconButton({
  label,
  glyph,
  icon: Icon,
  onPress,
  disabled = false,
  primary = false,
  count = 0,
  testID,
}: IconButtonProps) {
  const { fill } = useAccent();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        kitStyles.iconButton,
        primary && [kitStyles.iconButtonPrimary, { backgroundColor: fill }],
        { opacity: disabled ? 0.4 : pressed ? 0.7 : 1 },
      ]}
      testID={testID}
    >
      {Icon ? (
        <Icon size={22} color={primary ? theme.textOnBrand : theme.textPrimary} />
      ) : (
        <Text
          aria-hidden
          allowFontScaling={false}
          style={[kitStyles.iconGlyph, primary && { color: theme.textOnBrand }]}
        >
          {glyph}
        </Text>
      )}
      {count > 0 && (
        <Text allowFontScaling={false} style={[styles.count, { backgroundColor: fill }]}>
          {count}
        </Text>
      )}
    </Pressable>
  );
}

type ButtonRowProps = { children: ReactNode };

/** Buttons that share the width evenly, no more than three on a line and none alone on the last. With large texts as many as have room. */
export function ButtonRow({ children }: ButtonRowProps) {
  const buttons = Children.toArray(children);
  const large = useLargeText();
  const flexBasis = large ? 'auto' : buttons.length % 3 === 1 ? '40%' : '30%';
  return (
    <View style={kitStyles.wrapRow}>
      {Children.map(buttons, (button) => (
        <View style={{ flexBasis, flexGrow: 1, maxWidth: '100%' }}>{button}</View>
      ))}
    </View>
  );
}
