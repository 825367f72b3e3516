import type { z } from 'zod';
import { type employeeBodySchema, employeeListQuerySchema } from '@/domain';
import { daysBetween, turkishDay } from '@/lib';
import { resource } from '../resource';
import { now, type Stored } from '../store';

export type Employee = z.output<typeof employeeBodySchema> & { employeeNo: string };

/** What an employee earns and how the company pays it stand on no list. */
function employeeRow(employee: Stored<Employee>) {
  const { id, employeeNo, firstName, lastName, title, department, startDate, endDate, userId } = employee;
  const today = turkishDay(now());
  const lastDay = endDate && endDate < today ? endDate : today;
  return {
    id,
    employeeNo,
    firstName,
    lastName,
    fullName: `${firstName} ${lastName}`,
    title,
    department,
    status: endDate && endDate <= today ? ('LEFT' as const) : ('ACTIVE' as const),
    startDate,
    seniorityYears: Math.floor(daysBetween(startDate, lastDay) / 365.25),
    userId,
  };
}

export const employeeRoutes = resource('personnel/employees', {
  collection: ({ employees }) => employees,
  view: employeeRow,
  // Whoever keeps departments and fixed assets chooses among them too.
  can: { read: ['personnel.view', 'settings.update', 'cash.manage'] },
  query: employeeListQuerySchema,
  search: ({ fullName, employeeNo, title }) => [fullName, employeeNo, title],
  sortBy: ({ fullName }) => fullName,
});
