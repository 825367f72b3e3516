/*
 * Shows a chart's figures as a table that scrolls sideways, with a row for each label and a column
 * for each series. All texts are formatted before anything is drawn, because a column's width
 * depends on its longest text. The header and the rows then use the same prepared columns, which
 * keeps them in line.
 */
import { ScrollView, StyleSheet, Text, View } from '@/design-system';
import type { ChartData } from '@/domain';
import { fontSize, s, theme } from '../constants';
import { useLargeText } from '../device';
import { type FormatValue, valueAt } from './drawing';
import { useColumnWidth } from './use-column-width';

type ChartTableProps = { data: ChartData; formatValue: FormatValue };

export function ChartTable({ data: { labels, series }, formatValue }: ChartTableProps) {
  const columnWidth = useColumnWidth();
  // With large text a label may take as many lines as it needs; undefined lifts the limit of two.
  const labelLines = useLargeText() ? undefined : 2;
  const columns = series.map((one) => {
    const texts = labels.map((_, index) => formatValue(valueAt(one, index), one.key));
    // The padding on both sides is added because a width in React Native includes it. A measured
    // 120 with a padding of 8 would give 136, while short numbers get 110. The header's own text
    // is not measured and wraps if it is longer.
    const width = Math.max(110, columnWidth(texts, fontSize.sm) + 2 * s.sm);
    return { key: one.key, label: one.label, texts, width };
  });

  return (
    <ScrollView contentContainerStyle={styles.content} horizontal>
      <View role="table" style={styles.table}>
        <View role="row" style={styles.row}>
          <Text role="columnheader" style={[styles.cell, styles.first, styles.heading]}>
            Kalem
          </Text>
          {columns.map(({ key, label, width }) => (
            <Text
              key={key}
              role="columnheader"
              style={[styles.cell, styles.heading, styles.right, { width }]}
            >
              {label}
            </Text>
          ))}
        </View>
        {labels.map((label, index) => (
          <View key={label} role="row" style={styles.row}>
            <Text numberOfLines={labelLines} role="rowheader" style={[styles.cell, styles.first]}>
              {label}
            </Text>
            {columns.map(({ key, texts, width }) => (
              <Text key={key} role="cell" style={[styles.cell, styles.right, { width }]}>
                {texts[index]}
              </Text>
            ))}
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

/**
 * Cells grow to fill a wide screen. Rows stay aligned because their cells have the same widths and
 * so share the spare room alike.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  table: { flexGrow: 1 },
  row: { borderBottomColor: theme.border, borderBottomWidth: 1, flexDirection: 'row' },
  cell: {
    color: theme.textPrimary,
    flexGrow: 1,
    fontSize: fontSize.sm,
    paddingHorizontal: s.sm,
    paddingVertical: 6,
  },
  first: { width: 140 },
  heading: { color: theme.textSecondary, fontSize: fontSize.xs },
  right: { fontVariant: ['tabular-nums'], textAlign: 'right' },
});
