/*
 * Shows a month of attendance per employee, with an optional department filter. Month and
 * department form the query; pressing a day in a row stores that employee and day, which opens
 * DaySheet for them until it is closed.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { ATTENDANCE_CODES, ATTENDANCE_STATUS_LABELS, ATTENDANCE_STATUSES } from '@/domain';
import { attendance } from '@/features/hr/attendance-api';
import { DaySheet, type DaySheetProps } from '@/features/hr/day-sheet';
import { EmployeeMonth } from '@/features/hr/employee-month';
import { personnelApi } from '@/features/personnel/personnel-api';
import { joinTexts, Muted, PeriodStepper, PickerField, QueryList, useShownDay, useToday } from '@/ui';

/**
 * Built from the full list of statuses, so a new status appears in the legend without a change
 * here.
 */
const LEGEND = joinTexts(
  ...ATTENDANCE_STATUSES.map((status) => `${ATTENDANCE_CODES[status]} ${ATTENDANCE_STATUS_LABELS[status]}`),
);

export default function AttendanceScreen() {
  // The first seven characters of an ISO day are its year and month, the form in which the period
  // is passed to both the stepper and the query.
  const { value: month, onChange: setMonth } = useShownDay(useToday().slice(0, 7));
  const [department, setDepartment] = useState<string | null>(null);
  // Doubles as the open flag: undefined means no sheet. onClose is left out of the type because
  // the screen supplies it.
  const [changing, change] = useState<Omit<DaySheetProps, 'onClose'>>();
  const departments = useQuery(personnelApi.departments());
  // A cleared department is null in the picker but undefined in the query, which then has no
  // filter. The query hook sits inside the JSX and still runs on every render, so it must not be
  // moved into a condition.
  return (
    <>
      <QueryList
        query={useQuery(attendance.month({ month, department: department ?? undefined }))}
        empty={{ title: 'Bu ayda çalışan yok' }}
        header={
          <>
            <PeriodStepper value={month} onChange={setMonth} />
            <PickerField
              label="Departman"
              placeholder="Tümü"
              allowClear
              value={department}
              onChange={setDepartment}
              options={departments.data?.map((name) => ({ value: name, label: name }))}
              source={departments}
            />
            <Muted>{LEGEND}</Muted>
          </>
        }
      >
        {(row) => <EmployeeMonth row={row} onPress={(day) => change({ employee: row.employee, day })} />}
      </QueryList>
      {changing && <DaySheet {...changing} onClose={() => change(undefined)} />}
    </>
  );
}
