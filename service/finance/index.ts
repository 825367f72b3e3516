import type { Area } from '../area';
import { Collection } from '../store';
import { type CashAccount, type CashTransaction, cashRoutes, createIncomeExpenseCategories } from './cash';
import { designCashAccounts, furnitureCashAccounts, openCashAccounts } from './cash.seed';
import { cashTransactionRoutes } from './cash-transactions';
import type { Cheque } from './cheques';
import { designExpenses, furnitureExpenses } from './expenses.seed';

class FinanceRecords {
  readonly cashAccounts = new Collection<CashAccount>();
  readonly cashTransactions = new Collection<CashTransaction>();
  readonly incomeExpenseCategories = createIncomeExpenseCategories();
  readonly cheques = new Collection<Cheque>();
}

export const finance: Area<FinanceRecords> = {
  records: FinanceRecords,
  routes: [...cashRoutes, ...cashTransactionRoutes],
  history: {
    furniture: [openCashAccounts(furnitureCashAccounts), ...furnitureExpenses],
    design: [openCashAccounts(designCashAccounts), ...designExpenses],
  },
};
