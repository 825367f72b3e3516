/*
 * Draws rows as one rounded card, with an optional title above it and footer below. `ListGroup`
 * takes all its rows at once and puts a line between neighbours. `GroupRow` draws a single row of
 * a longer group and squares the corners where it meets its neighbours, so that stacked rows look
 * like the same card. Both use the same card style and the same line.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/design-system';
import { turkishUpperCase } from '@/domain/core/common/letter-case';
import { fontSize, MAX_FONT_SCALE, s, theme } from './constants';
import { shadowStyle } from './platform';
import { kit } from './styles';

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
  // `toArray` drops null and booleans, so a row written as `condition && <ListItem />` leaves no
  // stray line behind, and it gives each row a key. Bare texts and numbers are filtered out too. A
  // fragment counts as one row, with no lines inside it.
  const rows = Children.toArray(children).filter(isValidElement);
  if (rows.length === 0) return null;
  return (
    <View style={[styles.group, style]} testID={testID}>
      {title ? <GroupTitle text={title} /> : null}
      <View style={styles.card}>
        {rows.map((row, index) => (
          <View key={row.key}>
            {index > 0 && <RowLine iconInset={iconInset} />}
            {row}
          </View>
        ))}
      </View>
      {footer ? <GroupFooter text={footer} /> : null}
    </View>
  );
}

/**
 * The spoken label keeps the text as given; the capitals are only for the eye.
 */
export const GroupTitle = ({ text }: { text: string }) => (
  <Text role="heading" aria-label={text} style={styles.title} maxFontSizeMultiplier={MAX_FONT_SCALE}>
    {turkishUpperCase(text)}
  </Text>
);

export const GroupFooter = ({ text }: { text: string }) => (
  <Text style={[kit.muted, styles.footer]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
    {text}
  </Text>
);

/**
 * `s.lg` and `s.md` are also the padding and gap of a `ListItem` row, so the two places must
 * change together.
 */
const RowLine = ({ iconInset }: { iconInset: boolean }) => (
  <View style={[styles.line, { marginLeft: iconInset ? s.lg + 36 + s.md : s.lg }]} />
);

/**
 * A lone row is both first and last: it keeps all four round corners and has no line. A middle row
 * has four square ones. Each row draws the line above itself, so none follows the last.
 */
type GroupRowProps = { isFirst: boolean; isLast: boolean; children: ReactNode };

/** One row of a group that is too long to be drawn at once: the rows make up the card together. */
export const GroupRow = ({ isFirst, isLast, children }: GroupRowProps) => (
  <View style={[styles.card, !isFirst && styles.continued, !isLast && styles.continues]}>
    {!isFirst && <RowLine iconInset />}
    {children}
  </View>
);

/**
 * The card's `overflow` cuts the rows off at its round corners. `continued` and `continues` only
 * work when they come after `card`, whose radius they override.
 */
const styles = StyleSheet.create({
  group: { gap: s.xs },
  title: {
    color: theme.textSecondary,
    fontSize: fontSize.xs,
    fontWeight: 700,
    letterSpacing: 0.6,
    paddingHorizontal: s.sm,
  },
  card: { backgroundColor: theme.surface, borderRadius: 16, overflow: 'hidden', ...shadowStyle(1) },
  continued: { borderTopLeftRadius: 0, borderTopRightRadius: 0 },
  continues: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  line: { backgroundColor: theme.border, height: StyleSheet.hairlineWidth },
  footer: { paddingHorizontal: s.sm },
});
