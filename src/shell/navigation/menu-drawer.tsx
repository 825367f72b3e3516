/*
 * Shows a modal drawer with a search field above a sectioned list of the screens that the user may
 * open. The typed text passes, deferred, to `useAppSections`, which does the filtering and
 * grouping, and the result feeds the list. Rows and the footer link all leave through one function
 * that closes the drawer and then navigates. The open state belongs to the caller; the search text
 * and the slide live in the inner panel and go when it unmounts.
 */
import { useRouter } from 'expo-router';
import Search from 'lucide-react-native/icons/search';
import X from 'lucide-react-native/icons/x';
import { useDeferredValue, useEffect, useRef, useState } from 'react';
import {
  Animated,
  iconSize,
  Modal,
  Pressable,
  SectionList,
  StyleSheet,
  Text,
  TextInput,
  useAccent,
  useWindowDimensions,
  View,
} from '@/design-system';
import { turkishUpperCase } from '@/lib';
import {
  fontSize,
  keyboardDismissMode,
  kitStyles,
  LoadingSkeleton,
  MIN_TOUCH,
  nativeAnimations,
  s,
  theme,
  useInsets,
  useReducedMotion,
} from '@/ui';
import type { MenuItem } from '../menu/menu-item';
import type { MenuSection } from '../menu/menu-section';
import { useAppSections } from '../menu/use-app-sections';
import { PanelHead } from './panel-head';
import { PoweredBy } from './powered-by';

type MenuDrawerProps = { visible: boolean; onClose: () => void };

/** Everything that the user may open, with a search, over the screen from the left. */
export function MenuDrawer({ visible, onClose }: MenuDrawerProps) {
  // With reduced motion the panel gets a starting offset of 0, so its animation runs from 0 to 0
  // and nothing moves.
  const reducedMotion = useReducedMotion();
  return (
    <Modal
      aria-label="Tüm menü"
      navigationBarTranslucent
      onRequestClose={onClose}
      statusBarTranslucent
      transparent
      visible={visible}
    >
      <Pressable role="button" aria-label="Menüyü kapat" onPress={onClose} style={kitStyles.backdrop} />
      <DrawerPanel slides={!reducedMotion} onClose={onClose} />
    </Modal>
  );
}

/** Lives as long as the drawer is open, so that each opening starts afresh. */
function DrawerPanel({ slides, onClose }: { slides: boolean; onClose: () => void }) {
  const router = useRouter();
  const insets = useInsets();
  // 86 % of the window, but at most 340: a window 360 wide gives 310, one 400 wide gives 340
  // instead of 344. The left inset is added afterwards because the panel's `paddingLeft` uses it
  // up again, which leaves the content the same width beside a notch.
  const width = Math.min(340, Math.round(0.86 * useWindowDimensions().width)) + insets.left;
  // A start of minus the full width puts the panel just outside the left edge.
  const translateX = useSlide(slides ? -width : 0);
  // Anything but blanks also changes the arrangement: `useAppSections` then groups the hits by
  // workspace even in the simple theme. Clearing the field brings the simple menu back.
  const [search, setSearch] = useState('');
  // The typed text shows at once, however long the list takes.
  const { loading, sections } = useAppSections(useDeferredValue(search));
  // Needed only to reach the scroll position from `searchFor`.
  const list = useRef<SectionList<MenuItem, MenuSection>>(null);

  // Goes back to the top with each change of the text, as a list that was scrolled down would
  // otherwise hide the first hits. The jump isn't animated, so that it keeps up with typing.
  // Before the list is mounted the optional calls do nothing.
  const searchFor = (text: string) => {
    setSearch(text);
    list.current?.getScrollResponder()?.scrollTo({ y: 0, animated: false });
  };
  // The one way out to another screen, for the rows and for the footer's link to the preferences.
  // The drawer lies over the screens in a modal, so without `onClose` the new screen would open
  // beneath it.
  const open = (href: MenuItem['href']) => {
    onClose();
    router.push(href);
  };

  return (
    <Animated.View
      aria-modal
      style={[
        styles.panel,
        {
          paddingLeft: insets.left,
          paddingTop: insets.top + s.md,
          transform: [{ translateX }],
          width,
        },
      ]}
    >
      <PanelHead title="Tüm menü" markSize={40} action={{ label: 'Kapat', icon: X, onPress: onClose }} />
      <View style={styles.search}>
        <View style={styles.searchIcon}>
          <Search
            color={theme.sidebarTextMuted}
            size={iconSize.standard}
            strokeWidth={iconSize.strokeWidth}
          />
        </View>
        <TextInput
          aria-label="Menüde ara"
          autoCorrect={false}
          onChangeText={searchFor}
          placeholder="Ekran ara (ör. kasa, mizan)"
          placeholderTextColor={theme.sidebarTextMuted}
          returnKeyType="search"
          style={styles.searchInput}
          value={search}
        />
      </View>
      <SectionList
        contentContainerStyle={[styles.list, { paddingBottom: insets.bottom + s.md }]}
        initialNumToRender={20}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={loading ? null : <Text style={styles.empty}>Eşleşen ekran yok.</Text>}
        ListFooterComponent={<DrawerFoot onPress={() => open('/preferences')} />}
        ListHeaderComponent={loading ? <LoadingSkeleton rows={3} label="Menü hazırlanıyor" /> : null}
        ref={list}
        renderItem={({ item }) => <DrawerItem item={item} onOpen={open} />}
        renderSectionHeader={({ section }) => <SectionHeading section={section} />}
        sections={sections.map((section) => ({ ...section, data: section.items }))}
        stickySectionHeadersEnabled={false}
        style={kitStyles.flex}
      />
    </Animated.View>
  );
}

/** Comes from the given place to 0 as soon as the caller is drawn. */
function useSlide(from: number): Animated.Value {
  // The initialiser function runs on the first render only, so one animated value serves the panel
  // for its whole life. A later `from`, such as after a rotation changes the width, is ignored;
  // otherwise the open panel would jump away and slide in again.
  const [offset] = useState(() => new Animated.Value(from));
  // `offset` keeps its identity, so this runs once per mounting and not with each typed letter.
  useEffect(() => {
    Animated.timing(offset, { duration: 200, toValue: 0, useNativeDriver: nativeAnimations }).start();
  }, [offset]);
  return offset;
}

/**
 * Has to be rendered as a component, not called as a plain function from `renderSectionHeader`,
 * because it uses a hook. The capitals are made with the Turkish rules, in which "i" becomes "İ";
 * a `textTransform` style might follow other rules.
 */
const SectionHeading = ({ section: { icon: Icon, title } }: { section: MenuSection }) => (
  <View style={styles.heading}>
    <Icon color={useAccent().onDark} size={iconSize.dense} strokeWidth={iconSize.strokeWidth} />
    <Text role="heading" style={styles.headingText}>
      {turkishUpperCase(title)}
    </Text>
  </View>
);

/**
 * `onOpen` takes just the target, so a row knows nothing of the drawer or the router.
 */
type DrawerItemProps = { item: MenuItem; onOpen: (href: MenuItem['href']) => void };

const DrawerItem = ({ item: { key, label, href }, onOpen }: DrawerItemProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={() => onOpen(href)}
    style={({ pressed }) => [styles.item, pressed && styles.pressed]}
    testID={`drawer-${key}`}
  >
    <Text style={styles.itemText}>{label}</Text>
  </Pressable>
);

/**
 * Is the list's footer, so it scrolls with the rows and also remains when a search finds nothing.
 * That keeps the way to the layout setting open in every state of the list.
 */
const DrawerFoot = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.foot}>
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.item, pressed && styles.pressed]}
    >
      <Text style={styles.link}>Panel düzenini değiştir</Text>
    </Pressable>
    <PoweredBy tone="light" style={styles.poweredBy} />
  </View>
);

/**
 * The search icon lies over the input, so it lets touches through to the field beneath. The
 * input's `paddingLeft` adds up the icon's offset, its size and a gap, which keeps the text clear
 * of it; change these together with `searchIcon`.
 */
const styles = StyleSheet.create({
  panel: {
    backgroundColor: theme.sidebarBg,
    bottom: 0,
    gap: s.md,
    left: 0,
    position: 'absolute',
    top: 0,
  },
  search: { justifyContent: 'center', marginHorizontal: s.lg },
  searchIcon: { left: s.md, pointerEvents: 'none', position: 'absolute', zIndex: 1 },
  searchInput: {
    backgroundColor: theme.sidebarSurface,
    borderRadius: 12,
    color: theme.sidebarText,
    fontSize: fontSize.base,
    minHeight: MIN_TOUCH,
    paddingLeft: s.md + iconSize.standard + s.sm,
    paddingRight: s.md,
  },
  list: { paddingHorizontal: s.sm },
  empty: { color: theme.sidebarTextMuted, fontSize: fontSize.base, padding: s.sm },
  heading: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.sm,
    paddingHorizontal: s.sm,
    paddingBottom: s.xs,
    paddingTop: s.lg,
  },
  headingText: {
    color: theme.sidebarTextMuted,
    flexShrink: 1,
    fontSize: fontSize.xs,
    fontWeight: 700,
    letterSpacing: 0.5,
  },
  item: { borderRadius: 10, justifyContent: 'center', minHeight: MIN_TOUCH, paddingHorizontal: s.sm },
  itemText: { color: theme.sidebarText, fontSize: fontSize.base },
  pressed: { backgroundColor: theme.sidebarSurface },
  foot: { gap: s.sm, paddingTop: s.lg },
  link: {
    color: theme.sidebarText,
    fontSize: fontSize.base,
    fontWeight: 600,
    textDecorationLine: 'underline',
  },
  poweredBy: { alignSelf: 'flex-start', marginLeft: s.sm },
});
