import { createContext, type ReactNode, useContext, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from '@/design-system';
import { s } from '../constants';
import { confirmDiscard, useUnsavedChangesGuard } from '../form/unsaved-changes';
import { kit } from '../styles';
import { ScreenScrollContext } from './screen';

export type SectionTabsProps<Key extends string> = ScrollTabsProps<Key> & {
  /** What the card shows above the tabs. */
  head: ReactNode;
  /** The section of the active tab. */
  children: ReactNode;
};

/** Counts the forms of the section that hold something unsaved. */
export const UnsavedFormsContext = createContext<(change: (count: number) => number) => void>(() => {});

/** Brings the section's beginning up, for one that shows something else from there on. */
export const ScrollToSectionContext = createContext(() => {});

/**
 * A long card whose sections show one at a time. The chosen one comes up to the top of the screen.
 * A half-filled `FormPanel` in a section is asked about before the section or the screen is left.
 */
export function SectionTabs<Key extends string>({
  head,
  onChange,
  children,
  ...tabs
}: SectionTabsProps<Key>) {
  const scroll = useContext(ScreenScrollContext);
  const endOfHead = useRef(0);
  const { height } = useWindowDimensions();
  const [unsaved, setUnsaved] = useState(0);
  useUnsavedChangesGuard(unsaved > 0);

  const showStart = () => scroll?.current?.scrollTo({ y: endOfHead.current + s.md });
  const show = (key: Key) => {
    onChange(key);
    showStart();
  };
  const choose = (key: Key) => {
    if (unsaved > 0 && key !== tabs.active) confirmDiscard(() => show(key));
    else show(key);
  };
  return (
    <>
      <View
        onLayout={({ nativeEvent: { layout } }) => {
          endOfHead.current = layout.y + layout.height;
        }}
        style={styles.part}
      >
        {head}
      </View>
      {/* A short section, too, has the room to come up. */}
      <View style={[styles.part, { minHeight: height }]}>
        <View style={styles.tabs}>
          <ScrollTabs {...tabs} onChange={choose} />
        </View>
        <UnsavedFormsContext value={setUnsaved}>
          <ScrollToSectionContext value={showStart}>{children}</ScrollToSectionContext>
        </UnsavedFormsContext>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  part: { gap: s.md },
  // The tabs reach to the edges of the screen.
  tabs: { marginHorizontal: -s.lg },
});

export type ScrollTabsProps<Key extends string> = {
  tabs: readonly { key: Key; label: string }[];
  active: Key;
  onChange: (key: Key) => void;
};

export function ScrollTabs<Key extends string>({ tabs, active, onChange }: ScrollTabsProps<Key>) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={kit.tabs}
      contentContainerStyle={{ gap: s.xs, paddingHorizontal: s.md }}
    >
      {tabs.map(({ key, label }) => {
        const selected = key === active;
        return (
          <Pressable
            key={key}
            role="tab"
            aria-label={label}
            aria-selected={selected}
            onPress={() => onChange(key)}
            style={[kit.tab, selected && kit.tabSelected]}
          >
            <Text style={[kit.tabText, selected && kit.tabTextSelected]} maxFontSizeMultiplier={1.4}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}
