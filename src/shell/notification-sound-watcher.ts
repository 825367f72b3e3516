import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { apiClient, useUserPreferences } from '@/data';
import { AppState } from '@/design-system';
import { playNotificationSound } from '@/devices/notification-sound';

const intervalMs = 30_000;

/** Calls back whenever there are more unread notifications than at the last look. The first only counts. */
function watchUnreadCount(onRise: () => void): () => void {
  let known: number | undefined;
  let watching = true;
  const look = async () => {
    const count = await apiClient.get<number>('notifications/unread-count', { skipTenantHeaders: true });
    if (!watching) return;
    if (known !== undefined && count > known) onRise();
    known = count;
  };
  // After a failure the next look makes up for it.
  const tryToLook = () => {
    look().catch(() => {});
  };
  tryToLook();
  const timer = setInterval(tryToLook, intervalMs);
  return () => {
    watching = false;
    clearInterval(timer);
  };
}

function followAppState(changed: () => void): () => void {
  const subscription = AppState.addEventListener('change', changed);
  return () => subscription.remove();
}

const isActive = () => AppState.currentState === 'active';

/** Plays the user's sound for new notifications while the app is in the foreground. */
export function NotificationSoundWatcher() {
  const { notificationSound } = useUserPreferences().preferences;
  const active = useSyncExternalStore(followAppState, isActive, isActive);
  const ring = useEffectEvent(() => {
    playNotificationSound(notificationSound);
  });

  useEffect(() => (active ? watchUnreadCount(() => ring()) : undefined), [active]);

  return null;
}
