/*
 * Draws a row of tabs that scrolls sideways and holds no state of its own: the parent says which
 * is open.
 */
import { Pressable, ScrollView, Text } from '@/design-system';
import { s } from './constants';
import { styles } from './styles';

export type ScrollTabsProps<Key extends string> = {
  tabs: readonly { key: Key; label: string }[];
  /**
   * A key that none of the tabs has leaves them all unselected.
   */
  active: Key;
  /**
   * Is called for the open tab too. `SectionTabs` scrolls on each call, so pressing the open tab
   * brings its section up again.
   */
  onChange: (key: Key) => void;
};

export function ScrollTabs<Key extends string>({ tabs, active, onChange }: ScrollTabsProps<Key>) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.tabs}
      contentContainerStyle={{ gap: s.xs, paddingHorizontal: s.md }}
    >
      {tabs.map(({ key, label }) => {
        // Compares keys, not labels: two tabs may read the same, but each needs a key of its own.
        const selected = key === active;
        return (
          <Pressable
            key={key}
            role="tab"
            aria-label={label}
            aria-selected={selected}
            onPress={() => onChange(key)}
            style={[styles.tab, selected && styles.tabSelected]}
          >
            <Text style={[styles.tabText, selected && styles.tabTextSelected]} maxFontSizeMultiplier={1.4}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}
