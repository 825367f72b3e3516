import { blankToNull, id } from '../core/common/schema';
import { z } from '../core/common/zod';
import { dayText } from './field-rules';

/** Field rules that goals, reminders, contracts and messages share. */

/** An optional text of a record that is always sent whole: left out or blank, it is null. */
export const textOrNull = (max: number) => blankToNull(z.string().trim().max(max).nullable().default(null));

export const idOrNull = () => id().nullable().default(null);

export const periodDay = () => dayText('Tarih YYYY-AA-GG olmalıdır.');

/** An amount as typed, with a comma or a point; it passes on as "1250.5", negative ones too. */
export const typedAmount = () =>
  z.preprocess<unknown, z.ZodString, string | number>(
    (value) =>
      typeof value === 'string' || typeof value === 'number' ? String(value).trim().replace(',', '.') : value,
    z.string().regex(/^-?\d+(\.\d{1,2})?$/, 'Geçerli bir tutar girin.'),
  );
