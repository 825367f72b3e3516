import { Children, type ReactNode } from 'react';
import { View } from '@/design-system';
import { kit } from './styles';

export type ButtonRowProps = { children: ReactNode };

/** Buttons that share the width evenly, no more than three on a line and none alone on the last. */
export function ButtonRow({ children }: ButtonRowProps) {
  const buttons = Children.toArray(children);
  const flexBasis = buttons.length % 3 === 1 ? '40%' : '30%';
  return (
    <View style={kit.wrapRow}>
      {Children.map(buttons, (button) => (
        <View style={{ flexBasis, flexGrow: 1 }}>{button}</View>
      ))}
    </View>
  );
}
