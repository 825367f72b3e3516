import { createQueries, pageOf } from '../queries/queries';
import { fixedAssets, loans } from './cards/assets-and-loans';
import { branches, departments, projects, salesReps } from './cards/organization';
import { businessReports, savedReports } from './cards/reports';
import { finance } from './finance';

export type UserOption = { id: string; firstName: string; lastName: string; email: string; status: string };
export type EmployeeOption = { id: string; firstName: string; lastName: string; title: string | null };

/** The registers of the company's cards, and the business reports. */
export const cards = {
  savedReports,
  reports: businessReports,
  branches,
  salesReps,
  projects,
  departments,
  fixedAssets,
  loans,
  /** What the pickers of the card forms offer. */
  options: {
    users: () => createQueries('settings:users:').get<UserOption[]>('users'),
    employees: () =>
      pageOf(
        createQueries('personnel:employees:').list<EmployeeOption>('personnel/employees', {
          query: { pageSize: 100, status: 'ACTIVE' },
        }),
      ),
    cashAccounts: finance.cash.summary,
  },
};
