import type { Area } from '../area';
import { Collection } from '../store';
import { type ExpenseClaim, expenseClaimRoutes } from './claims';
import { claimHistory } from './claims.seed';

class ExpenseRecords {
  readonly expenseClaims = new Collection<ExpenseClaim>();
}

/** What employees have paid out of their own pocket. */
export const expenses: Area<ExpenseRecords> = {
  records: ExpenseRecords,
  routes: expenseClaimRoutes,
  history: { furniture: claimHistory },
};
