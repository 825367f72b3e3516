import { roundMoney } from '@/domain';
import { sum } from '@/lib';

/** Adds up amounts of money, whose sum has no more than two decimals either. */
export const total = (amounts: readonly number[]) => roundMoney(sum(amounts));
