import type { ReactNode } from 'react';
import { View } from '@/design-system';
import { mutedText } from './muted';
import { styles } from './styles';

export type SplitLineProps = {
  children: ReactNode;
  /** Stands at the right end. Plain texts on either side are muted. */
  end: ReactNode;
};

/** A line of a card that says two things, such as a telephone number and an amount. */
export function SplitLine({ children, end }: SplitLineProps) {
  return (
    <View style={styles.row}>
      <View style={styles.flex}>{mutedText(children)}</View>
      {mutedText(end)}
    </View>
  );
}
