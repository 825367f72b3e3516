import { z } from './zod';

/** Amounts and quantities as texts, for the fields that are narrower than the common schemas or worded otherwise. */

/** Digits with an optional point and up to `decimals` places, without a sign. */
export const decimalText = (decimals: number, message?: string) =>
  z
    .string()
    .trim()
    .regex(new RegExp(`^\\d+(\\.\\d{1,${decimals}})?$`), message);

/** An amount in whole cents. */
export const centAmount = () => decimalText(2, 'Geçerli bir tutar girin.');

export const positiveCentAmount = (message: string) =>
  centAmount().refine((text) => Number(text) > 0, message);

export const quantityText = (decimals: number) => decimalText(decimals, 'Geçerli bir miktar girin.');

export const positiveQuantityText = (decimals: number, message = 'Miktar sıfırdan büyük olmalıdır.') =>
  quantityText(decimals).refine((text) => Number(text) > 0, message);
