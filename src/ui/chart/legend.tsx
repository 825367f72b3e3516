import { StyleSheet, Text, View } from '@/design-system';
import { fontSize, s, theme } from '../constants';

type LegendProps = {
  entries: readonly { key: string; label: string; color: string; value?: string }[];
};

export function Legend({ entries }: LegendProps) {
  return (
    <View style={styles.list}>
      {entries.map(({ key, label, color, value }) => (
        <View key={key} style={styles.entry}>
          <Swatch color={color} />
          <Text numberOfLines={1} style={styles.label}>
            {label}
          </Text>
          {value ? <Text style={styles.value}>{value}</Text> : null}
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
  label: { color: theme.textPrimary, flex: 1, fontSize: fontSize.sm },
  value: { color: theme.textSecondary, fontSize: fontSize.sm, fontVariant: ['tabular-nums'] },
});
