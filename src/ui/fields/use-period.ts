import { useState, useSyncExternalStore } from 'react';
import { onResume } from '@/data';
import { noonOf, turkishDay } from '@/lib';
import { todayIso } from '../format';
import { type PeriodPreset, presetRange } from './period-fields';

const TODAY = {
  device: () => todayIso(),
  /** Of the company, wherever the device is: for reports, claims, consignments and expense vouchers. */
  turkey: () => turkishDay(new Date()),
  /** Until three in the morning the day before: for visits and expenses. */
  utc: () => new Date().toISOString().slice(0, 10),
};

/** Today on one of the calendars, also once a new day has begun behind a screen that stays open. */
export const useToday = (calendar: keyof typeof TODAY = 'device') =>
  useSyncExternalStore(onResume, TODAY[calendar], TODAY[calendar]);

/** The day or month that a screen shows: the current one as time goes on, unless `first` or the user says another. */
export function useShownDay(current: string, first = '') {
  const [chosen, choose] = useState(first || null);
  return {
    value: chosen ?? current,
    onChange: (next: string) => choose(next === current ? null : next),
  };
}

/**
 * The days that a screen shows, and what its `PeriodChips` take. On a phone that kept the screen overnight
 * they go on to the new day, or what is entered then would be missing. A `whole` period runs to its last day,
 * for records that are dated ahead.
 */
export function usePeriod(initial: PeriodPreset = 'this-month', extent?: 'whole') {
  const [preset, setPreset] = useState(initial);
  const today = useToday();
  return {
    range: presetRange(preset, noonOf(today), extent === 'whole'),
    chips: { value: preset, onChange: (chosen: PeriodPreset) => setPreset(chosen) },
  };
}
