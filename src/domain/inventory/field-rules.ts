import { messages } from '../core/common';
import { wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';

/** Field rules that the product and stock requests share. */

export const requiredText = (max: number) => z.string().trim().min(1, messages.required).max(max);

export const optionalText = (max: number) => z.string().trim().max(max).optional();

/** The version of the record that an update was made from; the service refuses a stale one. */
export const recordVersion = () => wholeNumber().min(1);

/** The same key sent again counts as the same request. */
export const idempotencyKey = () => optionalText(100);

/** Three characters; which currencies exist is for the service to say. */
export const currencyText = () => z.string().trim().length(3);

const flags: Record<string, boolean> = { true: true, false: false };

/** A flag of a list query, whose values arrive as texts. Other texts are refused. */
export const flagText = () =>
  z.preprocess<unknown, z.ZodBoolean, boolean | 'true' | 'false'>(
    (value) => (typeof value === 'string' ? (flags[value] ?? value) : value),
    z.boolean(),
  );

export const quantityMessage = 'Geçerli bir miktar girin.';

/** A quantity typed on a product card, where 0 is fine. */
export const cardQuantity = (message?: string) =>
  z
    .string()
    .trim()
    .regex(/^\d+(\.\d{1,6})?$/, message)
    .optional();

/** The code of a new product card. The service assigns one where it is blank. */
export const cardCode = () =>
  z
    .string()
    .trim()
    .max(40)
    .regex(/^[A-Za-z0-9._/-]*$/, 'Kod yalnızca harf, rakam ve . _ / - içerebilir.')
    .optional();

export const cardName = () => z.string().trim().min(2, 'Ad en az 2 karakter olmalıdır.').max(200);

/** Drops the ASCII control characters, except those in `kept`. */
export const withoutControls = (text: string, kept = '') =>
  Array.from(text)
    .filter((char) => (char >= ' ' && char !== '\u007f') || kept.includes(char))
    .join('');
