/*
 * Draws a title, an optional subtitle and label-value lines as one bordered block that assistive
 * technology reads as a single element. Tone and weight reach the title and the values alike,
 * while subtitle and labels stay muted. The labels serve as React keys, so they must differ within
 * a row.
 */
import { StyleSheet, Text, View } from '@/design-system';
import { MAX_FONT_SCALE, s, theme } from './constants';
import { Muted } from './muted';
import { styles } from './styles';

type ReportRowProps = {
  title: string;
  subtitle?: string;
  /** What stands below the title, each with its label. */
  values?: readonly (readonly [label: string, value: string])[];
  strong?: boolean;
  /** How many steps the row is indented. */
  indent?: number;
  tone?: 'error' | 'success' | 'muted';
};

/** One line of a report or a statement. */
export function ReportRow({
  title,
  subtitle,
  values = [],
  strong = false,
  indent = 0,
  tone,
}: ReportRowProps) {
  // Without a tone the row falls back to the primary text colour.
  const color = tone ? toneColors[tone] : theme.textPrimary;
  return (
    <View accessible style={[row.block, { paddingLeft: indent * s.md }]}>
      <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={[styles.body, { color }, strong && row.strong]}>
        {title}
      </Text>
      {subtitle ? <Muted>{subtitle}</Muted> : null}
      {values.map(([label, value]) => (
        <View key={label} style={row.line}>
          <View style={row.label}>
            <Muted>{label}</Muted>
          </View>
          <Text
            maxFontSizeMultiplier={MAX_FONT_SCALE}
            style={[styles.body, row.value, { color }, strong && row.strong]}
          >
            {value}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * Needs an entry for each tone that the props allow, or the lookup in ReportRow no longer
 * type-checks.
 */
const toneColors = { error: theme.error, success: theme.success, muted: theme.textSecondary };

/**
 * Label and value may both shrink, so a long text wraps instead of pushing the other out.
 */
const row = StyleSheet.create({
  block: { paddingVertical: 4, gap: 2, borderBottomWidth: 1, borderBottomColor: theme.border },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: s.md },
  label: { flexShrink: 1 },
  value: { flexShrink: 1, textAlign: 'right', fontWeight: 600, fontVariant: ['tabular-nums'] },
  strong: { fontWeight: 700 },
});
