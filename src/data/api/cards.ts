import { apiClient } from '../http/api-client';
import type { PagedResult } from '../http/client';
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
    users: () => apiClient.get<UserOption[]>('users'),
    employees: async () => {
      const query = { pageSize: 100, status: 'ACTIVE' };
      const page = await apiClient.get<PagedResult<EmployeeOption>>('personnel/employees', { query });
      return page.items;
    },
    cashAccounts: async () => (await finance.cash.summary()).accounts,
  },
};
