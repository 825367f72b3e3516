/*
 * Draws one employee's attendance for a month as a card of pressable day cells with the totals
 * below. The days are cut into rows of seven in the order they arrive, and a press hands the whole
 * day back to the caller. The totals are shown as given, not added up from the cells.
 */
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { ATTENDANCE_CODES, ATTENDANCE_STATUS_LABELS, type AttendanceStatus } from '@/domain';
import { fontSize, joinTexts, kitStyles, longDay, Muted, qty, RecordCard, s, theme, useToday } from '@/ui';
import type { AttendanceDay, AttendanceRow } from './attendance-api';

/**
 * Typed as a Record, so that a new status doesn't compile until it has a colour here.
 */
const CODE_COLORS: Record<AttendanceStatus, string> = {
  WORKED: theme.textPrimary,
  ABSENT: theme.errorStrong,
  LEAVE: theme.info,
  SICK: theme.warningStrong,
  WEEKEND: theme.textSecondary,
  HOLIDAY: theme.textSecondary,
};

type EmployeeMonthProps = { row: AttendanceRow; onPress: (day: AttendanceDay) => void };

/** An employee's month: a cell for each day, and what they come to. */
export function EmployeeMonth({ row: { employee, days, totals }, onPress }: EmployeeMonthProps) {
  // 31 days make five rows, the last with three cells. No days make no rows, so a row has a first
  // day to take its key from.
  const { worked, leave, sick, absent, overtimeHours } = totals;
  // As many days in each row as a week has, so that weekends stand below each other.
  const rows = Array.from({ length: Math.ceil(days.length / 7) }, (_, row) =>
    days.slice(7 * row, 7 * row + 7),
  );
  // Overtime of '0.00' counts as none, and its part of the line is left out.
  return (
    <RecordCard title={employee.fullName} lines={[employee.department]}>
      <View style={styles.days}>
        {rows.map((ofRow) => (
          <View key={ofRow[0]?.date} style={styles.row}>
            {ofRow.map((day) => (
              <DayCell key={day.date} name={employee.fullName} day={day} onPress={() => onPress(day)} />
            ))}
          </View>
        ))}
      </View>
      <Muted>
        {joinTexts(
          `Çalışılan ${worked}`,
          `İzinli ${leave}`,
          `Raporlu ${sick}`,
          `Devamsız ${absent}`,
          Boolean(Number(overtimeHours)) && `FM ${qty(overtimeHours, 'sa')}`,
        )}
      </Muted>
    </RecordCard>
  );
}

type DayCellProps = { name: string; day: AttendanceDay; onPress: () => void };

function DayCell({ name, day: { date, status, overtimeHours, source }, onPress }: DayCellProps) {
  // Nobody has worked yet on a day to come.
  const today = useToday();
  // Dates written YYYY-MM-DD sort as text, so a plain comparison is enough. Only WORKED turns grey
  // ahead of time; a leave entered for next week keeps its own colour.
  const isAhead = status === 'WORKED' && date > today;
  return (
    <Pressable
      role="button"
      aria-label={`${name} ${longDay(date)}: ${ATTENDANCE_STATUS_LABELS[status]}`}
      onPress={onPress}
      style={[styles.day, source === 'leave' && styles.onLeave]}
    >
      <Text maxFontSizeMultiplier={1.2} style={styles.number}>
        {Number(date.slice(8))}
      </Text>
      <Text
        maxFontSizeMultiplier={1.2}
        style={[styles.code, { color: isAhead ? theme.textSecondary : CODE_COLORS[status] }]}
      >
        {ATTENDANCE_CODES[status]}
        {Number(overtimeHours) > 0 && '+'}
      </Text>
    </Pressable>
  );
}

/**
 * Seven cells of 13.1% take 91.7% of a row: about 279 of 304, which leaves some 25 for the six
 * gaps. Wider cells or gaps can overflow the row.
 */
const styles = StyleSheet.create({
  days: { ...kitStyles.wrapRow, gap: s.xs },
  // Seven cells of 40 with what lies between them, or as wide as the card.
  row: { flexDirection: 'row', gap: s.xs, maxWidth: '100%', width: 304 },
  day: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: 8,
    borderWidth: 1,
    height: 44,
    justifyContent: 'center',
    width: '13.1%',
  },
  onLeave: { backgroundColor: theme.infoBg },
  number: { color: theme.textSecondary, fontSize: 11 },
  code: { fontSize: fontSize.sm, fontWeight: 700 },
});
