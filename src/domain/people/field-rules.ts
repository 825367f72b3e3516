import { id, wholeNumber } from '../core/common/schema';
import { dayText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** Field rules that the requests of people and their work share. */

export const latitude = () => z.number().min(-90).max(90);
export const longitude = () => z.number().min(-180).max(180);

/** How far off a reported position may be, in metres. */
export const LARGEST_POSITION_ERROR = 100_000;
export const positionAccuracy = () => wholeNumber().min(0).max(LARGEST_POSITION_ERROR);

export const idOrNull = () => id().nullable().default(null);

/** A day of a goal's or contract's term. */
export const termDay = () => dayText('Tarih YYYY-AA-GG olmalıdır.');

/** An amount as typed, with a comma or a point; it passes on as "1250.5", negative ones too. */
export const typedAmount = () =>
  z.preprocess<unknown, z.ZodString, string | number>(
    (value) =>
      typeof value === 'string' || typeof value === 'number' ? String(value).trim().replace(',', '.') : value,
    z.string().regex(/^-?\d+(\.\d{1,2})?$/, 'Geçerli bir tutar girin.'),
  );
