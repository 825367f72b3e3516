import { useEffect, useState } from 'react';
import { onResume } from '@/data';
import { todayIso } from '@/ui';

const startToday = () => ({ day: todayIso(), since: todayIso() });

/** The day that a form proposes which stays open for the next record, as that is mostly of the same day. */
export function useEntryDay() {
  const [{ day }, setState] = useState(startToday);
  return {
    day,
    keepDay: (next: string) => setState((last) => ({ ...last, day: next })),
    /** Begins with today once the day has changed. */
    renewDay: () => setState((last) => (last.since === todayIso() ? last : startToday())),
  };
}

/** Phones keep a screen open overnight: who comes back to its empty form enters the new day's records. */
export function useNewDay(form: { dirty: boolean }, renewDay: () => void) {
  const { dirty } = form;
  useEffect(() => (dirty ? undefined : onResume(renewDay)), [dirty, renewDay]);
}
