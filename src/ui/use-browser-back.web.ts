/*
 * While changes are unsaved, holds back a move through the browser's history to another page,
 * asks, and repeats the move if the answer allows it.
 */
import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { askBeforeLoss } from './ask-before-loss';

/** The browser's own back button passes the navigator by, and would take unsaved changes with it. */
export function useBrowserBack(isDirty: boolean) {
  const page = usePathname();
  const isHere = useEffectEvent((url: string) => new URL(url).pathname === new URL(page, url).pathname);

  useEffect(() => {
    if (!isDirty) return;
    // The repeated move fires `navigate` again; without this flag it would be held once more.
    let mayLeave = false;
    const hold = (event: NavigateEvent) => {
      const { url, key } = event.destination;
      if (mayLeave || event.navigationType !== 'traverse' || !event.cancelable || isHere(url)) return;
      event.preventDefault();
      askBeforeLoss(() => {
        mayLeave = true;
        window.navigation.traverseTo(key);
      });
    };
    // Where the browser has no Navigation API, nothing is held back.
    window.navigation?.addEventListener('navigate', hold);
    return () => window.navigation?.removeEventListener('navigate', hold);
  }, [isDirty]);
}
