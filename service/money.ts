import { roundMoney } from '@/domain';
import { sum } from '@/lib';

/** Of what a unit has cost: enough for thousands of them to be worth what was paid. */
export const COST_DIGITS = 10;

/** Adds up amounts of money, whose sum has no more than two decimals either. */
export const total = (amounts: readonly number[]) => roundMoney(sum(amounts));
