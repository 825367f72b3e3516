import { wholeNumber } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** Field rules that the product and stock requests share. */

/** The version of the record that an update was made from; the service refuses a stale one. */
export const recordVersion = () => wholeNumber().min(1);

/** The same key sent again counts as the same request. */
export const idempotencyKey = () => optionalText(100);

const flags: Record<string, boolean> = { true: true, false: false };

/** A flag of a list query, whose values arrive as texts. Other texts are refused. */
export const flagText = () =>
  z.preprocess<unknown, z.ZodBoolean, boolean | 'true' | 'false'>(
    (value) => (typeof value === 'string' ? (flags[value] ?? value) : value),
    z.boolean(),
  );

/** The code of a new product. The service assigns one where it is blank. */
export const productCode = () =>
  z
    .string()
    .trim()
    .max(40)
    .regex(/^[A-Za-z0-9._/-]*$/, 'Kod yalnızca harf, rakam ve . _ / - içerebilir.')
    .optional();

export const productName = () => z.string().trim().min(2, 'Ad en az 2 karakter olmalıdır.').max(200);

/** Drops the ASCII control characters, except those in `kept`. */
export const withoutControls = (text: string, kept = '') =>
  Array.from(text)
    .filter((char) => (char >= ' ' && char !== '\u007f') || kept.includes(char))
    .join('');
