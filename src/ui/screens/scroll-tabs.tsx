import { Pressable, ScrollView, Text, useAccent } from '@/design-system';
import { s } from '../constants';
import { useColumnMargin } from '../device';
import { useChosenInSight } from '../start-in-sight';
import { kit } from '../styles';

export type ScrollTabsProps<Key extends string> = {
  tabs: readonly { key: Key; label: string }[];
  active: Key;
  onChange: (key: Key) => void;
};

/** Tabs from one edge of the screen to the other. One that is open from the start is in sight, however many there are. */
export function ScrollTabs<Key extends string>({ tabs, active, onChange }: ScrollTabsProps<Key>) {
  const accent = useAccent();
  const margin = useColumnMargin();
  const { row, showChosen } = useChosenInSight();
  return (
    <ScrollView
      ref={row}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={kit.tabs}
      contentContainerStyle={{ gap: s.xs, paddingHorizontal: margin + s.xs }}
    >
      {tabs.map(({ key, label }) => {
        const selected = key === active;
        return (
          <Pressable
            key={key}
            role="tab"
            aria-label={label}
            aria-selected={selected}
            onLayout={selected ? showChosen : undefined}
            onPress={() => onChange(key)}
            style={[kit.tab, selected && { borderBottomColor: accent.fill }]}
          >
            <Text style={[kit.tabText, selected && { color: accent.text }]} maxFontSizeMultiplier={1.4}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}
