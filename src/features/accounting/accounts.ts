/*
 * Puts an account and its balance into the words that the accounting screens show.
 */
import type { DecimalString } from '@/domain';
import { roundHalfUp } from '@/lib';
import { reportBalance } from '@/ui';
import type { LedgerAccount } from './accounting-api';

export const accountLabel = ({ code, name }: Pick<LedgerAccount, 'code' | 'name'>) => `${code} ${name}`;

/** "₺150,50 B" for a debit balance, "₺12,50 A" for a credit balance. */
export function signedBalance(debit: DecimalString | number, credit: DecimalString | number): string {
  // Rounding comes before the test for zero, so 100 against 100.004 shows the dash and not a zero
  // with a side.
  const balance = roundHalfUp(Number(debit) - Number(credit));
  return balance ? reportBalance(balance, 'TRY') : '—';
}
