import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { guardBrowserBack } from './browser-back';

/**
 * The browser's own back button passes the navigator by, and would take unsaved changes with it.
 * While the screen is guarded, `onBack` decides what becomes of a press.
 */
export function useBrowserBack(isGuarded: boolean, onBack: (leave: () => void) => void) {
  const page = usePathname();
  const isAway = useEffectEvent(() => location.pathname !== new URL(page, location.href).pathname);

  const decide = useEffectEvent(onBack);

  useEffect(() => {
    if (!isGuarded) return;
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
      if (isReturning) history.forward();
      else decide(leave);
    });
  }, [isGuarded]);
}
