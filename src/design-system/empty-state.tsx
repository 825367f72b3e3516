/*
 * Fills the place of a list or page that has nothing to show with a centred title, an optional
 * description and a plain mark above them. The mark takes its colours from `useAccent`, so it
 * follows the company's accent when that changes.
 */
import { useAccent } from './accent';
import { theme } from './colors';
import { StyleSheet, Text, View } from './primitives';
import { px } from './px';
import { radius, spacing, typography } from './tokens';

export type EmptyStateProps = { title: string; description?: string };

/**
 * An empty description counts as none, and the ternary then gives null rather than a bare string
 * outside a `Text`.
 */
export function EmptyState({ title, description }: EmptyStateProps) {
  const { fill, tint } = useAccent();
  return (
    <View style={styles.box}>
      <View style={[styles.mark, { backgroundColor: tint }]}>
        <View style={[styles.bar, { backgroundColor: fill }]} />
      </View>
      <Text style={styles.title}>{title}</Text>
      {description ? <Text style={styles.description}>{description}</Text> : null}
    </View>
  );
}

/**
 * The mark is a circle because its radius of 24 is half its side of 48.
 */
const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: px(radius.lg),
    borderWidth: 1,
    gap: px(spacing[2]),
    padding: px(spacing[8]),
  },
  mark: {
    alignItems: 'center',
    borderRadius: 24,
    height: 48,
    justifyContent: 'center',
    marginBottom: px(spacing[1]),
    width: 48,
  },
  bar: { borderRadius: 2, height: 4, width: 18 },
  title: {
    color: theme.textPrimary,
    fontSize: px(typography.size.md),
    fontWeight: typography.weight.bold,
    textAlign: 'center',
  },
  description: { color: theme.textSecondary, fontSize: px(typography.size.sm), textAlign: 'center' },
});
