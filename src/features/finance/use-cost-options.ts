import { cards, finance, toOptions, useChoices, useQuery } from '@/data';
import { keepChoice } from '@/ui';
import type { CashEntryKind } from './cash-entry';

const projectLabel = ({ code, name }: { code: string; name: string }) => `${code} · ${name}`;

/**
 * What an income or an expense can be put down to; each list is missing until it has loaded. The project that
 * the entry is opened for is offered even once it is completed: its last bills arrive later.
 */
export function useCostOptions(kind: CashEntryKind, projectId?: string) {
  const enabled = kind === 'INCOME' || kind === 'EXPENSE';
  const categories = useChoices(finance.incomeExpense.categories(), { enabled });
  const projects = useChoices(cards.projects.list({ status: 'OPEN' }), { enabled });
  const { data: project, loading } = useQuery(projectId ? cards.projects.get(projectId) : null, { enabled });
  const departments = useChoices(cards.departments.list(), { enabled });
  return {
    categories: toOptions(
      categories.data?.filter((category) => category.kind === kind && category.isActive),
      ({ name }) => name,
    ),
    projects: loading
      ? undefined
      : keepChoice(toOptions(projects.data, projectLabel), project?.id, project && projectLabel(project)),
    departments: toOptions(
      departments.data?.filter(({ isActive }) => isActive),
      ({ path }) => path,
    ),
    categorySource: categories,
  };
}
