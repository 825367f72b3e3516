import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { MIN_TOUCH, s, theme } from '../constants';
import { kitStyles } from '../styles';
import { Muted } from '../text/texts';

type FoldedFieldsProps = {
  title: string;
  /** What the fields hold at the moment, so that nobody opens them just to look. */
  holds: string;
  /** The errors of the fields: one of them opens the part. */
  errors?: readonly (string | null | undefined)[];
  children: ReactNode;
};

/** Fields that are left alone most of the time, behind one row. */
export function FoldedFields({ title, holds, errors = [], children }: FoldedFieldsProps) {
  const [isOpen, setOpen] = useState(false);
  const isRefused = errors.some(Boolean);
  const [wasRefused, setRefused] = useState(isRefused);
  if (isRefused !== wasRefused) {
    setRefused(isRefused);
    // What has been put right stays open, as the user is at it.
    if (isRefused) setOpen(true);
  }
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  return (
    <View style={[kitStyles.panel, styles.panel]}>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        aria-label={holds ? `${title}: ${holds}` : title}
        android_ripple={{ color: theme.border }}
        onPress={() => setOpen(!isOpen)}
        style={[kitStyles.row, styles.head]}
      >
        <View style={kitStyles.flex}>
          <Text style={kitStyles.strong}>{title}</Text>
          {!isOpen && holds ? <Muted>{holds}</Muted> : null}
        </View>
        <Chevron size={18} color={theme.textSecondary} />
      </Pressable>
      {isOpen && <View style={styles.fields}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 0, overflow: 'hidden', padding: 0 },
  head: { minHeight: MIN_TOUCH + s.sm, paddingHorizontal: s.lg, paddingVertical: s.sm },
  fields: { gap: s.md, paddingBottom: s.lg, paddingHorizontal: s.lg },
});
