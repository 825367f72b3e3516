/*
 * Shows one short notice at a time, worked out on each render from the connection and the outbox.
 * Both notices rest on a moment in time: that of the last queued write and that of the return. A
 * shared hook turns such a moment into a flag that falls by itself, and the flags decide which
 * notice is drawn, if any. Screen readers are told separately, so the loss of the connection is
 * spoken although no banner is drawn for it here.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { getLastQueued, subscribeOutbox, useConnectivity, useOtherCompany, useWholeOutbox } from '@/data';
import { AccessibilityInfo, StyleSheet, View } from '@/design-system';
import { joinTexts, theme } from '@/ui';
import { FloatingBanner } from './floating-banner';

/** How long the return of the connection is told. */
export const RESTORED_VISIBLE_MS = 2500;
const QUEUED_VISIBLE_MS = 3500;

/** True from each start of `moment` until `duration` has passed. */
function useShownSince(moment: number | null, duration: number): boolean {
  // Holds the moment that has run out rather than a flag, so a newer moment counts as fresh in the
  // very render that brings it, with nothing to reset.
  const [ended, setEnded] = useState<number | null>(null);
  const fresh = moment !== null && moment !== ended;

  useEffect(() => {
    if (moment === null) return;
    // Counts from the moment itself, not from the mount: with a moment of 1000, a duration of 3500
    // and a clock at 2000, 2500 ms are left. For a moment long past the wait is 0, not negative.
    const timer = setTimeout(() => setEnded(moment), Math.max(0, moment + duration - Date.now()));
    return () => clearTimeout(timer);
  }, [moment, duration]);

  return fresh;
}

/**
 * Speaks only when the text changes. The same text is spoken again only after null or another text
 * has come between, so a second write during the queued notice isn't announced anew.
 */
function useAnnouncement(text: string | null) {
  useEffect(() => {
    if (text) AccessibilityInfo.announceForAccessibility(text);
  }, [text]);
}

/** Tells for a moment at the top of every screen that the connection is back or that a write waits. */
export function ConnectivityBanner() {
  const { online, restoredAt } = useConnectivity();
  // What was refused isn't sent again by itself.
  const waiting = useWholeOutbox().filter(({ status }) => status !== 'failed').length;
  const lastQueued = useSyncExternalStore(subscribeOutbox, getLastQueued, getLastQueued);
  const otherCompany = useOtherCompany();
  const justQueued = useShownSince(lastQueued?.at ?? null, QUEUED_VISIBLE_MS);
  // Going offline makes the moment null, which takes the notice away at once.
  const justRestored = useShownSince(online ? restoredAt : null, RESTORED_VISIBLE_MS);

  useAnnouncement(online ? (restoredAt && 'Bağlantı geri geldi') || null : 'İnternet bağlantısı yok');
  useAnnouncement(justQueued ? 'Kaydedildi, bağlantı gelince gönderilecek' : null);

  // The queued notice goes first, and the other one's time runs on behind it. With a write at 0
  // and the connection back at 2000, the return shows only from 3500 to 4500, if the write is
  // still the last queued one.
  if (justQueued && lastQueued) {
    const label = joinTexts(otherCompany(lastQueued.companyId), lastQueued.label);
    return (
      <Banner
        testID="queued-banner"
        dot={theme.warning}
        title="Kaydedildi — gönderilmeyi bekliyor"
        // Many companies' names end with a point of their own.
        text={`${label.replace(/\.$/, '')}. Bağlantı gelince otomatik gönderilecek (Menü › Çevrimdışı ve Bekleyen İşlemler).`}
      />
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

type BannerProps = { title: string; text: string; dot: string; background?: string; testID: string };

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
