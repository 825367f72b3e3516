/*
 * Edits one employee's attendance on one day in a sheet. The form starts from the day handed in,
 * and its query finds the same day again within the employee's month. Status and overtime are
 * saved together through attendance.set.
 */
import { ABSENCE_STATUSES, ATTENDANCE_STATUS_LABELS, setAttendanceRequestSchema } from '@/domain';
import { DecimalField, FormSheet, joinTexts, longDay, PickerField, useEditForm } from '@/ui';
import { type AttendanceDay, type AttendanceRow, attendance } from './attendance-api';

export type DaySheetProps = { employee: AttendanceRow['employee']; day: AttendanceDay; onClose: () => void };

/** Changes what an employee did on a day. */
export function DaySheet({ employee, day, onClose }: DaySheetProps) {
  const { date } = day;
  const form = useEditForm({
    record: day,
    query: attendance.day(employee.id, date),
    initialValues: { status: day.status, overtimeHours: '' },
    // '2.50' shows as 2.5, and '0.00' as an empty field.
    toValues: ({ overtimeHours }) => ({ overtimeHours: hoursText(overtimeHours) }),
    schema: setAttendanceRequestSchema,
    // Hiding the overtime field doesn't clear its value, so an absence sends '0' whatever was
    // typed before. An empty field sends '0' too.
    toRequest: ({ status, overtimeHours }) => ({
      employeeId: employee.id,
      date,
      status,
      overtimeHours: ABSENCE_STATUSES.includes(status) ? '0' : overtimeHours || '0',
    }),
    submit: attendance.set,
    fallback: 'Kaydedilemedi.',
  });
  return (
    <FormSheet title={joinTexts(employee.fullName, longDay(date))} form={form} onClose={onClose}>
      <PickerField label="Durum" labels={ATTENDANCE_STATUS_LABELS} {...form.field('status')} />
      {!ABSENCE_STATUSES.includes(form.values.status) && (
        <DecimalField label="Fazla mesai (saat)" {...form.field('overtimeHours')} />
      )}
    </FormSheet>
  );
}

/** Without zeros at the end, and empty for none. */
const hoursText = (hours: string) => (Number(hours) === 0 ? '' : String(Number(hours)));
