import { px, radius, StyleSheet, View } from '@/design-system';
import { theme } from '../constants';

export type ProgressBarProps = {
  /** From 0 to 100. */
  percent: number;
  label: string;
  /** Says whether it has got as far as it should. */
  tone?: 'success' | 'warning';
};

/** How much of something is done. */
export function ProgressBar({ percent, label, tone }: ProgressBarProps) {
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
      <View style={[styles.done, { width: `${percent}%` }, tone && { backgroundColor: theme[tone] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { backgroundColor: theme.border, borderRadius: px(radius.full), height: 8, overflow: 'hidden' },
  done: { backgroundColor: theme.primary, flex: 1 },
});
