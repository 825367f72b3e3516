import { roundMoney } from '@/domain';
import { sum } from '@/lib';

/** Of what a unit has cost: enough for thousands of them to be worth what was paid. */
export const COST_DIGITS = 10;

/** An amount as messages name it, "₺1.250,00". */
export const moneyText = (amount: number, currency = 'TRY') =>
  new Intl.NumberFormat('tr-TR', { style: 'currency', currency }).format(amount);

/** Adds up amounts of money, whose sum has no more than two decimals either. */
export const total = (amounts: readonly number[]) => roundMoney(sum(amounts));
