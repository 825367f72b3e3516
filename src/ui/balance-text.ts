import type { DecimalString } from '@/domain';
import { money } from './format';

/** A balance with its side: "B" (borç) is owed to the company, "A" (alacak) by it. */
export function balanceText(
  balance: DecimalString | number | null,
  currency: string,
  [debit, credit] = ['B', 'A'],
): string {
  const value = Number(balance);
  // What rounds to nothing has no side.
  if (Math.abs(value) < 0.005) return money('0', currency);
  return `${money(Math.abs(value), currency)} ${value > 0 ? debit : credit}`;
}
