/*
 * Draws the floating button that leads to the set-up wizard. `useSetupStatus` supplies both the
 * progress and whether the user may see it. Once all required steps are done it shows a check
 * mark; before that it shows the words and the progress on a wide home page, and elsewhere just an
 * icon with the number left in a badge.
 */
import { usePathname, useRouter } from 'expo-router';
import Check from 'lucide-react-native/icons/check';
import Sparkles from 'lucide-react-native/icons/sparkles';
import { useEffect } from 'react';
import { useIsScreenFocused } from '@/data';
import { Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { fontSize, s, theme, useHasScreenMessage, useInsets, useWideWindow } from '@/ui';
import { useSetupStatus } from './setup-status';

/** Keeps the end of a page clear of the button, which floats over it. */
export const roomForSetupFab = { paddingBottom: 104 };

type SetupFabProps = {
  /**
   * Added to the safe area's inset and the usual margin, to lift the button above something at the
   * bottom.
   */
  bottomOffset?: number;
  /** Without its words, and out of the way. */
  compact?: boolean;
};

/** The way into the set-up wizard, with the steps that are left. */
export function SetupFab({ bottomOffset = 0, compact = false }: SetupFabProps) {
  const router = useRouter();
  const insets = useInsets();
  const { data: status, allowed, revalidate } = useSetupStatus();
  const inFront = useIsScreenFocused();
  const isHome = usePathname() === '/';
  const isWide = useWideWindow();
  const hasMessage = useHasScreenMessage();
  const { fill, text } = useAccent();

  // Reads the progress again whenever this screen comes to the front, for instance on the way back
  // from the wizard, where steps may have been finished.
  useEffect(() => {
    if (inFront) revalidate();
  }, [inFront, revalidate]);

  // Nothing is drawn until the status is there, or while the screen shows a message. This return
  // has to stay below the hooks, which must run in the same order on every render.
  if (!allowed || !status || hasMessage) return null;
  const { completed, total, dismissed } = status;
  const done = completed >= total;
  // Its words would cover a row of the menus, and on a phone the quick actions of the home page.
  const small = dismissed || compact || !isHome || !isWide;
  // Also goes into the button's label, so a screen reader hears the number left even in the small
  // form. With 4 of 9 done it is 5.
  const left = `${total - completed} adım kaldı`;
  const Icon = done ? Check : Sparkles;
  return (
    <Pressable
      role="button"
      aria-label={`Kurulum sihirbazı, ${done ? 'tamamlandı' : left}`}
      onPress={() => router.push('/setup')}
      style={({ pressed }) => [
        styles.button,
        { bottom: insets.bottom + bottomOffset + s.md, right: insets.right + s.md },
        { backgroundColor: done ? theme.success : fill },
        pressed && styles.pressed,
      ]}
    >
      <Icon size={22} color={theme.textOnBrand} />
      {!done && !small && (
        <View>
          <Text style={styles.title}>Kurulum sihirbazı</Text>
          <Text style={styles.progress}>{`${left} · ${completed}/${total}`}</Text>
        </View>
      )}
      {!done && small && (
        <View style={[styles.badge, { borderColor: fill }]}>
          <Text allowFontScaling={false} style={[styles.count, { color: text }]}>
            {total - completed}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

/**
 * The icon's 22 and the padding of 15 on either side make exactly 52, so without words the button
 * is a circle; with words it grows into a pill. Changing one of these numbers means changing the
 * others.
 */
const SIZE = 52;

/**
 * The badge is positioned absolutely, 4 beyond the top right corner, so it doesn't widen the
 * button. Its minimum width equals its height, which keeps a single digit round.
 */
const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    borderRadius: SIZE / 2,
    elevation: 6,
    flexDirection: 'row',
    gap: s.sm,
    justifyContent: 'center',
    minHeight: SIZE,
    minWidth: SIZE,
    paddingHorizontal: 15,
    position: 'absolute',
  },
  pressed: { opacity: 0.9 },
  title: { color: theme.textOnBrand, fontSize: fontSize.sm, fontWeight: 700 },
  progress: { color: theme.textOnBrand, fontSize: fontSize.xs },
  badge: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderRadius: 11,
    borderWidth: 2,
    height: 22,
    justifyContent: 'center',
    minWidth: 22,
    paddingHorizontal: 4,
    position: 'absolute',
    right: -4,
    top: -4,
  },
  count: { fontSize: fontSize.xs, fontWeight: 700 },
});
