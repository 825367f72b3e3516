import { isCalendarDay } from './calendar';

/**
 * What a field for a day shows of what is typed. Digits are enough: "20260305" becomes "2026-03-05",
 * and "05032026" becomes "05.03.2026".
 */
export function formatTypedDay(typed: string): string {
  const groups = typed.split(/\D+/);
  const [first = ''] = groups;
  // Whoever types the signs between may leave out zeros.
  const digits = groups
    .map((group, index) => (index < groups.length - 1 && group ? group.padStart(2, '0') : group))
    .join('')
    .slice(0, 8);
  const beginsWithYear = groups.length > 1 ? first.length === 4 : /^(19|20)/.test(digits);
  // In "20032026" there would be a 20th month.
  const isYearFirst = beginsWithYear && Number(digits.slice(4, 6)) <= 12;
  const [sign, ends] = isYearFirst ? ['-', [4, 6]] : ['.', [2, 4]];
  const day = [digits.slice(0, ends[0]), digits.slice(ends[0], ends[1]), digits.slice(ends[1])]
    .filter(Boolean)
    .join(sign);
  const endsWithSign = groups.length > 1 && groups.at(-1) === '' && digits.length < 8;
  return endsWithSign ? day + sign : day;
}

/**
 * What the text means to whoever leaves the field: "2026-3-5" and "5.3.26" are whole, too, if they have typed the signs
 * between. Of "19" and "20" nobody knows whether more was to come, nor which century "85" lies in.
 */
export function completeTypedDay(text: string, isSigned: boolean): string {
  const whole = text.replace(/-(\d)$/, '-0$1').replace(/\.((?!19|20)[0-4]\d)$/, '.20$1');
  return readTypedDay(formatTypedDay(isSigned ? whole : text)) ?? text;
}

/** The day in the form "YYYY-MM-DD", or null while the text is none. */
export function readTypedDay(text: string): string | null {
  const iso = text.replace(/^(\d{2})\.(\d{2})\.(\d{4})$/, '$3-$2-$1');
  return isCalendarDay(iso) ? iso : null;
}
