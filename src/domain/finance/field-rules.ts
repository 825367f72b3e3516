import { isoDateSchema, moneyAmountSchema } from '../core/common';
import { blankToNull, id } from '../core/common/schema';
import { z } from '../core/common/zod';

/** Field rules that the finance requests share. */

export const positiveMoney = (message = 'Tutar sıfırdan büyük olmalıdır.') =>
  moneyAmountSchema.refine((text) => Number(text) > 0, message);

/** The code of a card: unlike other codes it may hold points. */
export const cardCode = () =>
  z
    .string()
    .trim()
    .min(1, 'Kod zorunludur.')
    .max(30, 'Kod en fazla 30 karakter olabilir.')
    .regex(/^[A-Za-z0-9._-]+$/, 'Kod yalnızca harf, rakam, nokta, tire ve alt çizgi içerebilir.');

// Optional fields of a card. A blank one travels as null, which clears what was stored,
// while an absent one leaves it alone.
export const clearableText = (max: number) => blankToNull(z.string().trim().max(max).nullish());
export const clearableId = () => blankToNull(id().nullish());
export const clearableDate = () => blankToNull(isoDateSchema.nullish());
export const clearableMoney = () => blankToNull(moneyAmountSchema.nullish());
export const clearableEmail = () =>
  blankToNull(z.string().trim().email('Geçerli bir e-posta girin.').max(255).nullish());
