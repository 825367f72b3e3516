import { px, radius, StyleSheet, useAccent, View } from '@/design-system';
import { theme } from '../constants';

type ProgressBarProps = {
  /** From 0 to 100. */
  percent: number;
  label: string;
  /** Says whether it has got as far as it should. */
  tone?: 'success' | 'warning';
};

/** How much of something is done. */
export function ProgressBar({ percent, label, tone }: ProgressBarProps) {
  const { fill } = useAccent();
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
      <View style={[styles.done, { width: `${percent}%` }, { backgroundColor: tone ? theme[tone] : fill }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { backgroundColor: theme.border, borderRadius: px(radius.full), height: 8, overflow: 'hidden' },
  done: { flex: 1 },
});
