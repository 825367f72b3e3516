import { useAccent } from './accent';
import { theme } from './colors';
import {
  ActivityIndicator,
  MAX_FONT_SCALE,
  Pressable,
  type PressableProps,
  StyleSheet,
  Text,
} from './primitives';
import { px } from './px';
import { controlHeight, radius, spacing, typography } from './tokens';

/** `danger` has the last word on what ends or deletes something; `quietDanger` offers that beside other actions. */
export type ButtonVariant = 'primary' | 'secondary' | 'danger' | 'quietDanger';

/** No button is wider than this on a tablet. */
export const MAX_BUTTON_WIDTH = 420;

export type ButtonProps = Omit<PressableProps, 'accessibilityLabel' | 'children'> & {
  label: string;
  variant?: ButtonVariant;
  /** For the one press that counts on a screen, which somebody makes all day. */
  size?: 'large';
  /** Busy: shows a spinner and takes no presses. */
  loading?: boolean;
};

export function Button({
  label,
  variant = 'primary',
  size,
  loading = false,
  disabled,
  ...pressable
}: ButtonProps) {
  const { fill } = useAccent();
  const inactive = loading || disabled === true;
  const caption = captions[variant];
  return (
    <Pressable
      role="button"
      aria-label={loading ? `${label}, yükleniyor` : label}
      aria-busy={loading}
      disabled={inactive}
      style={({ pressed }) => [
        styles.button,
        variant === 'primary' ? { backgroundColor: fill } : styles[variant],
        size && styles.large,
        pressed && styles.pressed,
        inactive && styles.inactive,
      ]}
      {...pressable}
    >
      {loading && <ActivityIndicator aria-hidden color={variant === 'secondary' ? fill : caption} />}
      <Text
        // Large already, it needs to grow less.
        maxFontSizeMultiplier={size ? 1.4 : MAX_FONT_SCALE}
        style={[styles.caption, size && styles.largeCaption, { color: caption }]}
      >
        {loading ? 'Yükleniyor…' : label}
      </Text>
    </Pressable>
  );
}

const captions: Record<ButtonVariant, string> = {
  primary: theme.textOnBrand,
  secondary: theme.textPrimary,
  danger: theme.textOnBrand,
  quietDanger: theme.error,
};

const quiet = { backgroundColor: theme.surface, borderWidth: 1, borderColor: theme.border };

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: px(spacing[2]),
    maxWidth: MAX_BUTTON_WIDTH,
    minHeight: px(controlHeight.touch),
    borderRadius: px(radius.md),
    paddingHorizontal: px(spacing[4]),
    paddingVertical: px(spacing[1]),
  },
  secondary: quiet,
  danger: { backgroundColor: theme.error },
  quietDanger: quiet,
  large: { minHeight: 60, borderRadius: px(radius.lg) },
  pressed: { opacity: 0.85 },
  inactive: { opacity: 0.6 },
  caption: {
    flexShrink: 1,
    fontSize: px(typography.size.base),
    fontWeight: typography.weight.semibold,
    textAlign: 'center',
  },
  largeCaption: { fontSize: px(typography.size.lg), fontWeight: typography.weight.bold },
});
