import type { ReactNode } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StyleSheet, Text, View, type ViewProps } from '@/design-system';
import { fontSize, styles as kit, MAX_FONT_SCALE, s, theme } from '@/ui';

type FloatingBannerProps = ViewProps & {
  /** What stands before the texts. */
  mark: ReactNode;
  title: string;
  text: string;
  /** Light texts, for a dark background. */
  onDark?: boolean;
};

/** A message over the top of every screen, through which taps reach the screen. */
export function FloatingBanner({ mark, title, text, onDark = false, style, ...view }: FloatingBannerProps) {
  const { top } = useSafeAreaInsets();
  return (
    <View {...view} style={[styles.banner, { top: top + s.sm }, style]}>
      {mark}
      <View style={kit.flex}>
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={[kit.strong, onDark && styles.titleOnDark]}>
          {title}
        </Text>
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={[styles.text, onDark && styles.textOnDark]}>
          {text}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    alignItems: 'center',
    borderRadius: 14,
    flexDirection: 'row',
    gap: s.md,
    left: s.lg,
    marginHorizontal: 'auto',
    maxWidth: 560,
    paddingHorizontal: s.lg,
    paddingVertical: s.md,
    pointerEvents: 'none',
    position: 'absolute',
    right: s.lg,
  },
  text: { color: theme.textSecondary, fontSize: fontSize.xs, marginTop: 2 },
  titleOnDark: { color: theme.textOnBrand },
  textOnDark: { color: theme.sidebarText },
});
