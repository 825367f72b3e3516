/*
 * Draws the tabs as a scrolling row of pills under the panel's head, whose button opens the drawer
 * with the whole menu. Each pill measures its own place and, once it is focused, asks the strip to
 * scroll there. So the open tab comes into sight whichever way it was opened, not only by a press
 * on its pill.
 */
import { StatusBar } from 'expo-status-bar';
import Grid3x3 from 'lucide-react-native/icons/grid-3x3';
import { useEffect, useRef, useState } from 'react';
import { useIsScreenFocused } from '@/data';
import {
  iconSize,
  Pressable,
  px,
  radius,
  ScrollView,
  StyleSheet,
  Text,
  useAccent,
  View,
} from '@/design-system';
import { fontSize, s, theme, useInsets } from '@/ui';
import { MenuDrawer } from './menu-drawer';
import { PanelHead } from './panel-head';
import type { PanelTab } from './panel-tab';

/** The tabs as a strip across the top, under the company and the name of the open one. */
export function TopNav({ tabs }: { tabs: PanelTab[] }) {
  const insets = useInsets();
  const [menuOpen, setMenuOpen] = useState(false);
  // Light signs suit the dark band, but the status bar belongs to all screens. The setting is
  // mounted only while this one is in front, so that it doesn't hold for a screen opened above.
  const inFront = useIsScreenFocused();
  // Null until the strip is mounted, hence the optional call in reveal.
  const strip = useRef<ScrollView>(null);
  // Part of the tab before it stays in sight, so that the strip shows where it goes on.
  const reveal = (x: number) => strip.current?.scrollTo({ x: x - 2 * s.xl });
  return (
    <View
      style={[
        styles.band,
        { paddingLeft: insets.left, paddingRight: insets.right, paddingTop: insets.top + s.sm },
      ]}
      testID="panel-topnav"
    >
      {inFront && <StatusBar style="light" />}
      <PanelHead
        title={tabs.find(({ focused }) => focused)?.label}
        markSize={36}
        action={{ label: 'Tüm menü', icon: Grid3x3, onPress: () => setMenuOpen(true), testID: 'nav-all' }}
      />
      <ScrollView
        horizontal
        ref={strip}
        role="tablist"
        contentContainerStyle={styles.pills}
        showsHorizontalScrollIndicator={false}
      >
        {tabs.map((tab) => (
          <Pill key={tab.key} tab={tab} reveal={reveal} />
        ))}
      </ScrollView>
      <MenuDrawer visible={menuOpen} onClose={() => setMenuOpen(false)} />
    </View>
  );
}

type PillProps = {
  tab: PanelTab;
  /** Brings a place of the strip into sight. */
  reveal: (x: number) => void;
};

/**
 * The pressed look is left out for the focused pill, where a press changes no tab.
 */
function Pill({ tab: { name, label, focused, renderIcon, onPress }, reveal }: PillProps) {
  const { fillOnDark } = useAccent();
  // The left edge within the strip's content, unknown until the first layout.
  const [x, setX] = useState<number>();

  // Focus can come before the layout, as for the tab open at the start, so the effect waits for
  // both. It runs again when the pill moves, for instance because a label before it grew.
  useEffect(() => {
    if (focused && x !== undefined) reveal(x);
  }, [focused, x, reveal]);

  return (
    <Pressable
      role="tab"
      aria-label={label}
      aria-selected={focused}
      onLayout={({ nativeEvent }) => setX(nativeEvent.layout.x)}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        focused && { backgroundColor: fillOnDark },
        pressed && !focused && styles.pressed,
      ]}
      testID={`nav-${name}`}
    >
      {renderIcon(focused ? theme.textOnBrand : theme.sidebarTextMuted, iconSize.standard)}
      <Text maxFontSizeMultiplier={1.3} style={[styles.pillText, focused && styles.pillTextFocused]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The pills have a least height and no fixed one, so that they can grow with larger text, which is
 * capped at 1.3 times.
 */
const styles = StyleSheet.create({
  band: { backgroundColor: theme.sidebarBg, gap: s.sm, paddingBottom: s.md },
  pressed: { opacity: 0.7 },
  pills: { gap: s.sm, paddingHorizontal: s.lg },
  pill: {
    alignItems: 'center',
    backgroundColor: theme.sidebarSurface,
    borderRadius: px(radius.full),
    flexDirection: 'row',
    gap: 6,
    minHeight: 40,
    paddingHorizontal: s.md,
  },
  pillText: { color: theme.sidebarText, fontSize: fontSize.sm, fontWeight: 600 },
  pillTextFocused: { color: theme.textOnBrand },
});
