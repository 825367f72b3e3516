/*
 * Draws a chart as horizontal bars built from plain views, a block for each label with a bar for
 * each series. One scale is worked out from the values of all series, so bars can be compared
 * across the whole chart. Formatted values stand to the right in a column of fixed width, which
 * leaves every track equally long.
 */
import { StyleSheet, Text, View } from '@/design-system';
import { fontSize, s, theme } from '../constants';
import { type DrawingProps, valueAt } from './drawing';
import { Legend } from './legend';
import { useColumnWidth } from './use-column-width';

export function HorizontalBars({ data: { labels, series }, colorOf, formatValue }: DrawingProps) {
  const columnWidth = useColumnWidth();
  const texts = series.flatMap(({ key, values }) => values.map((value) => formatValue(value, key)));
  const widestText = columnWidth(texts, fontSize.xs);
  const valueWidth = Math.max(86, widestText);

  const values = series.flatMap((one) => one.values);
  // Zero always belongs to the range, so bars start from it even when all values are positive or
  // all are negative.
  const min = Math.min(0, ...values);
  // When all values are zero the range would be 0 and the percentages NaN, so 1 takes its place.
  const range = Math.max(0, ...values) - min || 1;
  const percent = (length: number) => `${(length / range) * 100}%` as const;

  return (
    <View style={styles.list}>
      {series.length > 1 && (
        <Legend entries={series.map(({ key, label }, index) => ({ key, label, color: colorOf(index) }))} />
      )}
      {labels.map((label, index) => (
        <View key={label} style={styles.block}>
          <Text numberOfLines={2} style={styles.label}>
            {label}
          </Text>
          {series.map((one, place) => {
            const value = valueAt(one, index);
            // A negative bar ends at zero and a positive one begins there. With values from -20 to
            // 80 the range is 100: -20 starts at 0% and is 20% wide, 80 starts at 20% and is 80%
            // wide.
            const bar = {
              backgroundColor: colorOf(place),
              left: percent(Math.min(0, value) - min),
              width: percent(Math.abs(value)),
            };
            return (
              <View key={one.key} style={styles.row}>
                <View style={styles.track}>
                  <View style={[styles.bar, bar]} />
                </View>
                <Text style={[styles.value, { width: valueWidth }]}>{formatValue(value, one.key)}</Text>
              </View>
            );
          })}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: s.sm },
  block: { gap: 3 },
  label: { color: theme.textPrimary, fontSize: fontSize.sm },
  row: { alignItems: 'center', flexDirection: 'row', gap: s.xs },
  track: { backgroundColor: theme.background, borderRadius: 4, flex: 1, height: 10, overflow: 'hidden' },
  bar: { borderRadius: 4, height: 10, minWidth: '0.8%', position: 'absolute' },
  value: {
    color: theme.textSecondary,
    fontSize: fontSize.xs,
    fontVariant: ['tabular-nums'],
    textAlign: 'right',
  },
});
