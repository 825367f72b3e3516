import { z } from '../core/common/zod';

/**
 * Amounts and quantities whose fields are narrower, or worded otherwise, than the common
 * `moneyAmountSchema` and quantity schemas.
 */

/** Digits with an optional point and up to `decimals` places, without a sign. */
export const decimalText = (decimals: number, message?: string) =>
  z
    .string()
    .trim()
    .regex(new RegExp(`^\\d+(\\.\\d{1,${decimals}})?$`), message);

/** An amount in whole cents. */
export const centAmount = () => decimalText(2, 'Geçerli bir tutar girin.');

export const quantityText = (decimals: number) => decimalText(decimals, 'Geçerli bir miktar girin.');

export const positiveQuantityText = (decimals: number) =>
  quantityText(decimals).refine((text) => Number(text) > 0, 'Miktar sıfırdan büyük olmalıdır.');
