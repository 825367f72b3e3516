import { useEffect, useState } from 'react';
import { useToday } from '@/ui';

/** The day that a form proposes which stays open for the next record, as that is mostly of the same day. */
export function useEntryDay() {
  const today = useToday();
  const [{ day, since }, setState] = useState({ day: today, since: today });
  return {
    day,
    keepDay: (next: string) => setState({ day: next, since: today }),
    /** Begins with today once the day has changed. */
    renewDay: () => since !== today && setState({ day: today, since: today }),
  };
}

/** Phones keep a screen open overnight: who comes back to its empty form enters the new day's records. */
export function useNewDay({ dirty }: { dirty: boolean }, renewDay: () => void) {
  useEffect(() => {
    if (!dirty) renewDay();
  }, [dirty, renewDay]);
}
