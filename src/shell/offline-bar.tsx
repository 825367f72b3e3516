/*
 * Frames the app with bars at the bottom for a lost connection, refused writes and recovered
 * writes. The frame decides from the connectivity and the outbox which bars stand, and each bar
 * builds its own text from the same shared stores. All of them are drawn through one common
 * component, which becomes a button when it is given something to do.
 */
import { router } from 'expo-router';
import { type ReactNode, useSyncExternalStore } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import {
  getServedFromCache,
  isUnseenRefusal,
  markRecoveredSeen,
  type OutboxOperation,
  type ServedFromCacheNote,
  subscribeServedFromCache,
  useConnectivity,
  useOtherCompany,
  useRecoveredWrites,
  useWholeOutbox,
} from '@/data';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { fontSize, joinSentences, joinTexts, kitStyles, s, shortDateTime, theme, useInsets } from '@/ui';

/** What the user sees without a connection, and what becomes of the writes made meanwhile. */
function offlineText(
  served: ServedFromCacheNote | null,
  restoredAt: number | null,
  writes: readonly OutboxOperation[],
): string {
  // A note from before the last return speaks of data that has been read anew since.
  const isCurrent = served !== null && served.at > (restoredAt ?? 0);
  // With a note at 100 and a return at 200 the first sentence is left out; without a return, 0
  // stands in and the note holds. The promise to send needs a write that hasn't failed: with a
  // single failed one, only the count is told.
  return joinSentences(
    isCurrent && `Kayıtlı veriler gösteriliyor (son güncelleme ${shortDateTime(served.savedAt)}).`,
    writes.some(({ status }) => status !== 'failed') && 'Kayıtlarınız bağlantı gelince gönderilir.',
    writes.length > 0 && `${writes.length} işlem bekliyor.`,
  );
}

/**
 * The app, and below it what holds on every screen, in bars that cover nothing: that there is no connection, and
 * until the user has seen it, which writes were refused and which have arrived though the app was ended over them.
 */
export function OfflineFrame({ children }: { children: ReactNode }) {
  // Read outside the provider below, so the bars still get the true insets after the children's
  // are changed.
  const insets = useInsets();
  const { online } = useConnectivity();
  const refused = useWholeOutbox().filter(isUnseenRefusal);
  const recovered = useRecoveredWrites();
  // The lowest bar takes over the bottom inset, so the children get 0 there, or the space would be
  // kept twice. The provider stays in place with or without bars and only its value changes, so
  // the screens keep their state when a bar comes or goes.
  const hasBars = !online || refused.length > 0 || recovered.length > 0;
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
          {recovered.length > 0 && <RecoveryBar recovered={recovered} />}
          {!online && <OfflineBar />}
        </View>
      )}
    </>
  );
}

function RefusalBar({ refused }: { refused: readonly OutboxOperation[] }) {
  const otherCompany = useOtherCompany();
  // The frame draws this bar only for at least one refusal. A single one is told with its error;
  // for more, the title gives their number and the screen behind the press the rest.
  const [first, ...others] = refused;
  return (
    <Bar
      title={`${refused.length} kayıt gönderilemedi`}
      text={
        others.length === 0
          ? joinTexts(otherCompany(first?.companyId), `${first?.label}: ${first?.error}`)
          : undefined
      }
      action="Çevrimdışı ve Bekleyen İşlemler"
      onPress={() => router.push('/offline')}
      testID="refusal-bar"
    />
  );
}

function RecoveryBar({ recovered }: { recovered: readonly OutboxOperation[] }) {
  const otherCompany = useOtherCompany();
  // One line for each write, and the press marks them as seen, which takes the bar away.
  return (
    <Bar
      tone="success"
      title="Uygulama kapanınca yarım kalan kaydınız gönderildi"
      text={recovered.map(({ companyId, label }) => joinTexts(otherCompany(companyId), label)).join('\n')}
      action="Tamam"
      onPress={markRecoveredSeen}
      testID="recovery-bar"
    />
  );
}

function OfflineBar() {
  const { restoredAt } = useConnectivity();
  const writes = useWholeOutbox();
  // The note lives outside React, so the bar subscribes to it and its text follows while the bar
  // stands.
  const served = useSyncExternalStore(subscribeServedFromCache, getServedFromCache, getServedFromCache);
  const text = offlineText(served, restoredAt, writes);
  return <Bar title="Çevrimdışısınız" text={text} testID="connectivity-banner" />;
}

type BarProps = {
  title: string;
  text?: string;
  tone?: 'error' | 'success';
  /** What a press on the bar does, and how that is called. */
  action?: string;
  /**
   * Without it the bar is plain text and no button.
   */
  onPress?: () => void;
  testID: string;
};

function Bar({ title, text, tone = 'error', action, onPress, testID }: BarProps) {
  // The text may be an empty string, which && would leave as a bare string inside a View, and
  // React Native can't draw that. Hence the ternary.
  const content = (
    <>
      <View style={[styles.dot, { backgroundColor: theme[tone] }]} />
      <View style={kitStyles.flex}>
        <Text style={styles.title}>{title}</Text>
        {text ? <Text style={styles.text}>{text}</Text> : null}
        {action && <Text style={styles.link}>{action}</Text>}
      </View>
    </>
  );
  // The alert role stays on the outer view, so that the bar is announced as one while the button
  // inside keeps its own role.
  return (
    <View role="alert" testID={testID}>
      {onPress ? (
        <Pressable role="button" onPress={onPress} style={styles.bar}>
          {content}
        </Pressable>
      ) : (
        <View style={styles.bar}>{content}</View>
      )}
    </View>
  );
}

/**
 * The texts are light because the frame puts the bars on the dark sidebar colour.
 */
const styles = StyleSheet.create({
  bar: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.md,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  dot: { borderRadius: 5, height: 10, width: 10 },
  title: { color: theme.textOnBrand, fontSize: fontSize.sm, fontWeight: 700 },
  text: { color: theme.sidebarText, fontSize: fontSize.xs },
  link: {
    color: theme.textOnBrand,
    fontSize: fontSize.xs,
    fontWeight: 600,
    textDecorationLine: 'underline',
  },
});
