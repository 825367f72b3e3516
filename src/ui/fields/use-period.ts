import { useState, useSyncExternalStore } from 'react';
import { onResume } from '@/data';
import { todayIso } from '../format';
import { type PeriodPreset, presetRange } from './period-fields';

/**
 * The days that a screen shows, and what its `PeriodChips` take. On a phone that kept the screen overnight
 * they go on to the new day, or what is entered then would be missing.
 */
export function usePeriod(initial: PeriodPreset = 'this-month') {
  const [preset, setPreset] = useState(initial);
  const today = useSyncExternalStore(onResume, todayIso, todayIso);
  return {
    range: presetRange(preset, new Date(`${today}T12:00`)),
    chips: { value: preset, onChange: (chosen: PeriodPreset) => setPreset(chosen) },
  };
}
