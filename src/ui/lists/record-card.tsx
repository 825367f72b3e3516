import { Children, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { MAX_FONT_SCALE, s, theme } from '../constants';
import { kit } from '../styles';
import { mutedText } from '../text/texts';

export type RecordCardProps = {
  title: ReactNode;
  /** Stands at the right of the title. */
  badge?: ReactNode;
  /** Stand below the title; texts are muted, and what is missing takes no room. */
  lines?: readonly ReactNode[];
  onPress?: () => void;
  onLongPress?: () => void;
  /** What a long press does, for screen readers. */
  longPressHint?: string;
  /** Whether the card is among those that the user has picked out. */
  selected?: boolean;
  /** Whether the record has had its day, like an archived file. */
  dimmed?: boolean;
  /** How many steps the card is indented, for records that form a tree. */
  indent?: number;
  /** Buttons, or whatever else belongs to the record but isn't pressed with it. */
  children?: ReactNode;
  testID?: string;
};

/** A record in a list, with as many lines and buttons as it needs. */
export function RecordCard({
  title,
  badge,
  lines = [],
  onPress,
  onLongPress,
  longPressHint,
  selected = false,
  dimmed = false,
  indent = 0,
  children,
  testID,
}: RecordCardProps) {
  const summary = (
    <>
      <View style={styles.head}>
        <Text style={[kit.strong, styles.title]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {title}
        </Text>
        {badge}
      </View>
      {Children.map(lines, mutedText)}
    </>
  );
  const summaryStyle = [styles.summary, dimmed && styles.dimmed];
  const actions = Children.toArray(children);
  return (
    <View
      style={[kit.panel, styles.card, selected && styles.selected, { marginLeft: indent * s.md }]}
      testID={testID}
    >
      {onPress ? (
        <Pressable
          role="button"
          aria-selected={selected}
          accessibilityHint={longPressHint}
          android_ripple={{ color: theme.border }}
          onPress={onPress}
          onLongPress={onLongPress}
          style={summaryStyle}
        >
          {summary}
        </Pressable>
      ) : (
        <View style={summaryStyle}>{summary}</View>
      )}
      {actions.length > 0 && <View style={styles.actions}>{actions}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 0, overflow: 'hidden', padding: 0 },
  // The border lies within the card, so that nothing moves as it comes and goes.
  selected: { outlineColor: theme.primary, outlineOffset: -2, outlineStyle: 'solid', outlineWidth: 2 },
  dimmed: { opacity: 0.6 },
  summary: { borderRadius: 16, gap: 2, outlineOffset: -2, paddingHorizontal: s.lg, paddingVertical: s.md },
  head: { alignItems: 'center', flexDirection: 'row', gap: s.sm },
  title: { flex: 1 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: s.sm,
    paddingBottom: s.md,
    paddingHorizontal: s.lg,
  },
});
