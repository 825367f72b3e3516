import type { CompanyRecords } from '../records';
import type { MemberContext } from '../route';
import type { Stored } from '../store';
import type { Employee } from './employees';

export const fullName = ({ firstName, lastName }: Employee) => `${firstName} ${lastName}`;

/** The card of whoever asks, if there is one. */
export const cardOf = ({ records, user }: MemberContext): Stored<Employee> | undefined =>
  records.employees.with('userId', user.id)[0];

/** For the history alone. */
export function employeeNamed({ employees }: CompanyRecords, name: string): Stored<Employee> {
  const employee = employees.all().find((one) => fullName(one) === name);
  if (!employee) throw new Error(`The history speaks of "${name}", whom nobody has hired.`);
  return employee;
}
