/*
 * Lays a report out as a table that scrolls sideways as a whole and up and down below a fixed
 * heading. Widths are worked out once per column and shared by the heading and the rows, which
 * keeps the columns straight. `LongScroll` gets only the number and the height of the rows and
 * asks for them by index, so text is formatted just for the rows that are drawn. This rests on
 * every row having exactly the same height.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from '@/design-system';
import type { ReportColumn, ReportResult } from '@/domain';
import { fontSize, formatReportCell, MAX_FONT_SCALE, Panel, s, theme, useColumnWidth } from '@/ui';

type Row = ReportResult['rows'][number];

/**
 * Columns of these types are aligned right and show an empty cell as zero, unless they come first:
 * the first column names the row.
 */
const NUMERIC: readonly ReportColumn['type'][] = ['money', 'quantity', 'number', 'percent'];
const isNumeric = ({ type }: ReportColumn) => NUMERIC.includes(type);

/** An empty cell among numbers counts as none of what they measure. */
const valueIn = (row: Row, { key }: ReportColumn) =>
  Number.isFinite(Number(row[key])) ? Number(row[key]) : 0;

const MIN_COLUMN = 96;
const MAX_COLUMN = 220;
const ROW_HEIGHT = 40;

/** The rows of a report in straight columns. However many there are, only those in sight are drawn. */
export function ReportTable({ result: { columns, rows, currency } }: { result: ReportResult }) {
  const { height, fontScale } = useWindowDimensions();
  const columnWidth = useColumnWidth();
  // Grows with the user's font size up to the cap but never shrinks: a scale of 0.8 still gives
  // 40, and 1.2 gives 48 if the cap allows it. It is rounded because places in the list are
  // multiples of it.
  const rowHeight = Math.round(ROW_HEIGHT * Math.max(1, Math.min(fontScale, MAX_FONT_SCALE)));

  // The number is wrapped in a small row of its own, so that null, blank or unreadable text is
  // formatted as 0 and not as an empty cell.
  const textOf = (row: Row, column: ReportColumn, isFirst: boolean) =>
    isNumeric(column) && !isFirst
      ? formatReportCell(column, { value: valueIn(row, column) }, 'value', currency)
      : formatReportCell(column, row, column.key, currency);
  const table = columns.map((column, index) => {
    const isFirst = index === 0;
    // Only the longest value and the heading are measured. The padding on both sides is added
    // before the limits apply, and text that is still too wide is cut to one line.
    const longest = longestIn(rows, column.key);
    const texts = [longest ? textOf(longest, column, isFirst) : '', isFirst ? 'Kalem' : column.label];
    const width = Math.min(MAX_COLUMN, Math.max(MIN_COLUMN, columnWidth(texts, fontSize.sm) + 2 * s.sm));
    return {
      key: column.key,
      label: isFirst ? 'Kalem' : column.label,
      style: [styles.cell, { width }, isNumeric(column) && !isFirst && styles.number],
      textOf: (row: Row) => textOf(row, column, isFirst),
    };
  });

  return (
    <Panel style={styles.panel}>
      <ScrollView horizontal contentContainerStyle={styles.content}>
        <View role="table" style={styles.table}>
          <View role="row" style={[styles.row, { height: rowHeight }]}>
            {table.map(({ key, label, style }) => (
              <Text key={key} role="columnheader" numberOfLines={1} style={[style, styles.heading]}>
                {label}
              </Text>
            ))}
          </View>
          <LongScroll count={rows.length} rowHeight={rowHeight} maxHeight={Math.round(0.7 * height)}>
            {(index) => (
              <View key={index} role="row" style={[styles.row, { height: rowHeight }]}>
                {table.map(({ key, style, textOf }) => (
                  <Text key={key} role="cell" numberOfLines={1} style={style}>
                    {textOf(rows[index] ?? {})}
                  </Text>
                ))}
              </View>
            )}
          </LongScroll>
        </View>
      </ScrollView>
    </Panel>
  );
}

type LongScrollProps = {
  count: number;
  rowHeight: number;
  maxHeight: number;
  /**
   * Must return an element with a key that is exactly `rowHeight` high.
   */
  children: (index: number) => ReactNode;
};

/**
 * Rows of one height, of which those in sight are drawn, and a screenful or two on either side. A
 * `FlatList` wouldn't scroll by itself on a screen that is one already.
 */
function LongScroll({ count, rowHeight, maxHeight, children }: LongScrollProps) {
  const visible = Math.ceil(maxHeight / rowHeight);
  // Holds whole screenfuls and not the offset, so scrolling within one leaves the state as it is.
  const [screenful, setScreenful] = useState(0);
  // With 14 rows to a screenful and the state at 2, drawing starts at row 14 and ends before row
  // 70, while rows from 28 on are in sight. The padding above stands in for the 14 rows that are
  // skipped. Near the end `count` cuts the number short, and it can't fall below zero if the list
  // has become shorter.
  const first = Math.max(0, (screenful - 1) * visible);
  const drawn = Math.max(0, Math.min(count, (screenful + 3) * visible) - first);
  return (
    <ScrollView
      nestedScrollEnabled
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) =>
        setScreenful(Math.floor(nativeEvent.contentOffset.y / rowHeight / visible))
      }
      style={{ height: Math.min(count * rowHeight, maxHeight) }}
    >
      <View style={{ height: count * rowHeight, paddingTop: first * rowHeight }}>
        {Array.from({ length: drawn }, (_, place) => children(first + place))}
      </View>
    </ScrollView>
  );
}

/** The row whose value is written longest: writing thousands of them out to measure them would take too long. */
function longestIn(rows: readonly Row[], key: string): Row | undefined {
  // Compares the raw values and not the formatted ones. The first of equals is kept, and without
  // rows the answer is undefined.
  let longest = rows[0];
  for (const row of rows)
    if (String(row[key] ?? '').length > String(longest?.[key] ?? '').length) longest = row;
  return longest;
}

/**
 * Cells grow to share spare width. Heading and rows do so alike, as they start from the same
 * widths.
 */
const styles = StyleSheet.create({
  panel: { padding: 0, overflow: 'hidden' },
  content: { flexGrow: 1 },
  table: { flexGrow: 1, paddingHorizontal: s.sm },
  row: { alignItems: 'center', borderBottomColor: theme.border, borderBottomWidth: 1, flexDirection: 'row' },
  cell: { color: theme.textPrimary, flexGrow: 1, fontSize: fontSize.sm, paddingHorizontal: s.sm },
  number: { fontVariant: ['tabular-nums'], textAlign: 'right' },
  heading: { color: theme.textSecondary, fontSize: fontSize.xs },
});
