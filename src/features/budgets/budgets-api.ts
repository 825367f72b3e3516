import { apiPath, createQueries, createWrites } from '@/data';
import type { BudgetSeed, BudgetUpsert, DecimalString, IncomeExpenseKind } from '@/domain';

export type BudgetLine = {
  key: string;
  /** January first. */
  months: (number | DecimalString)[];
};

/** What the company means to earn and to spend in a year. All amounts are in lira. */
export type Budget = {
  id: string;
  year: number;
  name: string;
  note?: string;
  lines: BudgetLine[];
  totalIncome: DecimalString;
  totalExpense: DecimalString;
};

/** What can be planned: sales, purchases, and the categories of incomes and expenses. */
export type BudgetLineDefinition = { key: string; kind: IncomeExpenseKind; name: string };

export type BudgetReportLine = BudgetLineDefinition & {
  actualToDate: DecimalString;
  budgetToDate: DecimalString;
  budgetTotal: DecimalString;
};

export type BudgetReport = {
  /** The last month that counts, from 1 to 12; 0 or none before the year has begun. */
  throughMonth?: number;
  /** How much stands in other currencies, which the budget leaves out. */
  otherCurrencyCount?: number;
  lines: BudgetReportLine[];
};

const { get } = createQueries('finance:budgets:');
const { post, put } = createWrites('finance:budgets:');
const always = { staleMs: 0 };

export const budgets = {
  list: () => get<Budget[]>('budgets', always),
  lines: () => get<BudgetLineDefinition[]>('budgets/lines', always),
  report: (id: string) => get<BudgetReport>(apiPath`budgets/${id}/report`, always),
  /** Plans a year by what came in and went out in an earlier one. */
  seed: (query: BudgetSeed) => get<BudgetLine[]>('budgets/seed', { query, ...always }),
  create: (body: BudgetUpsert) => post<Budget>('budgets', body),
  update: (id: string, body: BudgetUpsert) => put(apiPath`budgets/${id}`, body),
};
