import { createContext, type ReactNode, use, useRef, useState } from 'react';
import { invalidateQueries, type QueryFamily } from '@/data';
import { Button, type ScrollView, StyleSheet, Text, useWindowDimensions, View } from '@/design-system';
import { type Action, ActionRow, type Actions, offeredActions } from '../actions';
import { fontSize, s, theme } from '../constants';
import { useColumnMargin, useKeyboardOpen, useLargeText } from '../device';
import { useUnsavedForms } from '../form/unsaved-changes';
import { shrinkToFit } from '../platform';
import { kit } from '../styles';
import { SpaceBetween } from '../text/texts';
import { RefreshError, ScreenQueryContext } from './query-screen';
import { Screen, type ScreenProps } from './screen';
import { ScrollTabs } from './scroll-tabs';

export type RecordHeadProps = {
  /** The record's name. */
  title: string;
  /** A word or two on what it is, such as its code. */
  subtitle?: string;
  /** The figure that counts most. */
  amount?: string | null;
  /** The record's status. */
  badge?: ReactNode;
};

/**
 * Who or what a page is about, and what it comes to. It stays in sight while the page scrolls, but leaves its
 * room to the fields where large texts and the keyboard take most of the screen.
 */
export function RecordHead({ title, subtitle, amount, badge }: RecordHeadProps) {
  const hasLargeText = useLargeText();
  const isTyping = useKeyboardOpen();
  if (hasLargeText && isTyping) return null;
  return (
    <View style={styles.head}>
      <View style={[kit.column, styles.headContent]}>
        {(subtitle || badge) && <SpaceBetween end={badge}>{subtitle}</SpaceBetween>}
        <Text
          role="heading"
          numberOfLines={hasLargeText ? 3 : 2}
          maxFontSizeMultiplier={1.4}
          style={styles.title}
        >
          {title}
        </Text>
        {amount ? (
          <Text {...shrinkToFit} maxFontSizeMultiplier={1.4} style={styles.amount}>
            {amount}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

type RecordScreenProps = Pick<ScreenProps, 'testID'> &
  RecordHeadProps & {
    /** How the query keys of parts that read for themselves begin: they are read again with the record. */
    refreshAlso?: QueryFamily;
    /** What one does next with the record: stands in the footer. */
    next?: Action | false | null;
    /** All else that can be done: the first three in a row, the rest behind "Diğer işlemler". */
    actions?: Actions;
    children?: ReactNode;
    /** Long parts of the record by their titles, of which one shows at a time. */
    sections?: Readonly<Record<string, ReactNode>>;
  };

/** Knows the forms of the section in sight that hold something unsaved. */
export const UnsavedFormsContext = createContext<ReturnType<typeof useUnsavedForms>['setForms']>(() => {});

/** Brings the section's beginning up, for one that shows something else from there on. */
export const ScrollToSectionContext = createContext(() => {});

/**
 * The page of one record. Its head stays in sight, and so do the tabs of its sections. A half-filled
 * `FormPanel` in a section is asked about before the section or the page is left.
 */
export function RecordScreen({
  title,
  subtitle,
  amount,
  badge,
  refreshAlso,
  next,
  actions = [],
  children,
  sections = {},
  ...screen
}: RecordScreenProps) {
  // The record's own read: its failure to be read again is told above the content.
  const { error, refreshing, refresh } = use(ScreenQueryContext);
  const offered = offeredActions(actions);
  const refreshAll = () => {
    if (refreshAlso) invalidateQueries(refreshAlso);
    refresh();
  };

  const labels = Object.keys(sections);
  // Its place, since a label may hold a count that changes.
  const [chosen, setChosen] = useState(0);
  const active = labels[chosen] ?? labels[0];
  const unsaved = useUnsavedForms();
  const { height } = useWindowDimensions();
  const columnMargin = useColumnMargin();
  const scroll = useRef<ScrollView>(null);
  const startOfTabs = useRef(0);
  const showStart = () => scroll.current?.scrollTo({ y: startOfTabs.current });
  const show = (label: string) => {
    setChosen(labels.indexOf(label));
    showStart();
  };
  const choose = (label: string) => {
    if (label === active) show(label);
    else unsaved.leave(() => show(label));
  };

  return (
    <Screen
      {...screen}
      head={<RecordHead title={title} subtitle={subtitle} amount={amount} badge={badge} />}
      refreshing={refreshing}
      onRefresh={refreshAll}
      footer={next && <NextStep {...next} />}
      scrollRef={scroll}
      stickyChild={active === undefined ? undefined : 1}
    >
      <View
        onLayout={({ nativeEvent: { layout } }) => {
          startOfTabs.current = layout.y + layout.height + s.sm;
        }}
        style={styles.part}
      >
        {error && <RefreshError message={error} onRetry={refresh} />}
        {offered.length > 0 && <ActionRow actions={offered} />}
        {children}
      </View>
      {active && (
        <View style={{ marginHorizontal: -(s.lg + columnMargin) }}>
          <ScrollTabs
            tabs={labels.map((label) => ({ key: label, label }))}
            active={active}
            onChange={choose}
          />
        </View>
      )}
      {active && (
        // A short section, too, has the room to come up under the head.
        <View style={[styles.part, { minHeight: 0.75 * height }]}>
          <UnsavedFormsContext value={unsaved.setForms}>
            <ScrollToSectionContext value={showStart}>{sections[active]}</ScrollToSectionContext>
          </UnsavedFormsContext>
        </View>
      )}
    </Screen>
  );
}

const NextStep = ({ label, busy, disabled, onPress, testID }: Action) => (
  <Button label={label} loading={busy} disabled={disabled} onPress={onPress} testID={testID} />
);

const styles = StyleSheet.create({
  part: { gap: s.sm },
  head: { backgroundColor: theme.surface, borderBottomColor: theme.border, borderBottomWidth: 1 },
  headContent: { gap: 2, paddingBottom: s.md, paddingHorizontal: s.lg },
  title: { color: theme.textPrimary, fontSize: fontSize.lg, fontWeight: 800, lineHeight: 24 },
  amount: {
    color: theme.textPrimary,
    fontSize: 28,
    fontVariant: ['tabular-nums'],
    fontWeight: 800,
    lineHeight: 34,
  },
});
