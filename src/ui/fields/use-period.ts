import { useState, useSyncExternalStore } from 'react';
import { onResume } from '@/data';
import { noonOf } from '@/lib';
import { todayIso } from '../format';
import { type PeriodPreset, presetRange } from './period-fields';

/** Today on the device's calendar, also once a new day has begun behind a screen that stays open. */
export const useToday = () => useSyncExternalStore(onResume, todayIso, todayIso);

const utcDay = () => new Date().toISOString().slice(0, 10);

/** Today in UTC, by which visits and expenses go: until three in the morning it is the day before. */
export const useUtcToday = () => useSyncExternalStore(onResume, utcDay, utcDay);

/** The day or month that a screen shows: the current one as time goes on, until the user chooses another. */
export function useShownDay(current: string) {
  const [chosen, choose] = useState<string | null>(null);
  return {
    value: chosen ?? current,
    onChange: (next: string) => choose(next === current ? null : next),
  };
}

/**
 * The days that a screen shows, and what its `PeriodChips` take. On a phone that kept the screen overnight
 * they go on to the new day, or what is entered then would be missing.
 */
export function usePeriod(initial: PeriodPreset = 'this-month') {
  const [preset, setPreset] = useState(initial);
  const today = useToday();
  return {
    range: presetRange(preset, noonOf(today)),
    chips: { value: preset, onChange: (chosen: PeriodPreset) => setPreset(chosen) },
  };
}
