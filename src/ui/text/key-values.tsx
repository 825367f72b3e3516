import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from '@/design-system';
import { s } from '../constants';
import { useLargeText, useWideWindow } from '../device';
import { kitStyles } from '../styles';

export type KeyValuesProps = {
  /** By their labels; one without a value is left out. */
  values: Readonly<Record<string, ReactNode>>;
};

/** What is known of a record, one line each, or two columns of them. The values can be copied into another app. */
export function KeyValues({ values }: KeyValuesProps) {
  const isWide = useWideWindow();
  const facts = Object.entries(values).flatMap(([label, value]) =>
    value || value === 0 ? <KeyValue key={label} label={label} value={value} /> : [],
  );
  return isWide && facts.length > 0 ? <View style={styles.columns}>{facts}</View> : facts;
}

type KeyValueProps = {
  label: string;
  /** A text or number, or an element such as a badge. */
  value: ReactNode;
  emphasize?: boolean;
  /** Stands under the amounts that it sums up, also on a wide window. */
  sum?: boolean;
};

/** A value of more characters takes several lines, which are read from their left edge. */
const SHORT = 120;

export function KeyValue({ label, value, emphasize = false, sum = false }: KeyValueProps) {
  const wraps = useLargeText();
  const isLong = String(value).length > SHORT;
  const isHalf = useWideWindow() && !isLong;
  return (
    <View
      accessible
      aria-label={typeof value === 'string' ? `${label}: ${value}` : undefined}
      style={[kitStyles.kv, wraps && styles.wraps, isHalf && [styles.half, sum && styles.sum]]}
    >
      <Text style={[kitStyles.kvLabel, wraps && styles.wrapsLabel]}>{label}</Text>
      {typeof value === 'string' || typeof value === 'number' ? (
        <Text
          selectable
          style={[kitStyles.kvValue, emphasize && kitStyles.kvValueStrong, isLong && { textAlign: 'left' }]}
        >
          {value}
        </Text>
      ) : (
        value
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: s.sm },
  // On a wide window a value stands no further from its label than on a phone.
  half: { width: '47%' },
  sum: { alignSelf: 'flex-end' },
  // With large texts a value that has no room beside its label moves below it, still at the right.
  wraps: { columnGap: s.md, flexWrap: 'wrap', justifyContent: 'flex-end', rowGap: 0 },
  wrapsLabel: { flexGrow: 1, maxWidth: '100%' },
});
