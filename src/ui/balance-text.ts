import type { DecimalString } from '@/domain';
import { money } from './format';

type Balance = DecimalString | number | null;

/** "B" (borç) is owed to the company, "A" (alacak) by it. */
function withSide(balance: Balance, currency: string, debit: string, credit: string): string {
  const value = Number(balance);
  // What rounds to nothing has no side.
  if (Math.abs(value) < 0.005) return money('0', currency);
  return `${money(Math.abs(value), currency)} ${value > 0 ? debit : credit}`;
}

/** A balance as an account's statement writes it: "₺125,50 (B)". */
export const balanceText = (balance: Balance, currency: string) => withSide(balance, currency, '(B)', '(A)');

/** A balance as a report writes it: "₺125,50 B". */
export const reportBalance = (balance: Balance, currency: string) => withSide(balance, currency, 'B', 'A');
