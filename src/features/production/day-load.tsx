/*
 * Draws one day of a work center's plan as a row: weekday and date, a bar, and the share of
 * capacity in percent. The numbers and the colour come from loadOf, and the component only lays
 * them out.
 */
import { px, radius, StyleSheet, Text, View } from '@/design-system';
import { WEEKDAY_LABELS } from '@/domain';
import { isoWeekday, roundHalfUp } from '@/lib';
import { fontSize, kitStyles, theme } from '@/ui';
import type { PlannedDay } from './capacity-api';

/** How much of a day's capacity is taken; work on a day without any has no share. */
function loadOf({ capacityMinutes, loadMinutes }: PlannedDay) {
  // Dividing by zero would give Infinity or NaN, so such a day gets a full bar and a dash instead.
  if (capacityMinutes === 0) return { width: 100, text: '—', color: theme.error };
  // Rounded before it is compared, so text and colour agree: 408 of 480 minutes is 85 and a
  // warning, 481 is still 100 and a warning, 600 is 125 and an error, with the bar stopped at 100.
  const percent = roundHalfUp((loadMinutes / capacityMinutes) * 100, 0);
  return {
    width: Math.min(percent, 100),
    text: `%${percent}`,
    color: percent > 100 ? theme.error : percent >= 85 ? theme.warning : theme.success,
  };
}

/** A day of a work center as a bar. */
export function DayLoad({ day }: { day: PlannedDay }) {
  const [, month, dayOfMonth] = day.date.split('-');
  const label = `${WEEKDAY_LABELS[isoWeekday(day.date)]} ${dayOfMonth}.${month}`;
  const { width, text, color } = loadOf(day);
  return (
    <View accessible aria-label={`${label}: ${text}`} style={kitStyles.row}>
      <Text style={styles.day}>{label}</Text>
      <View style={styles.track}>
        <View style={{ backgroundColor: color, flex: 1, maxWidth: `${width}%` }} />
      </View>
      <Text style={styles.percent}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  day: { color: theme.textSecondary, fontSize: fontSize.sm, fontVariant: ['tabular-nums'], minWidth: 76 },
  track: {
    backgroundColor: theme.border,
    borderRadius: px(radius.full),
    flex: 1,
    flexDirection: 'row',
    height: 10,
    overflow: 'hidden',
  },
  percent: {
    color: theme.textPrimary,
    fontSize: fontSize.sm,
    fontVariant: ['tabular-nums'],
    minWidth: 48,
    textAlign: 'right',
  },
});
