import { createQueries, pageOf } from '../queries/queries';
import { fixedAssets, loans } from './cards/assets-and-loans';
import { branches, departments, projects, salesReps } from './cards/organization';
import { businessReports, savedReports } from './cards/reports';
import { companyUsers } from './company-users';
import { finance } from './finance';

type EmployeeOption = { id: string; firstName: string; lastName: string; title: string | null };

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
    users: companyUsers,
    employees: () =>
      pageOf(
        createQueries('personnel:employees:').list<EmployeeOption>('personnel/employees', {
          query: { pageSize: 100, status: 'ACTIVE' },
        }),
      ),
    cashAccounts: finance.cash.summary,
  },
};
