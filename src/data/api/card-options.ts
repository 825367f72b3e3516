/*
 * Turns the company's users, employees, branches, departments and cash accounts into picker
 * options. Each list is read if its kind is asked for, then narrowed to what is active or already
 * chosen, and labelled. Employees are narrowed by their request instead. An undefined list passes
 * through as undefined, so a form can tell it from an empty one.
 */
import { personName } from '@/lib';
import { createQueries, partOf } from '../queries/queries';
import { useChoices } from '../queries/use-query';
import { cards } from './cards';
import { companyUsers, userLabel } from './company-users';
import { finance } from './finance';
import { toOptions } from './reference-data';

export type CardOptionKind = 'users' | 'employees' | 'branches' | 'departments' | 'cashAccounts';

type EmployeeOption = {
  id: string;
  fullName?: string;
  firstName?: string;
  lastName?: string;
  title?: string;
};

const activeEmployees = () =>
  createQueries('personnel:employees:').get<EmployeeOption[]>('personnel/employees', {
    query: { pageSize: 100, status: 'ACTIVE', page: 1 },
  });

const cashAccounts = () => partOf(finance.cash.summary(), ({ accounts }) => accounts);

/**
 * What the pickers of a form offer of the company's cards: those in use, and what the stored record has
 * chosen. A list that wasn't asked for or hasn't arrived is absent: it says nothing about what can be chosen.
 */
export function useCardOptions(kinds: readonly CardOptionKind[], stored: object = {}) {
  // Hooks must run in the same order on each render, so the five reads below are always called and
  // this flag holds back the unwanted ones.
  const when = (kind: CardOptionKind) => ({ enabled: kinds.includes(kind) });
  const users = useChoices(companyUsers(), when('users')).data;
  const employees = useChoices(activeEmployees(), when('employees')).data;
  const branches = useChoices(cards.branches.list(), when('branches')).data;
  const departments = useChoices(cards.departments.list(), when('departments')).data;
  const cash = useChoices(cashAccounts(), when('cashAccounts')).data;

  // Ids are matched whatever field holds them: { assignedUserId: 'u2' } keeps u2 on offer though
  // passive, so an existing choice still has its label.
  const chosen = Object.values(stored);
  const isOffered = ({ id, isActive }: { id: string; isActive: boolean }) => isActive || chosen.includes(id);
  return {
    users:
      users &&
      toOptions(
        users.filter(({ id, status }) => isOffered({ id, isActive: status === 'ACTIVE' })),
        userLabel,
      ),
    employees: employees && toOptions(employees, personName, ({ title }) => title),
    branches: branches && toOptions(branches.filter(isOffered), ({ name }) => name),
    departments: departments && toOptions(departments.filter(isOffered), ({ path }) => path),
    cashAccounts: cash
      ?.filter(isOffered)
      .map(({ id, name, currency }) => ({ value: id, label: `${name} (${currency})`, currency })),
  };
}
