import { type ReactNode, useEffect, useRef } from 'react';
import { RefreshControl, SectionList, StyleSheet, View } from '@/design-system';
import { s, theme } from '../constants';
import { useContentEnd } from '../device';
import { Notice } from '../feedback/notice';
import { LockedNotice } from '../form/form-body';
import { useFormGuard } from '../form/unsaved-changes';
import { keyboardDismissMode, shadowStyle } from '../platform';
import { RowIdContext } from '../screens/frames';
import { RefreshButton } from '../screens/refresh-button';
import { Screen, type ScreenProps } from '../screens/screen';
import { kitStyles } from '../styles';
import { Muted, SectionTitle } from '../text/texts';

export type RowGroup<Row> = {
  key: string;
  title?: string;
  /** Stands below the title, such as the group's totals. */
  subtitle?: string;
  rows: readonly Row[];
  /** Stands below the rows, such as their totals. */
  footer?: ReactNode;
};

export type GroupedListProps<Row> = Pick<ScreenProps, 'head' | 'footer' | 'testID'> & {
  refreshing?: boolean;
  /** Offers to reload the rows. */
  onRefresh?: () => void;
  /** Filters, totals and the like; they scroll away with the rows. */
  header: ReactNode;
  /** What an action on the rows came to, where that is more to read than a message. A new one scrolls into sight. */
  outcome?: string;
  groups: readonly RowGroup<Row>[];
  /** Stands below the last group. */
  listFooter?: ReactNode;
  /** Whether the rows are cards by themselves, such as `RecordCard`s. */
  cards?: boolean;
  /** Whether the form that the rows belong to is `locked`. */
  locked?: boolean;
  /** Draws one row, as a rule a `ReportRow`. */
  children: (row: Row) => ReactNode;
};

/** A screen with a report that may have thousands of rows: only those around the visible ones are drawn. */
export function GroupedList<Row extends { id: string }>({
  refreshing = false,
  onRefresh,
  header,
  outcome,
  groups,
  listFooter,
  cards = false,
  locked = false,
  children,
  ...screen
}: GroupedListProps<Row>) {
  const contentEnd = useContentEnd();
  // What is ticked is nothing to lose.
  useFormGuard({ dirty: false, locked });
  const listRef = useRef<SectionList<Row, RowGroup<Row>>>(null);
  useEffect(() => {
    if (outcome) listRef.current?.getScrollResponder()?.scrollTo({ y: 0 });
  }, [outcome]);
  return (
    <Screen {...screen} scroll={false} contentStyle={styles.screen}>
      <SectionList
        ref={listRef}
        sections={groups.map((group) => ({ ...group, data: group.rows }))}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <GroupedRow row={item} draw={children} cards={cards} locked={locked} />}
        renderSectionHeader={({ section: { title, subtitle } }) =>
          cards && !title && !subtitle ? null : (
            <View style={cards ? styles.apart : [styles.card, styles.top]}>
              {title ? <SectionTitle>{title}</SectionTitle> : null}
              {subtitle ? <Muted>{subtitle}</Muted> : null}
            </View>
          )
        }
        renderSectionFooter={({ section: { footer } }) => (
          <View style={cards ? null : [styles.card, styles.bottom]}>{footer}</View>
        )}
        ListHeaderComponent={
          <View style={styles.header}>
            {onRefresh && <RefreshButton refreshing={refreshing} onRefresh={onRefresh} />}
            {outcome ? (
              <View role="status">
                <Notice tone="success">{outcome}</Notice>
              </View>
            ) : null}
            {locked && <LockedNotice />}
            <View style={[styles.filters, locked && kitStyles.locked]}>{header}</View>
          </View>
        }
        ListFooterComponent={listFooter ? <View style={styles.below}>{listFooter}</View> : null}
        initialNumToRender={8}
        windowSize={11}
        stickySectionHeadersEnabled={false}
        refreshControl={onRefresh && <RefreshControl onRefresh={onRefresh} refreshing={refreshing} />}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[kitStyles.screenContent, kitStyles.column, styles.content, contentEnd]}
      />
    </Screen>
  );
}

type GroupedRowProps<Row> = { row: Row; draw: (row: Row) => ReactNode; cards: boolean; locked: boolean };

/** A component of its own, so that a row is drawn again only when it changes. */
function GroupedRow<Row extends { id: string }>({ row, draw, cards, locked }: GroupedRowProps<Row>) {
  return (
    <RowIdContext value={row.id}>
      <View style={[cards ? styles.apart : styles.card, locked && kitStyles.locked]}>{draw(row)}</View>
    </RowIdContext>
  );
}

const styles = StyleSheet.create({
  // The whole width scrolls, also beside the rows.
  screen: { maxWidth: '100%' },
  content: { gap: 0 },
  header: { gap: s.md, paddingBottom: s.md },
  filters: { gap: s.md },
  below: { gap: s.md },
  apart: { paddingBottom: s.sm },
  // A group's parts make up one card.
  card: { backgroundColor: theme.surface, paddingHorizontal: s.lg, ...shadowStyle(1) },
  top: { borderTopLeftRadius: 16, borderTopRightRadius: 16, paddingTop: s.md },
  bottom: {
    borderBottomLeftRadius: 16,
    borderBottomRightRadius: 16,
    marginBottom: s.md,
    paddingBottom: s.md,
  },
});
