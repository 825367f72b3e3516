/*
 * Offers the panel styles as a group of tiles, each with a small drawing of a phone that has its
 * menu in the right place. The choice itself stays with the caller, who passes it in and hears of
 * each press. The drawings are plain views in the theme's colours, with one part in the user's
 * accent, so they follow the theme without any image files.
 */
import type { ComponentType } from 'react';
import { PANEL_STYLES, type PanelStyle } from '@/data';
import { Badge, StyleSheet, Text, useAccent, View, type ViewStyle } from '@/design-system';
import { ChoiceTile, kitStyles, Muted, s, theme } from '@/ui';

type PanelStylePickerProps = {
  /**
   * While it is undefined, no tile is marked as chosen.
   */
  value?: PanelStyle;
  /** Also called for the style that is chosen already. */
  onChange: (style: PanelStyle) => void;
  /**
   * Disables all tiles, for instance while a choice is being saved.
   */
  busy?: boolean;
};

export function PanelStylePicker({ value, onChange, busy = false }: PanelStylePickerProps) {
  return (
    <View role="radiogroup" aria-label="Panel düzeni" style={styles.tiles}>
      {PANEL_STYLES.map(({ key, label, description }) => {
        // Told by the badge as well as by the tile, so the choice can be read in words.
        const selected = key === value;
        return (
          <ChoiceTile
            key={key}
            label={`${label}. ${description}`}
            selected={selected}
            disabled={busy}
            onPress={() => onChange(key)}
            testID={`panel-style-${key}`}
          >
            <Miniature panel={key} />
            <View style={kitStyles.flex}>
              <View style={styles.head}>
                <Text style={kitStyles.strong}>{label}</Text>
                {selected && <Badge label="Seçili" tone="info" />}
              </View>
              <Muted>{description}</Muted>
            </View>
          </ChoiceTile>
        );
      })}
    </View>
  );
}

/**
 * The record must name a menu for every PanelStyle, so a new style doesn't compile without its
 * drawing. The functions stand further down but are hoisted, so they can be used here.
 */
const menus: Record<PanelStyle, ComponentType<{ active: ViewStyle }>> = {
  classic: Sidebar,
  topnav: Band,
  modules: RailWithFlyout,
};

/** A phone that shows where the menu stands. */
function Miniature({ panel }: { panel: PanelStyle }) {
  // A component must have a capital name to be drawn from a variable in JSX.
  const Menu = menus[panel];
  const { fillOnDark } = useAccent();
  // Hidden from screen readers, as the tile's label already says it in words. The phone is a row
  // with the menu at the left; only 'topnav' turns it into a column.
  return (
    <View aria-hidden style={[styles.phone, panel === 'topnav' && { flexDirection: 'column' }]}>
      <Menu active={{ backgroundColor: fillOnDark }} />
      <View style={styles.page}>
        <View style={[styles.line, { width: '70%' }]} />
        <View style={styles.card} />
        <View style={styles.card} />
      </View>
    </View>
  );
}

/**
 * The phone is 56 wide with borders of 2, so 52 remain inside: 18 for this menu and 34 for the
 * page.
 */
function Sidebar({ active }: { active: ViewStyle }) {
  return (
    <View style={[styles.menu, { width: 18 }]}>
      <View style={[styles.bar, active]} />
      <View style={styles.bar} />
      <View style={styles.bar} />
      <View style={styles.bar} />
    </View>
  );
}

/**
 * The band's style comes after the menu's, so its padding of 0 and gap of 3 win. Three chips of 12
 * and two gaps take 42 of the 52.
 */
function Band({ active }: { active: ViewStyle }) {
  return (
    <View style={[styles.menu, styles.band]}>
      <View style={[styles.chip, active]} />
      <View style={styles.chip} />
      <View style={styles.chip} />
    </View>
  );
}

/**
 * A fragment, so that rail and flyout are both direct children of the phone's row. They take 10
 * and 16, which leaves 26 for the page.
 */
function RailWithFlyout({ active }: { active: ViewStyle }) {
  return (
    <>
      <View style={[styles.menu, { width: 10 }]}>
        <View style={[styles.dot, active]} />
        <View style={styles.dot} />
        <View style={styles.dot} />
      </View>
      <View style={styles.flyout}>
        <View style={styles.line} />
        <View style={styles.line} />
        <View style={[styles.line, { width: '60%' }]} />
      </View>
    </>
  );
}

/**
 * The sizes are tuned to each other: a wider phone or menu changes what is left for the page,
 * which takes the rest, and what runs over the edge is cut off.
 */
const styles = StyleSheet.create({
  tiles: { gap: s.sm },
  head: { alignItems: 'center', columnGap: s.sm, flexDirection: 'row', flexWrap: 'wrap' },

  phone: {
    backgroundColor: theme.background,
    borderColor: theme.borderStrong,
    borderRadius: 10,
    borderWidth: 2,
    flexDirection: 'row',
    height: 92,
    overflow: 'hidden',
    width: 56,
  },
  menu: { alignItems: 'center', backgroundColor: theme.sidebarBg, gap: 5, paddingTop: 8 },
  band: { flexDirection: 'row', gap: 3, height: 18, justifyContent: 'center', paddingTop: 0 },
  bar: { backgroundColor: theme.sidebarTextMuted, borderRadius: 2, height: 6, width: 10 },
  chip: { backgroundColor: theme.sidebarTextMuted, borderRadius: 3, height: 6, width: 12 },
  dot: { backgroundColor: theme.sidebarTextMuted, borderRadius: 3, height: 6, width: 6 },
  flyout: { backgroundColor: theme.surface, gap: 5, paddingHorizontal: 3, paddingTop: 9, width: 16 },
  line: { backgroundColor: theme.borderStrong, borderRadius: 2, height: 4 },
  page: { flex: 1, gap: 5, padding: 5 },
  card: {
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: 3,
    borderWidth: 1,
    height: 18,
  },
});
