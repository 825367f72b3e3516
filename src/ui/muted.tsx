import type { ReactNode } from 'react';
import { Text } from '@/design-system';
import { MAX_FONT_SCALE } from './constants';
import { kit } from './styles';

export function Muted({ children }: { children: ReactNode }) {
  return (
    <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.muted}>
      {children}
    </Text>
  );
}

/** A text as a card shows it; anything else stays as it is. */
export const mutedText = (content: ReactNode) =>
  typeof content === 'string' && content ? <Muted>{content}</Muted> : content;
