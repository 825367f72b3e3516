import type { DecimalString } from '@/domain';
import { balanceText as withSide } from '@/ui';

/** A balance as statements write it: "₺125,50 (B)". */
export const balanceText = (balance: DecimalString | number | null, currency: string) =>
  withSide(balance, currency, ['(B)', '(A)']);
