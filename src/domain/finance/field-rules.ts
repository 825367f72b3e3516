import { daysBetween } from '@/lib';
import { isoDateSchema, moneyAmountSchema } from '../core/common';
import { decimalText } from '../core/common/decimals';
import { blankToNull, coercedWholeNumber, id } from '../core/common/schema';
import { z } from '../core/common/zod';

/** Field rules that the finance requests share. */

export const positiveMoney = (message = 'Tutar sıfırdan büyük olmalıdır.') =>
  moneyAmountSchema.refine((text) => Number(text) > 0, message);

/** A percentage as text, up to 100. */
export const percentText = (decimals: number, message: string) =>
  decimalText(decimals, message).refine((text) => Number(text) <= 100, message);

/** What a unit of one currency is worth in another. */
export const exchangeRate = () =>
  decimalText(6, 'Geçerli bir kur giriniz.').refine(
    (text) => Number(text) > 0,
    'Kur sıfırdan büyük olmalıdır.',
  );

export const calendarYear = () => coercedWholeNumber().min(2000).max(2100);

/** More than a report may cover. No for a date that can't be read, which its own field reports. */
export const isOverFiveYears = (dateFrom: string, dateTo: string) => daysBetween(dateFrom, dateTo) > 5 * 366;

/** A text that is never missing. */
export const defaultedText = (max: number, preset = '') => z.string().trim().max(max).default(preset);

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
export const clearableId = () => blankToNull(id().nullish());
export const clearableDate = () => blankToNull(isoDateSchema.nullish());
export const clearableMoney = () => blankToNull(moneyAmountSchema.nullish());

/** A record with a value for every key. */
export const forEvery = <Key extends string, Value>(keys: readonly Key[], create: (key: Key) => Value) =>
  Object.fromEntries(keys.map((key) => [key, create(key)])) as Record<Key, Value>;
