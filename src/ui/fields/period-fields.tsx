import { useState } from 'react';
import { isIsoDate, todayIso } from '../format';
import { DateField } from './date-field';
import { FieldRow } from './field-row';

type PeriodFieldsProps = {
  value: DateRange;
  /** Counts for a day that the user empties, which is then shown in its place. */
  usual?: DateRange;
  /** Hears only of whole periods, so that nothing is read for half a date. */
  onChange: (period: DateRange) => void;
};

export const ENDS_TOO_EARLY = 'Bitiş başlangıçtan önce olamaz.';

/** The first and the last day of what a screen shows. */
export function PeriodFields({ value, usual, onChange }: PeriodFieldsProps) {
  const [state, setState] = useState({ value, typed: value });
  if (!isSame(state.value, value)) setState({ value, typed: value });

  const { dateFrom, dateTo } = state.typed;
  const meant = (typed: DateRange) => ({
    dateFrom: typed.dateFrom || (usual?.dateFrom ?? ''),
    dateTo: typed.dateTo || (usual?.dateTo ?? ''),
  });
  const type = (change: Partial<DateRange>) => {
    const typed = { ...state.typed, ...change };
    const period = meant(typed);
    const isPeriod = areDays(period) && !isBackwards(period);
    setState({ value: isPeriod ? period : value, typed });
    if (isPeriod) onChange(period);
  };
  return (
    <FieldRow>
      <DateField
        label="Başlangıç"
        placeholder={usual?.dateFrom}
        value={dateFrom}
        onChange={(day) => type({ dateFrom: day })}
      />
      <DateField
        label="Bitiş"
        placeholder={usual?.dateTo}
        value={dateTo}
        onChange={(day) => type({ dateTo: day })}
        error={isBackwards(meant(state.typed)) ? ENDS_TOO_EARLY : null}
      />
    </FieldRow>
  );
}

const areDays = ({ dateFrom, dateTo }: DateRange) => isIsoDate(dateFrom) && isIsoDate(dateTo);

const isBackwards = (period: DateRange) => areDays(period) && period.dateFrom > period.dateTo;

const isSame = (a: DateRange, b: DateRange) => a.dateFrom === b.dateFrom && a.dateTo === b.dateTo;

export const PERIOD_PRESETS = ['this-month', 'last-month', 'this-quarter', 'this-year', 'last-year'] as const;
export type PeriodPreset = (typeof PERIOD_PRESETS)[number];

export const PERIOD_PRESET_LABELS: Record<PeriodPreset, string> = {
  'this-month': 'Bu ay',
  'last-month': 'Geçen ay',
  'this-quarter': 'Bu çeyrek',
  'this-year': 'Bu yıl',
  'last-year': 'Geçen yıl',
};

/** Days in the form "YYYY-MM-DD", both of them included. */
export type DateRange = { dateFrom: string; dateTo: string };

const isoDay = (year: number, month: number, day: number) => todayIso(new Date(year, month, day));

/** The days of a period on the device's calendar. One that still runs ends today, unless all of it is asked for. */
export function presetRange(preset: PeriodPreset, now = new Date(), isWhole = false): DateRange {
  const year = now.getFullYear();
  const month = now.getMonth();
  /** A period that still runs, until the day before this first one of the next. */
  const running = (dateFrom: string, nextMonth: number) => ({
    dateFrom,
    dateTo: isWhole ? isoDay(year, nextMonth, 0) : todayIso(now),
  });

  switch (preset) {
    case 'this-month':
      return running(isoDay(year, month, 1), month + 1);
    case 'last-month':
      return { dateFrom: isoDay(year, month - 1, 1), dateTo: isoDay(year, month, 0) };
    case 'this-quarter':
      return running(isoDay(year, month - (month % 3), 1), month - (month % 3) + 3);
    case 'this-year':
      return running(isoDay(year, 0, 1), 12);
    case 'last-year':
      return { dateFrom: isoDay(year - 1, 0, 1), dateTo: isoDay(year, 0, 0) };
  }
}
