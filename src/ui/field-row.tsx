import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from '@/design-system';
import { styles } from './styles';

/** Short fields side by side. */
export const FieldRow = ({ children }: { children: ReactNode }) => (
  <View style={[styles.row, own.row]}>
    {Children.map(children, (field) => (
      <View style={styles.flex}>{field}</View>
    ))}
  </View>
);

// A field with a message below it must not push the others down.
const own = StyleSheet.create({ row: { alignItems: 'flex-start' } });
