/*
 * Installs `generalMessage` as zod's fallback for the texts of refused values and hands the same
 * `z` on. The setting is global to zod, so it has to run before the first value is parsed;
 * importing `z` from here sees to that.
 */
import { z } from 'zod';

type Issue = Parameters<z.core.$ZodErrorMap>[0];

const units: Partial<Record<string, string>> = { string: 'karakter', array: 'satır', set: 'satır' };

function limit(issue: { origin: string; exact?: boolean }, bound: number | bigint, side: 'En az' | 'En çok') {
  // A number has no unit: a minimum of 3 reads "En az 3 olmalıdır." for it and "En az 3 karakter
  // olmalıdır." for a text.
  const unit = units[issue.origin];
  const start = issue.exact ? 'Tam' : side;
  return unit ? `${start} ${bound} ${unit} olmalıdır.` : `${start} ${bound} olmalıdır.`;
}

/** What is said of a refused value where the rule has no words of its own. */
export function generalMessage(issue: Issue): string {
  switch (issue.code) {
    case 'invalid_type':
      return issue.input === undefined || issue.input === null ? 'Bu alan zorunludur.' : 'Geçersiz değer.';
    case 'too_small':
      return limit(issue, issue.minimum, 'En az');
    case 'too_big':
      return limit(issue, issue.maximum, 'En çok');
    case 'invalid_format':
      return 'Biçim geçersiz.';
    case 'invalid_value':
      return issue.input === undefined ? 'Bu alan zorunludur.' : 'Listeden bir değer seçiniz.';
    default:
      return 'Geçersiz değer.';
  }
}

z.config({ customError: generalMessage });

export { z };
