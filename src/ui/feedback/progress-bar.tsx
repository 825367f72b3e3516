import { px, radius, StyleSheet, View } from '@/design-system';
import { theme } from '../constants';

/** How much of something is done, from 0 to 100. */
export function ProgressBar({ percent, label }: { percent: number; label: string }) {
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.track}
    >
      <View style={[styles.done, { width: `${percent}%` }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { backgroundColor: theme.border, borderRadius: px(radius.full), height: 8, overflow: 'hidden' },
  done: { backgroundColor: theme.primary, flex: 1 },
});
