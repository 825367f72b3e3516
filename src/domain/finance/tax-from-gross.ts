import { roundHalfUp } from '@/lib';

/** The tax in an amount that includes it, at a rate in per cent. */
export const taxFromGross = (gross: number, rate: number) =>
  gross > 0 && rate > 0 ? roundHalfUp((gross * rate) / (100 + rate)) : 0;
