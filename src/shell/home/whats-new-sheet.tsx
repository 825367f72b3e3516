/*
 * Compares the date stored on the device with that of the latest release and opens a sheet of
 * release notes if the stored one is older. Closing the sheet stores the latest date, so the same
 * release doesn't open it again. Earlier releases are listed below the highlights.
 */
import { useEffect, useState } from 'react';
import { deviceStore } from '@/data';
import { Button, StyleSheet, Text, View } from '@/design-system';
import { LATEST_RELEASE, PREVIOUS_RELEASES, type ReleaseNote, type ReleaseVisual } from '@/domain';
import { BottomSheet, date, kitStyles, Panel, SectionTitle, s } from '@/ui';

/** Where the device keeps the date of the newest release that its user has been told about. */
export const WHATS_NEW_SEEN_KEY = 'kl-whats-new-seen';

/**
 * The Record type requires an entry for every ReleaseVisual, so a new visual doesn't compile until
 * it has its emoji here.
 */
const EMOJI: Record<ReleaseVisual, string> = {
  tabs: '🗂️',
  'menu-order': '↕️',
  important: '⭐',
  shortcuts: '⌨️',
  profile: '🎯',
  'for-you': '✨',
  forecast: '📈',
  whatsapp: '💬',
  generic: '🆕',
};

/**
 * A failed write is ignored. The older date then stays in place, and the sheet may open again at
 * the next start.
 */
const remember = ({ date }: ReleaseNote) => deviceStore.set({ [WHATS_NEW_SEEN_KEY]: date }).catch(() => {});

/** Tells after an update what is new in it, until the user closes it. */
export function WhatsNewSheet() {
  // Starts closed, because the stored date is only known once the device store has answered.
  const [open, setOpen] = useState(false);

  useEffect(() => {
    let mounted = true;
    // The dates are compared as text, character by character, so they need the year first and
    // leading zeros: "09" sorts before "10", but "9" after it. Equal dates leave the sheet closed.
    const compare = (seen: string | null) => {
      if (!LATEST_RELEASE) return;
      // To a new installation nothing is new.
      if (seen === null) remember(LATEST_RELEASE);
      else if (mounted && seen < LATEST_RELEASE.date) setOpen(true);
    };
    // If reading fails, the sheet stays closed and nothing is stored.
    if (LATEST_RELEASE) deviceStore.get(WHATS_NEW_SEEN_KEY).then(compare, () => {});
    return () => {
      // The store may answer after the component is gone; its state is then left alone.
      mounted = false;
    };
  }, []);

  if (!LATEST_RELEASE) return null;
  const { title, highlights } = LATEST_RELEASE;
  // Serves the button and the sheet's own closing alike, so either way the release counts as seen.
  const close = () => {
    setOpen(false);
    if (LATEST_RELEASE) remember(LATEST_RELEASE);
  };
  return (
    <BottomSheet
      visible={open}
      title={`Yeni sürüm: ${title}`}
      onClose={close}
      footer={<Button label="Tamam" onPress={close} />}
    >
      {highlights.map((highlight) => (
        <Panel key={highlight.title}>
          <View style={styles.highlight}>
            <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
              {EMOJI[highlight.visual]}
            </Text>
            <View style={kitStyles.flex}>
              <Text style={kitStyles.strong}>{highlight.title}</Text>
              <Text style={kitStyles.body}>{highlight.description}</Text>
            </View>
          </View>
        </Panel>
      ))}
      {PREVIOUS_RELEASES.length > 0 && <SectionTitle>Diğer son güncellemeler</SectionTitle>}
      {PREVIOUS_RELEASES.map((release) => (
        <View key={`${release.date} ${release.title}`} style={styles.release}>
          <Text style={kitStyles.strong}>{`${date(release.date)} · ${release.title}`}</Text>
          {release.highlights.map((highlight) => (
            <Text key={highlight.title} style={kitStyles.body}>
              {`• ${highlight.title}: ${highlight.description}`}
            </Text>
          ))}
        </View>
      ))}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  highlight: { alignItems: 'flex-start', flexDirection: 'row', gap: s.md },
  emoji: { fontSize: 24 },
  release: { gap: 2, marginTop: s.sm },
});
