import type { AutomationRecipe } from './automation-recipes';
import { crmRecipes } from './recipes/crm';
import { currentAccountsRecipes } from './recipes/current-accounts';
import { payablesAndFinanceRecipes } from './recipes/payables-and-finance';
import { receivablesRecipes } from './recipes/receivables';
import { salesRecipes } from './recipes/sales';
import { serviceAndProductionRecipes } from './recipes/service-and-production';
import { staffRecipes } from './recipes/staff';
import { stockRecipes } from './recipes/stock';

/** The ready-made rules that a company installs with one tap, in the order of their triggers. */
export const AUTOMATION_RECIPES: readonly AutomationRecipe[] = [
  ...receivablesRecipes,
  ...salesRecipes,
  ...currentAccountsRecipes,
  ...payablesAndFinanceRecipes,
  ...stockRecipes,
  ...crmRecipes,
  ...serviceAndProductionRecipes,
  ...staffRecipes,
];
