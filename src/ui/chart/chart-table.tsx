import { ScrollView, StyleSheet, Text, View } from '@/design-system';
import type { ChartData } from '@/domain';
import { fontSize, MAX_FONT_SCALE, s, theme } from '../constants';
import { type FormatValue, valueAt } from './drawing';
import { useColumnWidth } from './use-column-width';

export type ChartTableProps = { data: ChartData; formatValue: FormatValue };

export function ChartTable({ data: { labels, series }, formatValue }: ChartTableProps) {
  const columnWidth = useColumnWidth();
  const columns = series.map((one) => {
    const texts = labels.map((_, index) => formatValue(valueAt(one, index), one.key));
    const width = Math.max(110, columnWidth(texts, fontSize.sm) + 2 * s.sm);
    return { key: one.key, label: one.label, texts, width };
  });

  return (
    <ScrollView contentContainerStyle={table.content} horizontal>
      <View role="table" style={table.table}>
        <View role="row" style={table.row}>
          <Text
            maxFontSizeMultiplier={MAX_FONT_SCALE}
            role="columnheader"
            style={[table.cell, table.first, table.heading]}
          >
            Kalem
          </Text>
          {columns.map(({ key, label, width }) => (
            <Text
              key={key}
              maxFontSizeMultiplier={MAX_FONT_SCALE}
              role="columnheader"
              style={[table.cell, table.heading, table.right, { width }]}
            >
              {label}
            </Text>
          ))}
        </View>
        {labels.map((label, index) => (
          <View key={label} role="row" style={table.row}>
            <Text
              maxFontSizeMultiplier={MAX_FONT_SCALE}
              numberOfLines={2}
              role="rowheader"
              style={[table.cell, table.first]}
            >
              {label}
            </Text>
            {columns.map(({ key, texts, width }) => (
              <Text
                key={key}
                maxFontSizeMultiplier={MAX_FONT_SCALE}
                role="cell"
                style={[table.cell, table.right, { width }]}
              >
                {texts[index]}
              </Text>
            ))}
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

const table = StyleSheet.create({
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
