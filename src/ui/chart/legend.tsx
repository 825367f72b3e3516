/*
 * Lists what the colours of a drawing stand for, one line for each entry with a swatch, a label
 * and, where given, a value. Bars pass their series without values, while a pie passes its slices
 * with amount and share.
 */
import { StyleSheet, Text, View } from '@/design-system';
import { fontSize, s, theme } from '../constants';
import { useLargeText } from '../device';
import { kitStyles, useLeadStyle } from '../styles';

type LegendProps = {
  /**
   * The key must be unique within the list. A missing or empty value draws no text at all.
   */
  entries: readonly { key: string; label: string; color: string; value?: string }[];
};

export function Legend({ entries }: LegendProps) {
  // Large text gets a second line, so that less of a long label is cut off.
  const hasLargeText = useLargeText();
  const lead = useLeadStyle();
  return (
    <View style={styles.list}>
      {entries.map(({ key, label, color, value }) => (
        <View key={key} style={styles.entry}>
          <Swatch color={color} />
          <View style={[kitStyles.splitRow, kitStyles.flex]}>
            <Text numberOfLines={hasLargeText ? 2 : 1} style={[styles.label, lead]}>
              {label}
            </Text>
            {value ? <Text style={styles.value}>{value}</Text> : null}
          </View>
        </View>
      ))}
    </View>
  );
}

export const Swatch = ({ color }: { color: string }) => (
  <View style={[styles.swatch, { backgroundColor: color }]} />
);

const styles = StyleSheet.create({
  list: { alignSelf: 'stretch', gap: s.xs },
  entry: { alignItems: 'center', flexDirection: 'row', gap: s.xs },
  swatch: { borderRadius: 2, height: 10, width: 10 },
  label: { color: theme.textPrimary, fontSize: fontSize.sm },
  value: { color: theme.textSecondary, fontSize: fontSize.sm, fontVariant: ['tabular-nums'] },
});
