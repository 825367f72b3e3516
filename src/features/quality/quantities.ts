import type { DecimalString } from '@/domain';
import { roundHalfUp } from '@/lib';

/** A quantity as inspections take it: with no more than three decimals, and none that say nothing. */
export const inspectedQuantity = (quantity: DecimalString): DecimalString =>
  String(roundHalfUp(Number(quantity), 3));
