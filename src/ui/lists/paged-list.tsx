import type { ReactNode } from 'react';
import type { PaginatedQueryResult } from '@/data';
import {
  ActivityIndicator,
  EmptyState,
  type EmptyStateProps,
  FlatList,
  RefreshControl,
  StyleSheet,
  Text,
  View,
} from '@/design-system';
import { s } from '../constants';
import { useContentEnd } from '../device';
import { formatNumber } from '../format';
import { keyboardDismissMode } from '../platform';
import { ErrorState } from '../screens/error-state';
import { RowIdContext } from '../screens/frames';
import { LoadingSkeleton } from '../screens/loading';
import { RefreshError } from '../screens/query-screen';
import { RefreshButton } from '../screens/refresh-button';
import { AccessDenied } from '../screens/require-permission';
import { Screen, type ScreenProps } from '../screens/screen';
import { kitStyles } from '../styles';
import { ListSearch, type ListSearchProps } from './list-search';

type PagedListProps<Item> = Pick<ScreenProps, 'head' | 'footer' | 'testID'> & {
  query: PaginatedQueryResult<Item>;
  /** Stays above the list. */
  search?: ListSearchProps;
  /** Filters, totals and the like; they scroll away with the rows. */
  header?: ReactNode;
  /** Stands beside the count, such as a button that opens the filters. */
  headerRight?: ReactNode;
  /** Stands below the last entry, such as a note on what the list shows. */
  listFooter?: ReactNode;
  /** A sheet that is open above the list. */
  sheet?: ReactNode;
  /** Whether a filter other than the search narrows the list down. */
  filtered?: boolean;
  /** What stands in place of a list that has no entries at all. */
  empty: EmptyStateProps;
  loadingLabel?: string;
  errorTitle?: string;
  /** Draws one entry, as a rule a `RecordCard`. */
  children: (item: Item) => ReactNode;
};

/** What stands in place of a list that has entries, but none that fit. */
export const NOTHING_FOUND: EmptyStateProps = {
  title: 'Sonuç bulunamadı',
  description: 'Aramayı veya filtreleri değiştirip yeniden deneyin.',
};

/** A screen with a long list, which reads the next page as the user gets there. */
export function PagedList<Item>({
  query,
  search,
  header,
  headerRight,
  listFooter,
  sheet,
  filtered = false,
  empty,
  loadingLabel,
  errorTitle,
  children,
  ...screen
}: PagedListProps<Item>) {
  const { items, total, error, offline, denied, loading, loadingMore, refreshing, refresh, loadMore, retry } =
    query;
  const hasFailed = error !== null && items.length === 0;
  const isOutdated = error !== null && items.length > 0;
  const narrowed = filtered || Boolean(search?.value);
  const contentEnd = useContentEnd();
  if (denied && hasFailed) return <AccessDenied reason={error} />;

  const hasTop = search !== undefined || isOutdated;

  return (
    <Screen {...screen} scroll={false} contentStyle={styles.screen}>
      {hasTop && (
        <View style={[kitStyles.column, styles.top]}>
          {search && <ListSearch {...search} />}
          {isOutdated && <RefreshError message={error} onRetry={retry} />}
        </View>
      )}
      <FlatList
        data={items}
        keyExtractor={keyOf}
        renderItem={({ item }) => <Row item={item} draw={children} />}
        ListHeaderComponent={
          <View style={styles.header}>
            {header}
            <View style={styles.count}>
              <Text role="status" style={[kitStyles.muted, kitStyles.flex]}>
                {loading ? 'Yükleniyor…' : hasFailed ? '' : `${formatNumber(total)} kayıt`}
              </Text>
              <View>
                <RefreshButton refreshing={refreshing} onRefresh={refresh} />
              </View>
              {headerRight}
            </View>
          </View>
        }
        ListEmptyComponent={
          loading ? (
            <LoadingSkeleton label={loadingLabel} />
          ) : hasFailed ? (
            <ErrorState title={errorTitle} message={error} offline={offline} onRetry={retry} />
          ) : (
            <EmptyState {...(narrowed ? NOTHING_FOUND : empty)} />
          )
        }
        ListFooterComponent={loadingMore ? <ActivityIndicator /> : <View>{listFooter}</View>}
        onEndReached={loadMore}
        onEndReachedThreshold={1.5}
        windowSize={11}
        refreshControl={<RefreshControl onRefresh={refresh} refreshing={refreshing} />}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[kitStyles.column, styles.content, hasTop && styles.belowTop, contentEnd]}
      />
      {sheet}
    </Screen>
  );
}

type RowProps<Item> = { item: Item; draw: (item: Item) => ReactNode };

/** A component of its own, so that a row is drawn again only when its entry changes. */
function Row<Item>({ item, draw }: RowProps<Item>) {
  return (
    <RowIdContext value={keyOf(item)}>
      <View style={styles.row}>{draw(item)}</View>
    </RowIdContext>
  );
}

const keyOf = (item: unknown, index = 0) =>
  typeof item === 'object' && item !== null && 'id' in item ? String(item.id) : String(index);

const styles = StyleSheet.create({
  // The whole width scrolls, also beside the rows.
  screen: { maxWidth: '100%' },
  top: { gap: s.sm, paddingBottom: s.sm, paddingHorizontal: s.lg, paddingTop: s.md },
  header: { gap: s.md, paddingBottom: s.sm },
  count: { alignItems: 'center', flexDirection: 'row', gap: s.sm },
  content: { padding: s.lg },
  belowTop: { paddingTop: s.xs },
  row: { paddingBottom: s.sm },
});
