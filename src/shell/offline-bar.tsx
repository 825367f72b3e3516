import { type ReactNode, useSyncExternalStore } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import {
  getServedFromCache,
  type ServedFromCacheNote,
  subscribeServedFromCache,
  useConnectivity,
  useOutbox,
} from '@/data';
import { StyleSheet, Text, View } from '@/design-system';
import { fontSize, kit, s, shortDateTime, theme, useInsets } from '@/ui';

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

/** The app, and below it, for as long as there is no connection, a bar that says so and covers nothing. */
export function OfflineFrame({ children }: { children: ReactNode }) {
  const insets = useInsets();
  const { online } = useConnectivity();
  return (
    <>
      <SafeAreaInsetsContext value={online ? insets : { ...insets, bottom: 0 }}>
        <View style={kit.flex}>{children}</View>
      </SafeAreaInsetsContext>
      {!online && <OfflineBar />}
    </>
  );
}

function OfflineBar() {
  const { bottom, left, right } = useInsets();
  const { restoredAt } = useConnectivity();
  const served = useSyncExternalStore(subscribeServedFromCache, getServedFromCache, getServedFromCache);
  const waiting = useOutbox().length;
  return (
    <View
      role="alert"
      style={[
        styles.bar,
        { paddingBottom: bottom + s.sm, paddingLeft: left + s.lg, paddingRight: right + s.lg },
      ]}
      testID="connectivity-banner"
    >
      <View style={styles.dot} />
      <View style={kit.flex}>
        <Text style={styles.title}>Çevrimdışısınız</Text>
        <Text style={styles.text}>{offlineText(served, restoredAt, waiting)}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    alignItems: 'center',
    backgroundColor: theme.sidebarBg,
    flexDirection: 'row',
    gap: s.md,
    paddingTop: s.sm,
  },
  dot: { backgroundColor: theme.error, borderRadius: 5, height: 10, width: 10 },
  title: { color: theme.textOnBrand, fontSize: fontSize.sm, fontWeight: 700 },
  text: { color: theme.sidebarText, fontSize: fontSize.xs },
});
