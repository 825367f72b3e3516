import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from '@/design-system';
import { kit } from '../styles';

/** Short fields side by side. */
export const FieldRow = ({ children }: { children: ReactNode }) => (
  <View style={[kit.row, styles.row]}>
    {Children.map(children, (field) => field && <View style={kit.flex}>{field}</View>)}
  </View>
);

// A field with a message below it must not push the others down.
const styles = StyleSheet.create({ row: { alignItems: 'flex-start' } });
