import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { fontSize, s, theme } from '../constants';
import { kitStyles, useLeadStyle } from '../styles';
import { Muted, SpaceBetween } from '../text/texts';

type Figure = readonly [label: string, value: string];

export type ReportRowProps = {
  title: string;
  subtitle?: string;
  /** The figure that the line is about, with its label where that tells more: stands at the right of the title. */
  amount?: string | Figure;
  /** What stands below the title, each with its label. One alone stands at the right of the title. */
  values?: readonly Figure[];
  /** Stands at the right of the title, such as a status. */
  badge?: ReactNode;
  strong?: boolean;
  /** How many steps the row is indented. */
  indent?: number;
  tone?: 'error' | 'success' | 'muted';
  /** Opens the record that the line is about. */
  onPress?: () => void;
};

/** A label of more characters stands below its figure, so that the figure keeps its place beside the title. */
const SHORT = 12;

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
  const isAlone = !amount && values.length === 1;
  const lead = isAlone ? values[0] : amount;
  const [name = '', value] = typeof lead === 'string' ? [undefined, lead] : (lead ?? []);
  const isBelow = name.length > SHORT;
  const color = tone ? toneColors[tone] : theme.textPrimary;
  const leadStyle = useLeadStyle();
  const textStyle = [kitStyles.body, { color }, strong && styles.strong];
  const content = (
    <>
      <View style={[kitStyles.splitRow, kitStyles.onFirstLine]}>
        <Text style={[textStyle, leadStyle]}>{title}</Text>
        {value ? (
          <Text style={[textStyle, styles.value]}>
            {name && !isBelow ? <Text style={styles.name}>{`${name} `}</Text> : null}
            {value}
          </Text>
        ) : null}
        {badge}
      </View>
      {isBelow ? (
        <SpaceBetween end={name}>{subtitle}</SpaceBetween>
      ) : subtitle ? (
        <Muted>{subtitle}</Muted>
      ) : null}
      {(isAlone ? [] : values).map(([label, value]) => (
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
  name: { color: theme.textSecondary, fontSize: fontSize.xs, fontWeight: 400 },
  strong: { fontWeight: 700 },
});
