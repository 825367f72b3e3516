import { useSyncExternalStore } from 'react';
import { deviceStore } from '@/data';
import { createEmitter } from '@/lib';

/** Whether the tabs stand in a bar at the bottom or in a panel. A choice of the device. */
export type MobileLayout = 'app' | 'panel';

const KEY = 'kelvora:mobile-layout';

const changed = createEmitter();
let layout: MobileLayout = 'app';
let requested = false;
/** What the user has chosen meanwhile counts for more than the stored choice that is still being read. */
let chosen = false;

export const getMobileLayout = (): MobileLayout => layout;

function show(next: MobileLayout): void {
  layout = next;
  changed.emit();
}

/** Every reader follows at once. Where the device can't keep the choice, it holds until the app ends. */
export function setMobileLayout(next: MobileLayout): void {
  chosen = true;
  show(next);
  deviceStore.set({ [KEY]: next }).catch(() => {});
}

function subscribe(listener: () => void): () => void {
  const unsubscribe = changed.subscribe(listener);
  if (!requested) {
    requested = true;
    deviceStore.get(KEY).then(
      (stored) => {
        if (stored === 'panel' && !chosen) show('panel');
      },
      () => {},
    );
  }
  return unsubscribe;
}

export const useMobileLayout = (): MobileLayout =>
  useSyncExternalStore(subscribe, getMobileLayout, getMobileLayout);
