import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from '@/design-system';
import { s } from '../constants';
import { useLargeText } from '../device';
import { kitStyles } from '../styles';

/** Short fields side by side, or one below the other where large texts leave them no room. */
export function FieldRow({ children }: { children: ReactNode }) {
  const stacked = useLargeText();
  return (
    <View style={stacked ? styles.column : [kitStyles.row, styles.row]}>
      {Children.map(children, (field) => field && <View style={!stacked && kitStyles.flex}>{field}</View>)}
    </View>
  );
}

const styles = StyleSheet.create({
  // A field with a message below it must not push the others down.
  row: { alignItems: 'flex-start' },
  column: { gap: s.md },
});
