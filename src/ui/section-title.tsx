/*
 * Draws the heading of a section, with room for an action at its end.
 */
import type { ReactNode } from 'react';
import { Text, View } from '@/design-system';
import { MAX_FONT_SCALE } from './constants';
import { kit } from './styles';

export type SectionTitleProps = {
  children: ReactNode;
  /** Stands at the right end, as a rule a small button. */
  action?: ReactNode;
};

export function SectionTitle({ children, action }: SectionTitleProps) {
  // `action` stands outside the heading's `Text`, so a button there stays a control of its own and
  // isn't held to the heading's font limit.
  return (
    <View style={kit.sectionTitleRow}>
      <View style={kit.sectionTitleLead}>
        <Text role="heading" style={kit.sectionTitle} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {children}
        </Text>
      </View>
      {action}
    </View>
  );
}
