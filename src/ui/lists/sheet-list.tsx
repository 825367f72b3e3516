import type { ReactNode } from 'react';
import { FlatList, StyleSheet, View } from '@/design-system';
import { s } from '../constants';

type SheetListProps<Item> = {
  items: readonly Item[] | undefined;
  /** Stands above the rows, and scrolls with them. */
  header?: ReactNode;
  /** What stands in place of the rows while there are none. */
  empty: ReactNode;
  /** Draws one row, as a rule a `LinkRow`. */
  children: (item: Item) => ReactNode;
};

/**
 * What a search in a `BottomSheet` has found, for a sheet that doesn't scroll itself. It keeps its
 * height whatever that is, so that the field above stays where it is.
 */
export function SheetList<Item extends { id: string }>({
  items,
  header,
  empty,
  children,
}: SheetListProps<Item>) {
  return (
    <FlatList
      data={items}
      keyExtractor={({ id }) => id}
      keyboardShouldPersistTaps="handled"
      ListHeaderComponent={header ? <View style={styles.row}>{header}</View> : null}
      ListEmptyComponent={<View style={styles.row}>{empty}</View>}
      renderItem={({ item }) => <View style={styles.row}>{children(item)}</View>}
      style={styles.list}
    />
  );
}

const styles = StyleSheet.create({
  // The list reaches to the sheet's edges, so that nothing in it is cut off at the sides.
  list: { flexGrow: 0, flexShrink: 1, height: 420, marginHorizontal: -s.lg },
  row: { paddingBottom: s.sm, paddingHorizontal: s.lg },
});
