import { useEffect, useState, useSyncExternalStore } from 'react';
import {
  getConnectivity,
  getLastQueued,
  getServedFromCache,
  type ServedFromCacheNote,
  subscribeConnectivity,
  subscribeOutbox,
  subscribeServedFromCache,
  useOutbox,
} from '@/data';
import { AccessibilityInfo, StyleSheet, View } from '@/design-system';
import { shortDateTime, theme } from '@/ui';
import { FloatingBanner } from './floating-banner';

/** How long the return of the connection is told. */
export const RESTORED_VISIBLE_MS = 2500;
const QUEUED_VISIBLE_MS = 3500;
/** How long the offline banner explains itself. After that its title stays, and leaves the screen's own in sight. */
const OFFLINE_TEXT_VISIBLE_MS = 6000;

/** True from each start of `moment` until `duration` has passed. */
function useShownSince(moment: number | null, duration: number): boolean {
  const [ended, setEnded] = useState<number | null>(null);
  const fresh = moment !== null && moment !== ended;

  useEffect(() => {
    if (moment === null) return;
    const timer = setTimeout(() => setEnded(moment), Math.max(0, moment + duration - Date.now()));
    return () => clearTimeout(timer);
  }, [moment, duration]);

  return fresh;
}

function useAnnouncement(text: string | null) {
  useEffect(() => {
    if (text) AccessibilityInfo.announceForAccessibility(text);
  }, [text]);
}

/** What the user sees and may do without a connection. */
function offlineText(served: ServedFromCacheNote | null, restoredAt: number | null, waiting: number): string {
  // A note from before the last return speaks of data that has been read anew since.
  const isCurrent = served !== null && served.at > (restoredAt ?? 0);
  return [
    isCurrent && `Kayıtlı veriler gösteriliyor (son güncelleme ${shortDateTime(served.savedAt)}).`,
    'Kayıtlarınız bağlantı gelince gönderilir.',
    waiting > 0 && `${waiting} işlem bekliyor.`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** Tells at the top of every screen when the connection goes and comes back, and that a write waits. */
export function ConnectivityBanner() {
  const { online, restoredAt } = useSyncExternalStore(
    subscribeConnectivity,
    getConnectivity,
    getConnectivity,
  );
  const served = useSyncExternalStore(subscribeServedFromCache, getServedFromCache, getServedFromCache);
  const waiting = useOutbox().length;
  const lastQueued = useSyncExternalStore(subscribeOutbox, getLastQueued, getLastQueued);
  const justQueued = useShownSince(lastQueued?.at ?? null, QUEUED_VISIBLE_MS);
  const justRestored = useShownSince(online ? restoredAt : null, RESTORED_VISIBLE_MS);

  useAnnouncement(online ? (restoredAt && 'Bağlantı geri geldi') || null : 'İnternet bağlantısı yok');
  useAnnouncement(justQueued ? 'Kaydedildi, bağlantı gelince gönderilecek' : null);

  if (justQueued && lastQueued) {
    return (
      <Banner
        testID="queued-banner"
        dot={theme.warning}
        title="Kaydedildi — gönderilmeyi bekliyor"
        text={`${lastQueued.label}. Bağlantı gelince otomatik gönderilecek (Menü › Çevrimdışı ve Bekleyen İşlemler).`}
      />
    );
  }
  if (!online) {
    return (
      // One more waiting write is worth the whole text again.
      <OfflineBanner key={waiting} text={offlineText(served, restoredAt, waiting)} />
    );
  }
  if (!justRestored) return null;
  return (
    <Banner
      testID="connectivity-banner"
      background={theme.successStrong}
      dot={theme.success}
      title="Bağlantı geri geldi"
      text={waiting > 0 ? `${waiting} bekleyen işlem gönderiliyor.` : 'Veriler yenileniyor.'}
    />
  );
}

function OfflineBanner({ text }: { text: string }) {
  const [shownAt] = useState(Date.now);
  const explains = useShownSince(shownAt, OFFLINE_TEXT_VISIBLE_MS);
  return (
    <Banner
      testID="connectivity-banner"
      dot={theme.error}
      title="Çevrimdışısınız"
      text={explains ? text : undefined}
    />
  );
}

type BannerProps = { title: string; text?: string; dot: string; background?: string; testID: string };

function Banner({ dot, background = theme.sidebarBg, ...banner }: BannerProps) {
  return (
    <FloatingBanner
      role="alert"
      onDark
      mark={<View style={[styles.dot, { backgroundColor: dot }]} />}
      level={39}
      style={{ backgroundColor: background }}
      {...banner}
    />
  );
}

const styles = StyleSheet.create({
  dot: { borderRadius: 5, height: 10, width: 10 },
});
