/*
 * Stores yearly budgets and compares them with what was really booked. A budget holds months by
 * line key, and allLines gives each key its kind and name, so totals, reports and proposals all go
 * through it. Actual amounts are added up anew from invoices and accruals on each request, and
 * nothing of them is stored with the budget. A report sets them against the plan for the months
 * that have begun, and a seed request turns those of one year into proposed lines.
 */
import type { z } from 'zod';
import {
  BUDGET_SYSTEM_LINE_LABELS,
  BUDGET_SYSTEM_LINES,
  type BudgetSystemLine,
  budgetSeedSchema,
  budgetUpsertSchema,
  type IncomeExpenseKind,
} from '@/domain';
import { turkishDay } from '@/lib';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, put, requireMember } from '../route';
import { now, type Stored } from '../store';
import { accruals, currency, invoicesOf, netAmount, OTHER_LINES, signOf } from './accruals';
import { countForeign } from './finance-reports';

export type Budget = z.output<typeof budgetUpsertSchema>;

/**
 * The key is that of a system line, that of one of OTHER_LINES, or the id of an income or expense
 * category. Budgets and actual amounts meet only through it.
 */
type Line = { key: string; kind: IncomeExpenseKind; name: string };

const systemKinds: Record<BudgetSystemLine, IncomeExpenseKind> = { SALES: 'INCOME', PURCHASES: 'EXPENSE' };

/** Everything that can be planned, the categories that are no longer in use last. */
const allLines = ({ incomeExpenseCategories }: CompanyRecords): (Line & { isActive: boolean })[] => [
  ...BUDGET_SYSTEM_LINES.map((key) => ({
    key,
    kind: systemKinds[key],
    name: BUDGET_SYSTEM_LINE_LABELS[key],
    isActive: true,
  })),
  ...Object.entries(OTHER_LINES).map(([key, line]) => ({ ...line, key, isActive: true })),
  ...incomeExpenseCategories
    .all()
    .map(({ id: key, kind, name, isActive }) => ({ key, kind, name, isActive }))
    .sort((a, b) => Number(b.isActive) - Number(a.isActive) || b.kind.localeCompare(a.kind)),
];

/** What came in or went out in each month of a year, without VAT, by the keys of the lines. */
function actualsOf(records: CompanyRecords, year: number) {
  const months = new Map<string, number[]>();
  const add = (key: string, date: string, amount: number) => {
    const ofLine = months.get(key) ?? Array<number>(12).fill(0);
    // Dates are year, month and day as text, so '2025-03-14' gives '03' and with it index 2.
    const month = Number(date.slice(5, 7)) - 1;
    ofLine[month] = total([ofLine[month] ?? 0, amount]);
    months.set(key, ofLine);
  };
  const range = { dateFrom: `${year}-01-01`, dateTo: `${year}-12-31` };
  // The two system lines come from invoices, whose side is called PURCHASE where the line is
  // called PURCHASES. The other amounts come from the accruals below, under the key that each
  // brings along.
  for (const [key, side] of [['SALES', 'SALES'] as const, ['PURCHASES', 'PURCHASE'] as const]) {
    for (const invoice of invoicesOf(records, side, range)) {
      // Amounts in another currency can't be added to these, so they are left out here; the report
      // tells their number as otherCurrencyCount.
      if (invoice.currency !== currency) continue;
      add(key, invoice.documentDate, signOf(invoice) * netAmount(invoice.lines));
    }
  }
  for (const { line, date, amount } of accruals(records, range)) add(line, date, amount);
  // A line on which nothing was booked still gives twelve months, which proposeLines needs to plan
  // each month of it.
  return (key: string) => months.get(key) ?? Array<number>(12).fill(0);
}

function budgetView(records: CompanyRecords, budget: Stored<Budget>) {
  const lines = allLines(records);
  // The kind isn't stored with a budget line but looked up by its key. That is why lines includes
  // the inactive categories: without them an older budget would lose their amounts from its
  // totals.
  const yearTotal = (kind: IncomeExpenseKind) =>
    total(
      budget.lines
        .filter(({ key }) => lines.find((line) => line.key === key)?.kind === kind)
        .flatMap(({ months }) => months),
    ).toFixed(2);
  return { ...budget, totalIncome: yearTotal('INCOME'), totalExpense: yearTotal('EXPENSE') };
}

/** How many months of a year have begun. */
function monthsBegun(year: number): number {
  // On '2025-03-14' this gives 2025 and 3: the running month counts as begun. A past year has 12
  // such months and a future one 0.
  const [thisYear, month] = turkishDay(now()).split('-').map(Number);
  if (year === thisYear) return month ?? 0;
  return year < Number(thisYear) ? 12 : 0;
}

function report({ records, param }: MemberContext) {
  const { year, lines } = records.budgets.get(param('id'));
  const throughMonth = monthsBegun(year);
  const actuals = actualsOf(records, year);
  // With throughMonth 3 this takes January to March. The plan of the running month counts in full,
  // even on its first day.
  const toDate = (months: readonly number[]) => total(months.slice(0, throughMonth));
  return {
    throughMonth,
    otherCurrencyCount: countForeign(records, {
      dateFrom: `${year}-01-01`,
      dateTo: `${year}-${String(throughMonth).padStart(2, '0')}-31`,
    }),
    lines: allLines(records)
      .map(({ key, kind, name }) => {
        // A line that was never planned stays in the report as long as something was booked on it,
        // so unplanned spending shows up too.
        const planned = lines.find((line) => line.key === key)?.months ?? [];
        return {
          key,
          kind,
          name,
          actualToDate: toDate(actuals(key)),
          budgetToDate: toDate(planned),
          budgetTotal: total(planned),
        };
      })
      .filter(({ actualToDate, budgetTotal }) => actualToDate !== 0 || budgetTotal !== 0)
      .map((line) => ({
        ...line,
        actualToDate: line.actualToDate.toFixed(2),
        budgetToDate: line.budgetToDate.toFixed(2),
        budgetTotal: line.budgetTotal.toFixed(2),
      })),
  };
}

/** Plans a year like the one before it, all of it more by so many percent. No plan is below 0. */
function proposeLines(
  records: CompanyRecords,
  { fromYear, growthPercent }: z.output<typeof budgetSeedSchema>,
): Budget['lines'] {
  // Each month is planned from the same month of fromYear: at 10 percent, 1,000 becomes 1,100,
  // while −200 would become −220 and is raised to 0.
  const actuals = actualsOf(records, fromYear);
  return allLines(records)
    .filter(({ isActive }) => isActive)
    .map(({ key }) => ({
      key,
      months: actuals(key).map((amount) => Math.max(0, total([amount * (1 + growthPercent / 100)]))),
    }));
}

const mayPlan = requireMember('cash.manage');
const mayView = requireMember('financeReport.view');

/**
 * Sorting keeps the order of equal years, so the reversal before it decides which of several
 * budgets for one year comes first. The seed route only proposes lines; nothing is stored until
 * they are posted as a budget.
 */
export const budgetRoutes = [
  get('budgets', mayView, ({ records }) =>
    records.budgets
      .all()
      .reverse()
      .sort((a, b) => b.year - a.year)
      .map((budget) => budgetView(records, budget)),
  ),
  get('budgets/lines', mayView, ({ records }) =>
    allLines(records)
      .filter(({ isActive }) => isActive)
      .map(({ key, kind, name }) => ({ key, kind, name })),
  ),
  get('budgets/seed', mayView, ({ records, query }) => proposeLines(records, query(budgetSeedSchema))),
  get('budgets/:id/report', mayView, report),
  post('budgets', mayPlan, ({ records, body }) =>
    budgetView(records, records.budgets.create(body(budgetUpsertSchema))),
  ),
  put('budgets/:id', mayPlan, ({ records, param, body }) =>
    budgetView(records, records.budgets.update(param('id'), body(budgetUpsertSchema))),
  ),
];
