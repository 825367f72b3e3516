import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { guardBrowserBack } from './browser-back';
import { confirmDiscard } from './unsaved-changes';

/** The browser's own back button passes the navigator by, and would take unsaved changes with it. */
export function useBrowserBack(isDirty: boolean) {
  const page = usePathname();
  const isAway = useEffectEvent(() => location.pathname !== new URL(page, location.href).pathname);

  useEffect(() => {
    if (!isDirty) return;
    let isReturning = false;
    let mayLeave = false;
    const leave = () => {
      mayLeave = true;
      history.back();
    };
    return guardBrowserBack((event) => {
      if (mayLeave || !(isReturning || isAway())) return;
      // The navigator must hear neither of the step back nor of that which takes it back.
      event.stopImmediatePropagation();
      isReturning = !isReturning;
      if (!isReturning) return;
      history.forward();
      confirmDiscard(leave);
    });
  }, [isDirty]);
}
