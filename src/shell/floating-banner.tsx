import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type ViewProps } from '@/design-system';
import { fontSize, kitStyles, s, theme, useInsets } from '@/ui';

type FloatingBannerProps = ViewProps & {
  /** What stands before the texts. */
  mark: ReactNode;
  title: string;
  text: string;
  /** Which of two banners lies over the other. */
  level: number;
  /** Light texts, for a dark background. */
  onDark?: boolean;
};

/** A message over the top of every screen, through which taps reach the screen. */
export function FloatingBanner({
  mark,
  title,
  text,
  level,
  onDark = false,
  style,
  ...view
}: FloatingBannerProps) {
  const { top } = useInsets();
  return (
    <View style={[styles.place, { top: top + s.sm, zIndex: level }]}>
      <View {...view} style={[styles.banner, style]}>
        {mark}
        <View style={kitStyles.flex}>
          <Text style={[kitStyles.strong, onDark && styles.titleOnDark]}>{title}</Text>
          <Text style={[styles.text, onDark && styles.textOnDark]}>{text}</Text>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', left: s.lg, pointerEvents: 'none', position: 'absolute', right: s.lg },
  banner: {
    alignItems: 'center',
    borderRadius: 14,
    flexDirection: 'row',
    gap: s.md,
    maxWidth: 560,
    paddingHorizontal: s.lg,
    paddingVertical: s.md,
    width: '100%',
  },
  text: { color: theme.textSecondary, fontSize: fontSize.xs, marginTop: 2 },
  titleOnDark: { color: theme.textOnBrand },
  textOnDark: { color: theme.sidebarText },
});
