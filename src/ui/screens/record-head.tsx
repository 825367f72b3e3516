import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from '@/design-system';
import { fontSize, s, theme } from '../constants';
import { useKeyboardOpen, useLargeText } from '../device';
import { shrinkToFit } from '../platform';
import { kitStyles } from '../styles';
import { SpaceBetween } from '../text/texts';

export type RecordHeadProps = {
  /** The record's name. */
  title: string;
  /** A word or two on what it is, such as its code. */
  subtitle?: string;
  /** The figure that counts most. */
  amount?: string | null;
  /** The record's status. */
  badge?: ReactNode;
};

/**
 * Who or what a page is about, and what it comes to. It stays in sight while the page scrolls, but leaves its
 * room to the fields where large texts and the keyboard take most of the screen.
 */
export function RecordHead({ title, subtitle, amount, badge }: RecordHeadProps) {
  const hasLargeText = useLargeText();
  const isTyping = useKeyboardOpen();
  if (hasLargeText && isTyping) return null;
  const name = (
    <Text
      role="heading"
      numberOfLines={hasLargeText || !subtitle ? 3 : 2}
      maxFontSizeMultiplier={1.4}
      style={styles.title}
    >
      {title}
    </Text>
  );
  return (
    <View style={styles.head}>
      <View style={[kitStyles.column, styles.headContent]}>
        {subtitle && <SpaceBetween end={badge}>{subtitle}</SpaceBetween>}
        {badge && !subtitle ? <SpaceBetween end={badge}>{name}</SpaceBetween> : name}
        {amount ? (
          <Text {...shrinkToFit} maxFontSizeMultiplier={1.4} style={styles.amount}>
            {amount}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { backgroundColor: theme.surface, borderBottomColor: theme.border, borderBottomWidth: 1 },
  headContent: { gap: 2, paddingBottom: s.md, paddingHorizontal: s.lg },
  title: { color: theme.textPrimary, fontSize: fontSize.lg, fontWeight: 800, lineHeight: 24 },
  amount: {
    color: theme.textPrimary,
    fontSize: 28,
    fontVariant: ['tabular-nums'],
    fontWeight: 800,
    lineHeight: 34,
  },
});
