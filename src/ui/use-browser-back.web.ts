import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { askBeforeLoss } from './ask-before-loss';

type Guard = (event: PopStateEvent) => void;

/** Of the changed forms that lie on each other, the one in front asks. */
let guards: readonly Guard[] = [];

// The navigator listens only once it is drawn: who comes first can keep an event from it.
window.addEventListener('popstate', (event) => console.log('BB n', guards.length) as any || guards.at(-1)?.(event));

/** The browser's own back button passes the navigator by, and would take unsaved changes with it. */
export function useBrowserBack(isDirty: boolean) {
  const page = usePathname();
  const leavesPage = useEffectEvent(() => decodeURI(location.pathname) !== decodeURI(page));

  useEffect(() => {
    if (!isDirty) return;
    let isReturning = false;
    let mayLeave = false;
    const leave = () => {
      mayLeave = true;
      history.back();
    };
    const guard = (event: PopStateEvent) => {
      console.log('BB guard', mayLeave, isReturning, page, location.pathname);
      if (mayLeave || !(isReturning || leavesPage())) return;
      event.stopImmediatePropagation();
      isReturning = !isReturning;
      if (!isReturning) return;
      history.forward();
      askBeforeLoss(leave);
    };
    guards = [...guards, guard];
    return () => {
      guards = guards.filter((other) => other !== guard);
    };
  }, [isDirty]);
}
