import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from '@/design-system';
import { styles } from './styles';

export type ButtonRowProps = { children: ReactNode };

/** Buttons that share the width evenly, no more than three on a line. */
export function ButtonRow({ children }: ButtonRowProps) {
  return (
    <View style={styles.wrapRow}>
      {Children.map(Children.toArray(children), (button) => (
        <View style={own.cell}>{button}</View>
      ))}
    </View>
  );
}

const own = StyleSheet.create({ cell: { flexBasis: '30%', flexGrow: 1 } });
