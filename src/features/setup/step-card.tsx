/*
 * Draws a step of the set-up guide as a card with a head that can be pressed. It keeps no state:
 * whether it is open comes from the parent, and a press is only passed on. Being finished, open or
 * optional decides the border, the mark and the colours together.
 */
import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import type { ReactNode } from 'react';
import { Badge, Pressable, StyleSheet, Text, useAccent, View, type ViewProps } from '@/design-system';
import type { SetupStep } from '@/shell/setup-status';
import { fontSize, kitStyles, s, theme } from '@/ui';

type StepCardProps = {
  step: SetupStep;
  /** Its place in the group, from 1. */
  position: number;
  /** The group's colour. */
  color: string;
  expanded: boolean;
  /**
   * Called on an open card as well as on a closed one, so the receiver has to tell opening from
   * closing.
   */
  onPress: () => void;
  /**
   * Set on the outermost view, so it is called again when the card grows or shrinks.
   */
  onLayout: ViewProps['onLayout'];
  /** What the step asks for, below its head. */
  children: ReactNode;
};

/** One step of the set-up: its head always, what it asks for while it is open. */
export function StepCard({ step, position, color, expanded, onPress, onLayout, children }: StepCardProps) {
  const { key, label, description, done, optional } = step;
  const { fill } = useAccent();
  // The first match wins. A finished step keeps the success colour even while it is open, and the
  // group's colour is left for a required step that is neither finished nor open.
  const edge = done ? theme.success : expanded ? fill : optional ? theme.borderStrong : color;
  const Chevron = expanded ? ChevronUp : ChevronDown;
  // `borderLeftColor` outranks `borderColor`, so a finished card that is open has the accent on
  // three sides and the success colour on the left. The children are mounted only while the card
  // is open, so closing it drops whatever state they hold themselves.
  return (
    <View
      onLayout={onLayout}
      style={[
        kitStyles.panel,
        styles.card,
        optional && !done && !expanded && styles.optional,
        done && styles.done,
        expanded && { borderColor: fill },
        { borderLeftColor: edge },
      ]}
      testID={`setup-step-${key}`}
    >
      <Pressable
        role="button"
        aria-label={done ? `${label}, tamamlandı` : label}
        aria-expanded={expanded}
        onPress={onPress}
        style={styles.head}
      >
        <View style={[styles.dot, { borderColor: edge }, done && { backgroundColor: edge }]}>
          {done ? (
            <Check size={16} color={theme.textOnBrand} strokeWidth={3} />
          ) : (
            <Text allowFontScaling={false} style={[styles.position, { color: theme.textPrimary }]}>
              {position}
            </Text>
          )}
        </View>
        <View style={kitStyles.flex}>
          <View style={styles.title}>
            <Text style={kitStyles.strong}>{label}</Text>
            {done && <Text style={styles.doneTag}>Tamamlandı</Text>}
            {optional && <Badge label="Opsiyonel" tone="neutral" />}
          </View>
          <Text style={[kitStyles.muted, done && { color: theme.successStrong }]}>{description}</Text>
        </View>
        <Chevron size={20} color={theme.textSecondary} />
      </Pressable>
      {expanded && <View style={styles.content}>{children}</View>}
    </View>
  );
}

/**
 * The dot is a circle because its radius of 14 is half of 28. As that size is fixed, the number
 * inside doesn't grow with the system's font size. The card has no padding, since the head brings
 * its own and can then be pressed up to the edge. The content has none at the top, where the
 * head's already leaves the gap.
 */
const styles = StyleSheet.create({
  card: { borderColor: theme.border, borderLeftWidth: 4, borderWidth: 1, gap: 0, padding: 0 },
  done: { backgroundColor: theme.successBg },
  optional: { borderStyle: 'dashed' },
  head: { alignItems: 'center', flexDirection: 'row', gap: s.md, padding: s.md },
  dot: {
    alignItems: 'center',
    borderRadius: 14,
    borderWidth: 2,
    height: 28,
    justifyContent: 'center',
    width: 28,
  },
  position: { fontSize: fontSize.sm, fontWeight: 700 },
  title: { alignItems: 'center', columnGap: s.sm, flexDirection: 'row', flexWrap: 'wrap' },
  doneTag: { color: theme.successStrong, fontSize: fontSize.xs, fontWeight: 700 },
  content: { gap: s.md, padding: s.md, paddingTop: 0 },
});
