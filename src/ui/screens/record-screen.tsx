import { createContext, type ReactNode, use, useRef, useState } from 'react';
import { invalidateQueries, type QueryFamily } from '@/data';
import { Button, type ScrollView, StyleSheet, useWindowDimensions, View } from '@/design-system';
import { type Action, ActionRow, type Actions, EndingButtons, offeredActions, onlyEnd } from '../actions';
import { s } from '../constants';
import { useColumnMargin } from '../device';
import { useUnsavedForms } from '../form/unsaved-changes';
import { GroupedList, type GroupedListProps } from '../lists/grouped-list';
import { useKeptFrame } from './frames';
import { RefreshError, ScreenQueryContext } from './query-screen';
import { RecordHead, type RecordHeadProps } from './record-head';
import { Screen, type ScreenProps } from './screen';
import { ScrollTabs } from './scroll-tabs';

type RecordScreenProps = Pick<ScreenProps, 'testID'> &
  RecordHeadProps & {
    /** How the query keys of parts that read for themselves begin: they are read again with the record. */
    refreshAlso?: QueryFamily;
    /** What one does next with the record: stands in the footer. */
    next?: Action | false | null;
    /** All else that can be done: the first three in a row, the rest behind "Diğer işlemler". What ends the record stands at the page's end if there is nothing else. */
    actions?: Actions;
    children?: ReactNode;
    /** Long parts of the record by their titles, of which one shows at a time. A falsy one isn't offered. */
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
export function RecordScreen({ children, sections = {}, testID, ...record }: RecordScreenProps) {
  const labels = Object.keys(sections).filter((label) => sections[label]);
  const { frame, top, end } = useRecordFrame(record, labels);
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
    <Screen {...frame} testID={testID} scrollRef={scroll} stickyChild={active === undefined ? undefined : 1}>
      <View
        onLayout={({ nativeEvent: { layout } }) => {
          startOfTabs.current = layout.y + layout.height + s.sm;
        }}
        style={styles.part}
      >
        {top}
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
      {end}
    </Screen>
  );
}

type RecordListProps<Row> = Omit<RecordScreenProps, 'sections' | 'children'> &
  Pick<GroupedListProps<Row>, 'header' | 'groups' | 'cards' | 'children'>;

/** The page of a record that may have thousands of lines: only those around the visible ones are drawn. */
export function RecordList<Row extends { id: string }>({
  header,
  groups,
  cards,
  children,
  testID,
  ...record
}: RecordListProps<Row>) {
  const { frame, top, end } = useRecordFrame(record);
  return (
    <GroupedList
      {...frame}
      testID={testID}
      header={
        <View style={styles.part}>
          {top}
          {header}
        </View>
      }
      groups={groups}
      cards={cards}
      listFooter={end}
    >
      {children}
    </GroupedList>
  );
}

/** What the page of every record has, whatever it scrolls. */
function useRecordFrame(
  {
    title,
    subtitle,
    amount,
    badge,
    refreshAlso,
    next,
    actions = [],
  }: Omit<RecordScreenProps, 'sections' | 'children' | 'testID'>,
  tabs: readonly string[] = [],
) {
  // The record's own read: its failure to be read again is told above the content.
  const { error, refreshing, refresh } = use(ScreenQueryContext);
  const offered = offeredActions(actions);
  const endsOnly = onlyEnd(offered);
  const onRefresh = () => {
    if (refreshAlso) invalidateQueries(refreshAlso);
    refresh();
  };
  useKeptFrame({
    subtitle: Boolean(subtitle),
    amount: Boolean(amount),
    footer: Boolean(next),
    tabs,
  });
  return {
    frame: {
      head: <RecordHead title={title} subtitle={subtitle} amount={amount} badge={badge} />,
      refreshing,
      onRefresh,
      footer: next && <NextStep {...next} />,
    },
    top: (
      <>
        {error && <RefreshError message={error} onRetry={refresh} />}
        {offered.length > 0 && !endsOnly && <ActionRow actions={offered} />}
      </>
    ),
    end: endsOnly && <EndingButtons actions={offered} />,
  };
}

const NextStep = ({ label, busy, disabled, onPress, testID }: Action) => (
  <Button label={label} loading={busy} disabled={disabled} onPress={onPress} testID={testID} />
);

const styles = StyleSheet.create({
  part: { gap: s.sm },
});
