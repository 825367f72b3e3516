import { useState } from 'react';
import { type DateRange, type PeriodPreset, presetRange } from '@/ui';

/** The period of a book, and what its `PeriodChips` take. */
export function usePeriod(initial: PeriodPreset) {
  const [{ preset, range }, choose] = useState(() => ({ preset: initial, range: presetRange(initial) }));
  return {
    range,
    chips: {
      value: preset,
      onChange: (preset: PeriodPreset, range: DateRange) => choose({ preset, range }),
    },
  };
}
