import { messages } from './fields';
import { blankToNull } from './schema';
import { z } from './zod';

/** The texts that most requests hold, trimmed and of at most `max` characters. */

export const requiredText = (max: number) => z.string().trim().min(1, messages.required).max(max);

export const optionalText = (max: number) => z.string().trim().max(max).optional();

/** May be left out, or cleared with null. */
export const nullableText = (max: number) => z.string().trim().max(max).nullish();

/** The same for forms that send a blank text to clear a field. */
export const clearableText = (max: number) => blankToNull(nullableText(max));

export const clearableEmail = () =>
  blankToNull(z.string().trim().email('Geçerli bir e-posta girin.').max(255).nullish());

/** For records that are always sent whole: left out or blank, the text is null. */
export const textOrNull = (max: number) => blankToNull(z.string().trim().max(max).nullable().default(null));

export const cancelReason = () =>
  z.string().trim().min(3, 'İptal nedeni en az 3 karakter olmalıdır.').max(500);

/** Three characters; which currencies exist is for the service to say. */
export const currencyText = () => z.string().trim().length(3);

/** The form of a day, "2026-03-05"; whether the calendar has it is for the service to say. */
export const dayText = (message?: string) => z.string().regex(/^\d{4}-\d{2}-\d{2}$/, message);

export const hexColor = /^#[0-9A-Fa-f]{6}$/;
