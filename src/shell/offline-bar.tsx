import { router } from 'expo-router';
import { type ReactNode, useSyncExternalStore } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import {
  getServedFromCache,
  isUnseenRefusal,
  type OutboxOperation,
  type ServedFromCacheNote,
  subscribeServedFromCache,
  useConnectivity,
  useOutbox,
} from '@/data';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { fontSize, kitStyles, s, shortDateTime, theme, useInsets } from '@/ui';

/** What the user sees without a connection, and what becomes of the writes made meanwhile. */
function offlineText(
  served: ServedFromCacheNote | null,
  restoredAt: number | null,
  writes: readonly OutboxOperation[],
): string {
  // A note from before the last return speaks of data that has been read anew since.
  const isCurrent = served !== null && served.at > (restoredAt ?? 0);
  return [
    isCurrent && `Kayıtlı veriler gösteriliyor (son güncelleme ${shortDateTime(served.savedAt)}).`,
    writes.some(({ status }) => status !== 'failed') && 'Kayıtlarınız bağlantı gelince gönderilir.',
    writes.length > 0 && `${writes.length} işlem bekliyor.`,
  ]
    .filter(Boolean)
    .join(' ');
}

/**
 * The app, and below it what holds on every screen, in bars that cover nothing: that there is no connection, and
 * which writes were refused, until the user has seen them.
 */
export function OfflineFrame({ children }: { children: ReactNode }) {
  const insets = useInsets();
  const { online } = useConnectivity();
  const refused = useOutbox().filter(isUnseenRefusal);
  const hasBars = !online || refused.length > 0;
  return (
    <>
      <SafeAreaInsetsContext value={hasBars ? { ...insets, bottom: 0 } : insets}>
        <View style={kitStyles.flex}>{children}</View>
      </SafeAreaInsetsContext>
      {hasBars && (
        <View
          style={{
            backgroundColor: theme.sidebarBg,
            paddingBottom: insets.bottom,
            paddingLeft: insets.left,
            paddingRight: insets.right,
          }}
        >
          {refused.length > 0 && <RefusalBar refused={refused} />}
          {!online && <OfflineBar />}
        </View>
      )}
    </>
  );
}

function RefusalBar({ refused }: { refused: readonly OutboxOperation[] }) {
  const [first, ...others] = refused;
  return (
    <Pressable role="button" onPress={() => router.push('/offline')} testID="refusal-bar">
      <Bar
        title={`${refused.length} kayıt gönderilemedi`}
        text={others.length === 0 ? `${first?.label}: ${first?.error}` : undefined}
      >
        <Text style={styles.link}>Çevrimdışı ve Bekleyen İşlemler</Text>
      </Bar>
    </Pressable>
  );
}

function OfflineBar() {
  const { restoredAt } = useConnectivity();
  const writes = useOutbox();
  const served = useSyncExternalStore(subscribeServedFromCache, getServedFromCache, getServedFromCache);
  const text = offlineText(served, restoredAt, writes);
  return <Bar title="Çevrimdışısınız" text={text} testID="connectivity-banner" />;
}

type BarProps = { title: string; text?: string; children?: ReactNode; testID?: string };

const Bar = ({ title, text, children, testID }: BarProps) => (
  <View role="alert" style={styles.bar} testID={testID}>
    <View style={styles.dot} />
    <View style={kitStyles.flex}>
      <Text style={styles.title}>{title}</Text>
      {text ? <Text style={styles.text}>{text}</Text> : null}
      {children}
    </View>
  </View>
);

const styles = StyleSheet.create({
  bar: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.md,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  dot: { backgroundColor: theme.error, borderRadius: 5, height: 10, width: 10 },
  title: { color: theme.textOnBrand, fontSize: fontSize.sm, fontWeight: 700 },
  text: { color: theme.sidebarText, fontSize: fontSize.xs },
  link: {
    color: theme.textOnBrand,
    fontSize: fontSize.xs,
    fontWeight: 600,
    textDecorationLine: 'underline',
  },
});
