import { type ReactNode, useContext, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from '@/design-system';
import { s } from './constants';
import { ScreenScroll } from './screen';
import { ScrollTabs, type ScrollTabsProps } from './scroll-tabs';

export type SectionTabsProps<Key extends string> = ScrollTabsProps<Key> & {
  /** What the card shows above the tabs. */
  head: ReactNode;
  /** The section of the active tab. */
  children: ReactNode;
};

/** A long card whose sections show one at a time. The chosen one comes up to the top of the screen. */
export function SectionTabs<Key extends string>({
  head,
  onChange,
  children,
  ...tabs
}: SectionTabsProps<Key>) {
  const scroll = useContext(ScreenScroll);
  const endOfHead = useRef(0);
  const { height } = useWindowDimensions();

  const choose = (key: Key) => {
    onChange(key);
    scroll?.current?.scrollTo({ y: endOfHead.current + s.md });
  };
  return (
    <>
      <View
        onLayout={({ nativeEvent: { layout } }) => {
          endOfHead.current = layout.y + layout.height;
        }}
        style={own.part}
      >
        {head}
      </View>
      {/* A short section, too, has the room to come up. */}
      <View style={[own.part, { minHeight: height }]}>
        <View style={own.tabs}>
          <ScrollTabs {...tabs} onChange={choose} />
        </View>
        {children}
      </View>
    </>
  );
}

const own = StyleSheet.create({
  part: { gap: s.md },
  // The tabs reach to the edges of the screen.
  tabs: { marginHorizontal: -s.lg },
});
