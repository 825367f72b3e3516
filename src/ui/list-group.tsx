import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/design-system';
import { turkishUpperCase } from '@/domain/core/common/letter-case';
import { fontSize, MAX_FONT_SCALE, s, theme } from './constants';
import { raised } from './platform';
import { styles } from './styles';

export type ListGroupProps = {
  title?: string;
  footer?: string;
  /** The rows, as a rule `ListItem`s. */
  children: ReactNode;
  /** Whether the lines between the rows begin under their texts, beside the icons. */
  iconInset?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Rows that share one card; without any row it draws nothing. */
export function ListGroup({ title, footer, children, iconInset = true, style, testID }: ListGroupProps) {
  const rows = Children.toArray(children).filter(isValidElement);
  if (rows.length === 0) return null;
  return (
    <View style={[own.group, style]} testID={testID}>
      {title ? (
        <Text role="heading" aria-label={title} style={own.title} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {turkishUpperCase(title)}
        </Text>
      ) : null}
      <View style={own.card}>
        {rows.map((row, index) => (
          <View key={row.key}>
            {index > 0 && <View style={[own.line, { marginLeft: iconInset ? s.lg + 36 + s.md : s.lg }]} />}
            {row}
          </View>
        ))}
      </View>
      {footer ? (
        <Text style={[styles.muted, own.footer]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {footer}
        </Text>
      ) : null}
    </View>
  );
}

const own = StyleSheet.create({
  group: { gap: s.xs },
  title: {
    color: theme.textSecondary,
    fontSize: fontSize.xs,
    fontWeight: 700,
    letterSpacing: 0.6,
    paddingHorizontal: s.sm,
  },
  card: { backgroundColor: theme.surface, borderRadius: 16, overflow: 'hidden', ...raised(1) },
  line: { backgroundColor: theme.border, height: StyleSheet.hairlineWidth },
  footer: { paddingHorizontal: s.sm },
});
