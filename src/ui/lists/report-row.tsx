import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { s, theme } from '../constants';
import { kitStyles, useLeadStyle } from '../styles';
import { Muted } from '../text/texts';

export type ReportRowProps = {
  title: string;
  subtitle?: string;
  /** The one figure that the line is about: stands at the right of the title. */
  amount?: string;
  /** What stands below the title, each with its label. */
  values?: readonly (readonly [label: string, value: string])[];
  /** Stands at the right of the title, such as a status. */
  badge?: ReactNode;
  strong?: boolean;
  /** How many steps the row is indented. */
  indent?: number;
  tone?: 'error' | 'success' | 'muted';
  /** Opens the record that the line is about. */
  onPress?: () => void;
};

/** What a report's columns say of a line. A lone figure needs no name. */
export const reportFigures = (values: NonNullable<ReportRowProps['values']>) =>
  values.length === 1 ? { amount: values[0]?.[1] } : { values };

/** One line of a report or a statement. */
export function ReportRow({
  title,
  subtitle,
  amount,
  values = [],
  badge,
  strong = false,
  indent = 0,
  tone,
  onPress,
}: ReportRowProps) {
  const color = tone ? toneColors[tone] : theme.textPrimary;
  const lead = useLeadStyle();
  const textStyle = [kitStyles.body, { color }, strong && styles.strong];
  const content = (
    <>
      <View style={[kitStyles.splitRow, kitStyles.onFirstLine]}>
        <Text style={[textStyle, lead]}>{title}</Text>
        {amount ? <Text style={[textStyle, styles.value]}>{amount}</Text> : null}
        {badge}
      </View>
      {subtitle ? <Muted>{subtitle}</Muted> : null}
      {values.map(([label, value]) => (
        <View key={label} style={styles.line}>
          <View style={styles.label}>
            <Muted>{label}</Muted>
          </View>
          <Text style={[textStyle, styles.value]}>{value}</Text>
        </View>
      ))}
    </>
  );
  const blockStyle = [styles.block, { paddingLeft: indent * s.md }];
  if (!onPress) {
    return (
      <View accessible style={blockStyle}>
        {content}
      </View>
    );
  }
  return (
    <Pressable role="link" onPress={onPress} style={({ pressed }) => [blockStyle, pressed && styles.pressed]}>
      {content}
    </Pressable>
  );
}

const toneColors = { error: theme.error, success: theme.success, muted: theme.textSecondary };

const styles = StyleSheet.create({
  block: { paddingVertical: 4, gap: 2, borderBottomWidth: 1, borderBottomColor: theme.border },
  pressed: { opacity: 0.6 },
  // A value that has no room beside its label moves below it, still at the right.
  line: { columnGap: s.md, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end' },
  label: { flexGrow: 1, flexShrink: 1 },
  value: { flexShrink: 1, textAlign: 'right', fontWeight: 600, fontVariant: ['tabular-nums'] },
  strong: { fontWeight: 700 },
});
