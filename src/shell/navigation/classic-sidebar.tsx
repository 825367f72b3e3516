/*
 * Draws the navigation tabs as a scrolling column in a side panel, with a button below them that
 * opens the drawer of all screens. The tabs come ready-made from the caller, with their own press
 * handlers, while the only state kept here is whether the drawer is open. Tabs and button share
 * one entry component, so they look and react alike.
 */
import Grid3x3 from 'lucide-react-native/icons/grid-3x3';
import { useState } from 'react';
import {
  iconSize,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useAccent,
  type ViewStyle,
} from '@/design-system';
import { fontSize, s, theme } from '@/ui';
import { MenuDrawer } from './menu-drawer';
import type { PanelTab } from './panel-tab';
import { SidePanel } from './side-panel';

export const CLASSIC_WIDTH = 84;

/** The tabs with icon and label at the left edge. */
export function ClassicSidebar({ tabs }: { tabs: PanelTab[] }) {
  // Set by the menu button and cleared by the drawer's `onClose`, which the drawer calls before it
  // navigates as well.
  const [menuOpen, setMenuOpen] = useState(false);
  return (
    <SidePanel width={CLASSIC_WIDTH} markSize={44} testID="panel-classic">
      <ScrollView
        role="tablist"
        contentContainerStyle={styles.entries}
        showsVerticalScrollIndicator={false}
        style={styles.list}
      >
        {tabs.map(({ key, ...tab }) => (
          <Entry key={key} {...tab} role="tab" testID={`nav-${tab.name}`} />
        ))}
      </ScrollView>
      <Entry
        role="button"
        label="Tüm menü"
        renderIcon={(color, size) => <Grid3x3 color={color} size={size} strokeWidth={iconSize.strokeWidth} />}
        onPress={() => setMenuOpen(true)}
        style={styles.menuButton}
        testID="nav-all"
      />
      <MenuDrawer visible={menuOpen} onClose={() => setMenuOpen(false)} />
    </SidePanel>
  );
}

type EntryProps = Pick<PanelTab, 'label' | 'renderIcon' | 'onPress'> & {
  role: 'tab' | 'button';
  /**
   * The menu button leaves this out, so it is drawn in the muted colour and has no selected state.
   */
  focused?: boolean;
  style?: ViewStyle;
  testID: string;
};

/**
 * The order of the styles matters, as later ones win: a focused entry keeps its accent background
 * even while it is pressed, and the caller's `style` can override the base entry but not these two
 * states.
 */
function Entry({ role, label, focused, renderIcon, onPress, style, testID }: EntryProps) {
  const { fillOnDark } = useAccent();
  const color = focused ? theme.textOnBrand : theme.sidebarTextMuted;
  return (
    <Pressable
      role={role}
      aria-label={label}
      aria-selected={focused}
      onPress={onPress}
      style={({ pressed }) => [
        styles.entry,
        style,
        pressed && styles.entryPressed,
        focused && { backgroundColor: fillOnDark },
      ]}
      testID={testID}
    >
      {renderIcon(color, iconSize.touch)}
      <Text
        adjustsFontSizeToFit
        numberOfLines={1}
        maxFontSizeMultiplier={1.3}
        style={[styles.label, { color }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  entries: { gap: s.xs },
  entry: {
    alignItems: 'center',
    borderRadius: 14,
    gap: s.xs,
    justifyContent: 'center',
    minHeight: 60,
    paddingHorizontal: s.xs,
    width: 72,
  },
  entryPressed: { backgroundColor: theme.sidebarSurface },
  menuButton: { borderColor: theme.sidebarSurface, borderWidth: 1 },
  label: { fontSize: fontSize.xs, fontWeight: 600 },
});
