/*
 * Draws a narrow rail: two tabs, a divider, an icon for each section, and the menu tab below the
 * scrolling part. Pressing a section's icon stores its key; the section found by that key goes to
 * the flyout, and closing the flyout clears the key. Tabs other than 'index', 'scan' and 'menu'
 * don't appear here.
 */
import { type ReactNode, useState } from 'react';
import { iconSize, Pressable, ScrollView, StyleSheet, useAccent, View } from '@/design-system';
import { MIN_TOUCH, s, theme } from '@/ui';
import { useAppSections } from '../menu/use-app-sections';
import { ModuleFlyout, RAIL_WIDTH } from './module-flyout';
import type { PanelTab } from './panel-tab';
import { SidePanel } from './side-panel';

/** The modules as icons at the left edge; each opens its screens beside it. */
export function ModuleRail({ tabs }: { tabs: PanelTab[] }) {
  const { sections } = useAppSections();
  // Keeps the key and not the section, so the flyout shows the current items when the sections are
  // rebuilt. If the section is no longer among them, `find` gives undefined and the flyout closes.
  const [openKey, setOpenKey] = useState<string>();
  const openSection = sections.find(({ key }) => key === openKey);

  // Gives a list with the matching button, or an empty one when the tab isn't there, so a missing
  // tab leaves no gap. While a flyout is open the focused tab loses its highlight, and only the
  // section's icon is marked.
  const renderTab = (tabName: string) =>
    tabs
      .filter(({ name }) => name === tabName)
      .map(({ key, name, label, focused, renderIcon, onPress }) => (
        <RailButton key={key} name={name} label={label} selected={focused && !openSection} onPress={onPress}>
          {renderIcon}
        </RailButton>
      ));

  return (
    <SidePanel width={RAIL_WIDTH} markSize={38} testID="panel-modules">
      <ScrollView
        contentContainerStyle={styles.entries}
        showsVerticalScrollIndicator={false}
        style={styles.list}
      >
        {renderTab('index')}
        {renderTab('scan')}
        <View style={styles.divider} />
        {sections.map(({ key, title, icon: Icon }) => (
          <RailButton
            key={key}
            name={key}
            label={title}
            selected={key === openKey}
            onPress={() => setOpenKey(key)}
          >
            {(color, size) => <Icon color={color} size={size} strokeWidth={iconSize.strokeWidth} />}
          </RailButton>
        ))}
      </ScrollView>
      {renderTab('menu')}
      <ModuleFlyout section={openSection} onClose={() => setOpenKey(undefined)} />
    </SidePanel>
  );
}

type RailButtonProps = {
  name: string;
  label: string;
  selected: boolean;
  onPress: () => void;
  /**
   * A function, so that the button chooses colour and size by its state. It has the shape of a
   * tab's `renderIcon`, which can be passed in as it is.
   */
  children: (color: string, size: number) => ReactNode;
};

/**
 * The rail shows no text, so `label` reaches only screen readers.
 */
function RailButton({ name, label, selected, onPress, children }: RailButtonProps) {
  const { fillOnDark } = useAccent();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={selected}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        pressed && styles.buttonPressed,
        selected && { backgroundColor: fillOnDark },
      ]}
      testID={`rail-${name}`}
    >
      {children(selected ? theme.textOnBrand : theme.sidebarTextMuted, iconSize.touch)}
    </Pressable>
  );
}

/**
 * `flex: 1` lets the scrolling list take the free height, which holds the menu tab at the bottom
 * however many sections there are.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  entries: { alignItems: 'center', gap: s.xs },
  divider: { backgroundColor: theme.sidebarSurface, height: 1, marginVertical: s.xs, width: 28 },
  button: {
    alignItems: 'center',
    borderRadius: 14,
    height: MIN_TOUCH + 4,
    justifyContent: 'center',
    width: MIN_TOUCH + 4,
  },
  buttonPressed: { backgroundColor: theme.sidebarSurface },
});
