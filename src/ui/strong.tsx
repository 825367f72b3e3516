import type { ReactNode } from 'react';
import { Text } from '@/design-system';
import { MAX_FONT_SCALE } from './constants';
import { kit } from './styles';

/** What counts on a card beside its title, such as its amount. */
export function Strong({ children }: { children: ReactNode }) {
  return (
    <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.strong}>
      {children}
    </Text>
  );
}
