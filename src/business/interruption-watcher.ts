import { type Href, router, usePathname } from 'expo-router';
import { useEffect, useState } from 'react';
import { forgetRecovered, showSuccess } from '@/ui';
import { recoverPage } from './interruption';

/** Leads back to a half-filled form if Android has ended the app, or the session has ended. */
export function InterruptionWatcher() {
  const pathname = usePathname();
  const [recovered, setRecovered] = useState<string>();

  useEffect(() => {
    recoverPage().then(
      (page) => {
        if (!page) return;
        setRecovered(page.pathname);
        showSuccess('Kaldığınız yerden devam ediyorsunuz.');
        router.push(page as Href);
      },
      () => {},
    );
  }, []);

  useEffect(() => {
    if (pathname !== recovered) return;
    return forgetRecovered;
  }, [pathname, recovered]);

  return null;
}
