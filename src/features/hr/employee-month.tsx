import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { ATTENDANCE_CODES, ATTENDANCE_STATUS_LABELS, type AttendanceStatus } from '@/domain';
import { fontSize, joinTexts, kit, Muted, qty, RecordCard, s, theme } from '@/ui';
import type { AttendanceDay, AttendanceRow } from './attendance-api';

const CODE_COLORS: Record<AttendanceStatus, string> = {
  WORKED: theme.textPrimary,
  ABSENT: theme.errorStrong,
  LEAVE: theme.info,
  SICK: theme.warningStrong,
  WEEKEND: theme.textSecondary,
  HOLIDAY: theme.textSecondary,
};

export type EmployeeMonthProps = { row: AttendanceRow; onPress: (day: AttendanceDay) => void };

/** An employee's month: a cell for each day, and what they come to. */
export function EmployeeMonth({ row: { employee, days, totals }, onPress }: EmployeeMonthProps) {
  const { worked, leave, sick, absent, overtimeHours } = totals;
  return (
    <RecordCard title={employee.fullName} lines={[employee.department]}>
      <View style={styles.days}>
        {days.map((day) => (
          <DayCell key={day.date} name={employee.fullName} day={day} onPress={() => onPress(day)} />
        ))}
      </View>
      <Muted>
        {joinTexts(
          `Çalışılan ${worked}`,
          `İzinli ${leave}`,
          `Raporlu ${sick}`,
          `Devamsız ${absent}`,
          Number(overtimeHours) !== 0 && `FM ${qty(overtimeHours)} sa`,
        )}
      </Muted>
    </RecordCard>
  );
}

type DayCellProps = { name: string; day: AttendanceDay; onPress: () => void };

const DayCell = ({ name, day: { date, status, overtimeHours, source }, onPress }: DayCellProps) => (
  <Pressable
    role="button"
    aria-label={`${name} ${date}: ${ATTENDANCE_STATUS_LABELS[status]}`}
    onPress={onPress}
    style={[styles.day, source === 'leave' && styles.onLeave]}
  >
    <Text maxFontSizeMultiplier={1.2} style={styles.number}>
      {Number(date.slice(8))}
    </Text>
    <Text maxFontSizeMultiplier={1.2} style={[styles.code, { color: CODE_COLORS[status] }]}>
      {ATTENDANCE_CODES[status]}
      {Number(overtimeHours) > 0 && '+'}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  days: { ...kit.wrapRow, gap: s.xs },
  day: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: 8,
    borderWidth: 1,
    height: 44,
    justifyContent: 'center',
    width: 40,
  },
  onLeave: { backgroundColor: theme.primarySubtle },
  number: { color: theme.textSecondary, fontSize: 11 },
  code: { fontSize: fontSize.sm, fontWeight: 700 },
});
