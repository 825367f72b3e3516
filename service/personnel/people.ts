import { addMonths, turkishDay } from '@/lib';
import type { CompanyRecords } from '../records';
import type { MemberContext } from '../route';
import { now, type Stored } from '../store';
import type { Employee } from './employees';

export const fullName = ({ firstName, lastName }: Employee) => `${firstName} ${lastName}`;

/** The last day that counts as service: today, or the last one at work. */
function lastDayOf({ endDate }: Employee): string {
  const today = turkishDay(now());
  return endDate && endDate < today ? endDate : today;
}

export function yearsOfService(employee: Employee): number {
  const { startDate } = employee;
  const lastDay = lastDayOf(employee);
  const years = Number(lastDay.slice(0, 4)) - Number(startDate.slice(0, 4));
  return Math.max(0, addMonths(startDate, 12 * years) > lastDay ? years - 1 : years);
}

/** The card of whoever asks, if there is one. */
export const cardOf = ({ records, user }: MemberContext): Stored<Employee> | undefined =>
  records.employees.with('userId', user.id)[0];

/** For the history alone. */
export function employeeNamed({ employees }: CompanyRecords, name: string): Stored<Employee> {
  const employee = employees.all().find((one) => fullName(one) === name);
  if (!employee) throw new Error(`The history speaks of "${name}", whom nobody has hired.`);
  return employee;
}
