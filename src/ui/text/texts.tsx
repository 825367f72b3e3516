import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { MIN_TOUCH, paragraph, theme } from '../constants';
import { kitStyles, useLeadStyle } from '../styles';

export function Muted({ children }: { children: ReactNode }) {
  return <Text style={kitStyles.muted}>{children}</Text>;
}

/** What a list is for, for those who wonder: two lines until it is pressed. */
export function Explanation({ children }: { children: string }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Pressable
      role="button"
      aria-expanded={isOpen}
      aria-label={children}
      onPress={() => setOpen(!isOpen)}
      style={styles.explanation}
    >
      <Text numberOfLines={isOpen ? undefined : 2} style={kitStyles.muted}>
        {children}
      </Text>
    </Pressable>
  );
}

/** A text as a card shows it; anything else stays as it is. */
export const mutedText = (content: ReactNode) =>
  typeof content === 'string' ? content ? <Muted>{content}</Muted> : null : content;

/** What counts on a card beside its title, such as its amount. */
export function Strong({ children }: { children: ReactNode }) {
  return <Text style={kitStyles.strong}>{children}</Text>;
}

type SelectableTextProps = {
  /** For an address or the like, which is copied rather than read. */
  small?: boolean;
  children: string;
};

/** A text that can be copied into another app. */
export const SelectableText = ({ small = false, children }: SelectableTextProps) => (
  <Text selectable style={[kitStyles.body, small && styles.small]}>
    {children}
  </Text>
);

type HighlightProps = {
  /** Needs attention, such as a date that has passed. */
  error?: boolean;
  warning?: boolean;
  success?: boolean;
  /** Counts no longer, such as a payment that was taken back. */
  struck?: boolean;
  children: string;
};

/** Makes a title, or a part of a text, stand out where something is the matter with it. */
export function Highlight({ error, warning, success, struck, children }: HighlightProps) {
  return (
    <Text
      style={[
        warning && styles.warning,
        error && styles.error,
        success && styles.success,
        struck && styles.struck,
      ]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  explanation: { justifyContent: 'center', minHeight: MIN_TOUCH },
  small: paragraph('xs'),
  error: { color: theme.errorStrong },
  warning: { color: theme.warningStrong },
  success: { color: theme.successStrong },
  struck: { textDecorationLine: 'line-through' },
});

type SectionTitleProps = {
  children: ReactNode;
  /** Stands at the right end, as a rule a small button. */
  action?: ReactNode;
};

export function SectionTitle({ children, action }: SectionTitleProps) {
  return (
    <View style={kitStyles.sectionTitleRow}>
      <View style={kitStyles.sectionTitleLead}>
        <Text role="heading" style={kitStyles.sectionTitle}>
          {children}
        </Text>
      </View>
      {action}
    </View>
  );
}

type SpaceBetweenProps = {
  children: ReactNode;
  /** Stands at the right end. Plain texts on either side are muted. */
  end: ReactNode;
};

/** A line of a card that says two things, such as a telephone number and an amount. */
export function SpaceBetween({ children, end }: SpaceBetweenProps) {
  return (
    <View style={kitStyles.splitRow}>
      <View style={useLeadStyle()}>{mutedText(children)}</View>
      {mutedText(end)}
    </View>
  );
}
