import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { Pressable, StyleSheet, Text } from '@/design-system';
import { fontSize, MIN_TOUCH, s, theme } from '../constants';
import type { RefreshButtonProps } from './refresh-button';

/** A browser has no pull to refresh. */
export function RefreshButton({ refreshing, onRefresh }: RefreshButtonProps) {
  return (
    <Pressable
      role="button"
      disabled={refreshing}
      onPress={onRefresh}
      style={[styles.button, refreshing && { opacity: 0.4 }]}
    >
      <RefreshCw size={14} color={theme.textSecondary} />
      <Text style={styles.label}>Yenile</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    alignSelf: 'flex-end',
    flexDirection: 'row',
    gap: s.xs,
    // Large enough to touch, yet no taller to what lies around it than its text.
    marginVertical: -15,
    minHeight: MIN_TOUCH,
    paddingLeft: s.md,
  },
  label: { color: theme.textSecondary, fontSize: fontSize.xs, fontWeight: 600 },
});
