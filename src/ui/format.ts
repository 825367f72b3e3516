import type { DecimalString } from '@/domain';
import { isCalendarDay, memoize, turkishLowerCase, twoDigits } from '@/lib';
import { DEFAULT_LOCALE, type Locale } from './translations';

const languageTags: Record<Locale, string> = { tr: 'tr-TR', en: 'en-US' };

const currencyFormat = memoize(
  (locale: Locale, currency: string) =>
    new Intl.NumberFormat(languageTags[locale], { style: 'currency', currency }),
);

const numberFormat = memoize(
  (locale: Locale, maxDecimals: number) =>
    new Intl.NumberFormat(languageTags[locale], { maximumFractionDigits: maxDecimals }),
);

const day = { day: '2-digit', month: '2-digit', year: 'numeric' } as const;

const dateFormat = memoize(
  (locale: Locale, timeZone: string) => new Intl.DateTimeFormat(languageTags[locale], { ...day, timeZone }),
);

const dateTimeFormat = memoize(
  (locale: Locale, timeZone: string) =>
    new Intl.DateTimeFormat(languageTags[locale], { ...day, hour: '2-digit', minute: '2-digit', timeZone }),
);

export function formatMoney(
  value: DecimalString | number,
  currency = 'TRY',
  locale: Locale = DEFAULT_LOCALE,
): string {
  // Some records take any three characters for a currency, and Intl throws at all but letters.
  if (!/^[a-z]{3}$/i.test(currency)) return `${formatNumber(Number(value), locale)} ${currency}`.trim();
  return currencyFormat(locale, currency).format(Number(value));
}

export const formatNumber = (value: number, locale: Locale = DEFAULT_LOCALE, maxDecimals = 2) =>
  numberFormat(locale, maxDecimals).format(value);

type Moment = string | number | Date;

/** A text that names no moment is shown as it is. Intl would throw, and Android's engine reads a 45th of the month. */
function formatMoment(value: Moment, format: Intl.DateTimeFormat): string {
  const moment = new Date(value);
  const hasDay = typeof value !== 'string' || isCalendarDay(value.slice(0, 10));
  return hasDay && !Number.isNaN(moment.getTime()) ? format.format(moment) : String(value);
}

export const formatDate = (value: Moment, locale: Locale = DEFAULT_LOCALE, timeZone = 'Europe/Istanbul') =>
  formatMoment(value, dateFormat(locale, timeZone));

export const formatDateTime = (
  value: Moment,
  locale: Locale = DEFAULT_LOCALE,
  timeZone = 'Europe/Istanbul',
) => formatMoment(value, dateTimeFormat(locale, timeZone));

const nothing = '—';

type Shown<Value> = Value | null | undefined;

/** Formats what is a number, and shows anything else as it is. */
function showNumber(value: Shown<DecimalString | number>, format: (number: number) => string): string {
  if (value === null || value === undefined || value === '') return nothing;
  const number = Number(value);
  return Number.isFinite(number) ? format(number) : String(value);
}

export const money = (value: Shown<DecimalString | number>, currency?: string | null) =>
  showNumber(value, (number) => formatMoney(number, currency ?? undefined));

/** A quantity with its unit, where that is known: "59,7856 kg". Units are known by their codes, "KG". */
export const qty = (value: Shown<DecimalString | number>, unit?: string | null) =>
  showNumber(value, (number) =>
    [formatNumber(number, DEFAULT_LOCALE, 4), unit && unitSign(unit)].filter(Boolean).join('\u00a0'),
  );

/** A unit as it is written behind a number: "KG" as "kg", "M3" as "m³". */
const unitSign = (code: string) => turkishLowerCase(code).replace(/^m2$/, 'm²').replace(/^m3$/, 'm³');

/** A rate as it is written here, with its sign before it: "%2,5". */
export const percent = (value: Shown<DecimalString | number>) =>
  showNumber(value, (number) => `%${formatNumber(number, DEFAULT_LOCALE, 3)}`);

const shortFormat = memoize(
  () =>
    new Intl.DateTimeFormat(languageTags.tr, {
      day: 'numeric',
      month: 'short',
      hour: '2-digit',
      minute: '2-digit',
    }),
);

/** A moment of the last days on the device's own clock: "5 Oca 14:30". */
export const shortDateTime = (time: number) => shortFormat().format(time);

export const date = (value: Shown<Moment>) => (value ? formatDate(value) : nothing);
export const dateTime = (value: Shown<Moment>) => (value ? formatDateTime(value) : nothing);

/** The day on the device's own calendar, as "YYYY-MM-DD". */
export const todayIso = (day = new Date()) =>
  `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`;

export { isCalendarDay as isIsoDate } from '@/lib';

const monthFormat = memoize(
  () => new Intl.DateTimeFormat(languageTags.tr, { month: 'short', year: '2-digit', timeZone: 'UTC' }),
);

const shortDayFormat = memoize(
  () => new Intl.DateTimeFormat(languageTags.tr, { day: 'numeric', month: 'short', timeZone: 'UTC' }),
);

/** A "YYYY-MM-DD" day of this year or the next, where there is little room: "5 Oca". */
export const shortDay = (day: string) => formatMoment(day, shortDayFormat());

const titleFormat = memoize(
  (unit: 'day' | 'month') =>
    new Intl.DateTimeFormat(languageTags.tr, {
      month: 'long',
      timeZone: 'UTC',
      ...(unit === 'day' ? { day: 'numeric', weekday: 'long' } : { year: 'numeric' }),
    }),
);

/** A "YYYY-MM-DD" day as a title: "5 Ocak Salı". */
export const longDay = (day: string) => formatMoment(day, titleFormat('day'));

/** A month that comes in another form is shown as it is. */
function formatMonth(month: string, format: Intl.DateTimeFormat): string {
  const first = `${month}-01`;
  return isCalendarDay(first) ? formatMoment(first, format) : month;
}

/** A "YYYY-MM" month as a title: "Ocak 2027". */
export const longMonth = (month: string) => formatMonth(month, titleFormat('month'));

/** The short name of a "YYYY-MM" month, such as "Oca 24". */
export const monthLabel = (month: string) => formatMonth(month, monthFormat());

type Balance = DecimalString | number | null;

/** "B" (borç) is owed to the company, "A" (alacak) by it. */
function withSide(balance: Balance, currency: string, debit: string, credit: string): string {
  const value = Number(balance);
  // What rounds to nothing has no side.
  if (Math.abs(value) < 0.005) return money('0', currency);
  return `${money(Math.abs(value), currency)} ${value > 0 ? debit : credit}`;
}

/** A balance as an account's statement writes it: "₺125,50 (B)". */
export const balanceText = (balance: Balance, currency: string) => withSide(balance, currency, '(B)', '(A)');

/** A balance as a report writes it: "₺125,50 B". */
export const reportBalance = (balance: Balance, currency: string) => withSide(balance, currency, 'B', 'A');

/** One line of those texts that are there, as in "M-01 · Merkez · 3 depo". */
export const joinTexts = (...texts: readonly (string | number | false | null | undefined)[]) =>
  texts.filter((text) => text || text === 0).join(' · ');

/** A text of those sentences that are there. */
export const joinSentences = (...sentences: readonly (string | false | null | undefined)[]) =>
  sentences.filter(Boolean).join(' ');
