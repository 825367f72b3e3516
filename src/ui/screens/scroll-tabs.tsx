/*
 * Draws a row of tabs that scrolls sideways and leaves the choice to its parent: a press reports
 * the key, and `active` comes back with the next render. The row passes `show` down by context.
 * Each tab tells `useInSight` whether it is selected, which is how the open one comes into view.
 */
import { Pressable, ScrollView, Text, useAccent } from '@/design-system';
import { s } from '../constants';
import { useColumnMargin } from '../device';
import { ShowInRowContext, useInSight, useSidewaysRow } from '../in-sight';
import { kitStyles } from '../styles';

type ScrollTabsProps<Key extends string> = {
  tabs: readonly { key: Key; label: string }[];
  active: Key;
  onChange: (key: Key) => void;
};

/** Tabs from one edge of the screen to the other. The open one is in sight, however many there are. */
export function ScrollTabs<Key extends string>({ tabs, active, onChange }: ScrollTabsProps<Key>) {
  // The margin is added to the padding of the content, not set around the row, so that tabs can
  // scroll through to the edges.
  const margin = useColumnMargin();
  const { show, scroll } = useSidewaysRow();
  return (
    <ScrollView
      {...scroll}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={kitStyles.tabs}
      contentContainerStyle={{ gap: s.xs, paddingHorizontal: margin + s.xs }}
    >
      <ShowInRowContext value={show}>
        {tabs.map(({ key, label }) => (
          <Tab key={key} label={label} selected={key === active} onPress={() => onChange(key)} />
        ))}
      </ShowInRowContext>
    </ScrollView>
  );
}

type TabProps = { label: string; selected: boolean; onPress: () => void };

/**
 * Is a component of its own because it calls hooks, which mustn't be called in a `map` over a
 * changing number of tabs. `useInSight` runs on every render, selected or not.
 */
function Tab({ label, selected, onPress }: TabProps) {
  const accent = useAccent();
  return (
    <Pressable
      role="tab"
      aria-label={label}
      aria-selected={selected}
      onLayout={useInSight(selected)}
      onPress={onPress}
      style={[kitStyles.tab, selected && { borderBottomColor: accent.fill }]}
    >
      <Text style={[kitStyles.tabText, selected && { color: accent.text }]} maxFontSizeMultiplier={1.4}>
        {label}
      </Text>
    </Pressable>
  );
}
