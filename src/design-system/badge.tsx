/*
 * Shows a short label as a small pill, whose tone picks a background and a text colour that belong
 * together.
 */
import { theme } from './colors';
import { StyleSheet, Text, View } from './primitives';
import { px } from './px';
import { radius, spacing, typography } from './tokens';

export type BadgeTone = 'success' | 'warning' | 'error' | 'info' | 'neutral';

export type BadgeProps = { label: string; tone?: BadgeTone };

/**
 * As a `Record` over the tones, this fails to compile when a new tone has no colours here.
 */
const COLORS: Record<BadgeTone, { background: string; text: string }> = {
  success: { background: theme.successBg, text: theme.successStrong },
  warning: { background: theme.warningBg, text: theme.warningStrong },
  error: { background: theme.errorBg, text: theme.errorStrong },
  info: { background: theme.infoBg, text: theme.info },
  neutral: { background: theme.background, text: theme.textSecondary },
};

export function Badge({ label, tone = 'neutral' }: BadgeProps) {
  const colors = COLORS[tone];
  return (
    <View style={[styles.badge, { backgroundColor: colors.background }]}>
      <Text style={[styles.label, { color: colors.text }]}>{label}</Text>
    </View>
  );
}

/**
 * `flex-start` keeps the pill as wide as its label; in a column it would otherwise stretch across
 * the parent.
 */
const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    borderRadius: px(radius.full),
    paddingHorizontal: px(spacing[2]),
    paddingVertical: 2,
  },
  label: {
    fontSize: px(typography.size.xs),
    fontWeight: typography.weight.medium,
  },
});
