import type { ReactNode } from 'react';
import { View } from '@/design-system';
import { mutedText } from './muted';
import { kit } from './styles';

export type SplitLineProps = {
  children: ReactNode;
  /** Stands at the right end. Plain texts on either side are muted. */
  end: ReactNode;
};

/** A line of a card that says two things, such as a telephone number and an amount. */
export function SpaceBetween({ children, end }: SplitLineProps) {
  return (
    <View style={kit.row}>
      <View style={kit.flex}>{mutedText(children)}</View>
      {mutedText(end)}
    </View>
  );
}
