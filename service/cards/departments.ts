/*
 * Serves the company's departments as a tree, with their staff, assets and spending worked out
 * from other collections at each read rather than stored on the department. A row is built first,
 * and the card takes over that row and adds the lists behind its counts. Assets and cash
 * transactions point to a department by id, while employees name it and may carry its id besides,
 * so staff are looked up in one shared way. That link by name is also why an update has to write
 * to the employees as well as check the new place in the tree.
 */
import { z } from 'zod';
import { departmentRequestSchema, paginationQuerySchema } from '@/domain';
import { queryFlag } from '@/domain/core/common/schema';
import { withoutBranch } from '@/lib';
import { currency } from '../finance/accruals';
import { groupedBy } from '../grouped-by';
import { invalidField } from '../http';
import { statusOf } from '../personnel/employees';
import { fullName } from '../personnel/people';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import type { MemberContext } from '../route';
import type { Stored } from '../store';
import { bookValueOf } from './fixed-assets';
import { expensesOf, lastTwelveMonths, totalOf, usageOf } from './linked-costs';

export type Department = z.output<typeof departmentRequestSchema>;

/** The names from the top department down to this one. */
function pathOf(departments: CompanyRecords['departments'], { name, parentId }: Department): string[] {
  // Climbs one parent per call until none is found: a 'Kesim' under 'Üretim' gives ['Üretim',
  // 'Kesim']. A loop of parents would keep it climbing for ever, which is why changed refuses a
  // parent from the department's own branch.
  const parent = departments.find(parentId ?? '');
  return [...(parent ? pathOf(departments, parent) : []), name];
}

/** Cards name a department. Where several have the name, it is the oldest, unless a card says which. */
const staffOf = ({ employees, departments }: CompanyRecords, { id, name }: Stored<Department>) =>
  employees
    .with('department', name)
    .filter(({ departmentId }) => (departmentId ?? departments.with('name', name)[0]?.id) === id);

/** What the department has spent in each of the last twelve months; nothing for users who may not know. */
function spendingOf({ records, can }: MemberContext, { id }: Stored<Department>) {
  // Empty lists, not zeros: departmentRow then finds no last month and gives null, so a hidden
  // figure can't be taken for a month without spending.
  if (!can('cash.view')) return { months: [], expenses: [] };
  const months = lastTwelveMonths();
  // The card totals its categories from this same list, so the cut at the oldest month's first day
  // keeps them to the period that the monthly figures cover.
  const expenses = expensesOf(records, 'departmentId', id).filter(
    ({ date }) => date >= (months[0]?.dateFrom ?? ''),
  );
  // A month is matched as the beginning of the date's text, so both must be written in the same
  // form.
  const spentIn = (month: string) => totalOf(expenses.filter(({ date }) => date.startsWith(month)));
  return { expenses, months: months.map(({ month }) => ({ month, spent: spentIn(month) })) };
}

/**
 * The depth counts the departments above, so a path of three names has depth 2. Spending 7500 of a
 * monthly budget of 10000 gives a usage of 75; without a budget above zero it is null.
 */
function departmentRow(department: Stored<Department>, context: MemberContext) {
  const { employees, fixedAssets, departments } = context.records;
  const { id, monthlyBudget, managerEmployeeId } = department;
  const path = pathOf(departments, department);
  const manager = employees.find(managerEmployeeId ?? '');
  // The last of the twelve is the month that still runs, so the budget is held against a month
  // that may be only partly over.
  const spent = spendingOf(context, department).months.at(-1)?.spent;
  return {
    ...department,
    path: path.join(' › '),
    depth: path.length - 1,
    managerName: manager && fullName(manager),
    employeeCount: staffOf(context.records, department).length,
    fixedAssetCount: fixedAssets.with('departmentId', id).length,
    monthExpenses: spent?.toFixed(2) ?? null,
    budgetUsage: spent === undefined ? null : usageOf(spent, monthlyBudget),
  };
}

/**
 * Categories are sorted while their amounts are still numbers; as text, '900.00' would rank above
 * '1200.00'.
 */
function departmentCard(department: Stored<Department>, context: MemberContext) {
  const { fixedAssets } = context.records;
  const { months, expenses } = spendingOf(context, department);
  return {
    ...departmentRow(department, context),
    currency,
    employees: staffOf(context.records, department).map((employee) => ({
      id: employee.id,
      employeeNo: employee.employeeNo,
      name: fullName(employee),
      title: employee.title,
      status: statusOf(employee),
    })),
    fixedAssets: fixedAssets.with('departmentId', department.id).map((asset) => ({
      id: asset.id,
      code: asset.code,
      name: asset.name,
      netBookValue: bookValueOf(asset).netBookValue.toFixed(2),
    })),
    months: months.map(({ month, spent }) => ({ month, expenses: spent.toFixed(2) })),
    expenseCategories: groupedBy(expenses, ({ category }) => category ?? 'Kategorisiz')
      .map(([name, group]) => ({ name, amount: totalOf(group) }))
      .sort((a, b) => b.amount - a.amount)
      .map(({ name, amount }) => ({ name, amount: amount.toFixed(2) })),
  };
}

/** The cards of the employees name their department, so a new name reaches them too. */
function changed({ records, body }: MemberContext, former: Stored<Department>) {
  const { id } = former;
  const department = body(departmentRequestSchema);
  const { parentId } = department;
  const possible = withoutBranch(id, records.departments.all(), (one) => one.parentId);
  // No parent at all is allowed and makes it a top department. An unknown id is refused just like
  // one from the branch below, as neither is among the possible ones.
  if (parentId && !possible.some((one) => one.id === parentId)) {
    throw invalidField('parentId', 'Departman kendi altındaki bir departmana bağlanamaz.');
  }
  // Each keeps its own staff, also where the name is another one's already.
  const staff = [former, ...records.departments.with('name', department.name)].map((one) => ({
    departmentId: one.id,
    employees: staffOf(records, one),
  }));
  // The staff lists are complete before the first employee is written, since staffOf goes by the
  // very names and ids that change here. Rename 'Satış' to an existing 'Üretim', and both staffs
  // end up with the name 'Üretim' but each with its own department's id. With an unchanged name
  // the department is listed twice, and the second pass writes the same values again.
  for (const { departmentId, employees } of staff) {
    for (const employee of employees) {
      records.employees.update(employee.id, { department: department.name, departmentId });
    }
  }
  return department;
}

export const departmentRoutes = resource('departments', {
  collection: ({ departments }) => departments,
  view: departmentRow,
  card: departmentCard,
  can: { write: ['settings.update', 'personnel.manage'] },
  query: z.object({ ...paginationQuerySchema.shape, includeInactive: queryFlag() }),
  paged: false,
  filters: { includeInactive: ({ isActive }, all) => all || isActive },
  // By the full path and not the name, so that a department is grouped with those below it, whose
  // paths begin with its own.
  sortBy: ({ path }) => path,
  create: departmentRequestSchema,
  update: changed,
  updateMethod: 'PUT',
  unique: 'code',
  // Any link blocks the deletion, also employees who only name the department and cash
  // transactions that are not expenses. A child left behind would lose its parent and show up in
  // pathOf as a top department.
  deletable: (department, { records }) => {
    const { id } = department;
    return [
      staffOf(records, department),
      records.departments.with('parentId', id),
      records.fixedAssets.with('departmentId', id),
      records.cashTransactions.with('departmentId', id),
    ].every((linked) => linked.length === 0);
  },
});
