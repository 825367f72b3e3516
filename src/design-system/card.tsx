/*
 * A bordered, padded surface for whatever it is given.
 */
import { theme } from './colors';
import { StyleSheet, View, type ViewProps } from './primitives';
import { px } from './px';
import { radius, spacing } from './tokens';

/**
 * The caller's style comes last in the array, so it overrides the card's own values.
 */
export function Card({ style, ...view }: ViewProps) {
  return <View {...view} style={[styles.card, style]} />;
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: px(radius.lg),
    borderWidth: 1,
    elevation: 2,
    padding: px(spacing[4]),
  },
});
