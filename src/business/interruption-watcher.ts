import { type Href, router, usePathname } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { AppState } from '@/design-system';
import { recoverDrafts, showSuccess, useOpenPage } from '@/ui';
import { noteAppState, recoverInterruption } from './interruption';

/** Keeps a half-filled form while the app is in the background, and leads back to it if Android has ended the app. */
export function InterruptionWatcher() {
  const pathname = usePathname();
  const openPage = useOpenPage();
  const [recovered, setRecovered] = useState<string>();
  const noteState = useEffectEvent((state: string) => noteAppState(state, openPage()));

  useEffect(() => {
    recoverInterruption().then(
      (interrupted) => {
        if (!interrupted) return;
        setRecovered(interrupted.pathname);
        showSuccess('Kaldığınız yerden devam ediyorsunuz.');
        router.push(interrupted as Href);
      },
      () => {},
    );
    const subscription = AppState.addEventListener('change', (state) => noteState(state));
    return () => subscription.remove();
  }, []);

  // Once the user has left that page, no other record may get what was entered there.
  useEffect(() => {
    if (pathname !== recovered) return;
    return () => recoverDrafts({});
  }, [pathname, recovered]);

  return null;
}
