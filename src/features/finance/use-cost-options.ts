import { cards, finance, toOptions, useQuery } from '@/data';
import type { CashEntryKind } from './cash-entry';

/** What an income or an expense can be put down to; each list is missing until it has loaded. */
export function useCostOptions(kind: CashEntryKind) {
  const enabled = kind === 'INCOME' || kind === 'EXPENSE';
  const categories = useQuery(finance.incomeExpense.categories(), { enabled });
  const projects = useQuery(cards.projects.list({ status: 'OPEN' }), { enabled });
  const departments = useQuery(cards.departments.list(false), { enabled });
  return {
    categories: toOptions(
      categories.data?.filter((category) => category.kind === kind && category.isActive),
      ({ name }) => name,
    ),
    projects: toOptions(projects.data, ({ code, name }) => `${code} · ${name}`),
    departments: toOptions(departments.data, ({ path }) => path),
    categorySource: categories,
  };
}
