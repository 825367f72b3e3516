/*
 * Lays rows out on a rounded card, with an optional heading above and a note below. `ListGroup`
 * takes its rows at once and puts a hairline between them, while `GroupRow` draws one row's slice
 * of such a card, so that a long list can build it piece by piece. `ListItem` builds its content
 * once and wraps it in a plain view or a pressable, depending on `onPress`; `CheckRow` is a box to
 * tick. What is selected or checked comes from the caller, and presses go back to it.
 */
import Check from 'lucide-react-native/icons/check';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Children, isValidElement, type ReactNode } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  useAccent,
  View,
  type ViewStyle,
} from '@/design-system';
import { turkishUpperCase } from '@/lib';
import { fontSize, MIN_TOUCH, s, theme } from '../constants';
import { useLargeText } from '../device';
import { IconTile, type IconTone, type IconType } from '../icons';
import { shadowStyle } from '../platform';
import { kitStyles, useLeadStyle } from '../styles';

type ListGroupProps = {
  title?: string;
  footer?: string;
  /** The rows, as a rule `ListItem`s. */
  children: ReactNode;
  /** Whether the lines between the rows begin under their texts, beside the icons. */
  iconInset?: boolean;
  /**
   * Goes to the outer view around title, card and footer, not to the card itself.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Rows that share one card; without any row it draws nothing. */
export function ListGroup({ title, footer, children, iconInset = true, style, testID }: ListGroupProps) {
  // `toArray` drops `null`, `undefined` and booleans and gives each element a key, which the
  // wrapping view below reuses. The filter then drops bare strings and numbers. A component that
  // itself renders nothing still counts as a row here, and so gets its line.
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
 * The capitals are for the eye only: `aria-label` keeps the text as it was written, so "Ticari" is
 * shown as "TİCARİ" but read out as "Ticari".
 */
export const GroupTitle = ({ text }: { text: string }) => (
  <Text role="heading" aria-label={text} style={styles.title}>
    {turkishUpperCase(text)}
  </Text>
);

export const GroupFooter = ({ text }: { text: string }) => (
  <Text style={[kitStyles.muted, styles.footer]}>{text}</Text>
);

/**
 * With the inset, the line starts after the row's left padding (`s.lg`), 36 for the icon and the
 * gap (`s.md`). The padding and gap repeat those of `listItemStyles.row`, so a change there has to
 * be made here too, or lines and texts no longer align.
 */
const RowLine = ({ iconInset }: { iconInset: boolean }) => (
  <View style={[styles.line, { marginLeft: iconInset ? s.lg + 36 + s.md : s.lg }]} />
);

/**
 * The caller has to say where the row stands. The first row keeps the round top corners and the
 * last the round bottom ones; a single row is both and keeps all four, and one in the middle has
 * none. Each row but the first brings the line above it, so none is left over at the end.
 */
type GroupRowProps = { isFirst: boolean; isLast: boolean; children: ReactNode };

/** One row of a group that is too long to be drawn at once: the rows make up the card together. */
export const GroupRow = ({ isFirst, isLast, children }: GroupRowProps) => (
  <View style={[styles.card, !isFirst && styles.continued, !isLast && styles.continues]}>
    {!isFirst && <RowLine iconInset />}
    {children}
  </View>
);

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

export type ListItemProps = {
  title: string;
  subtitle?: string;
  icon?: IconType;
  tone?: IconTone;
  /** A short text at the right. */
  value?: string;
  /** Puts the value beside the subtitle, so that a long title has the whole width. */
  valueBelow?: boolean;
  right?: ReactNode;
  /**
   * Colours the title as an error, turns the icon red whatever `tone` says, and leaves out the
   * chevron.
   */
  destructive?: boolean;
  /** Makes the row one choice of several: a check mark marks the chosen one, and long texts show whole. */
  selected?: boolean;
  onPress?: () => void;
  testID?: string;
};

/** A row of a `ListGroup`. */
export function ListItem({
  title,
  subtitle,
  icon,
  tone,
  value,
  valueBelow = false,
  right,
  destructive = false,
  selected,
  onPress,
  testID,
}: ListItemProps) {
  // `selected={false}` still makes the row a choice; only leaving the prop out makes it an
  // ordinary row.
  const isChoice = selected !== undefined;
  const { fill } = useAccent();
  const hasLargeText = useLargeText();
  const lead = useLeadStyle();
  // `undefined` lifts the limit; otherwise title and subtitle are each cut after two lines.
  const numberOfLines = isChoice || hasLargeText ? undefined : 2;
  // Built here because it has two possible places: directly under the title, or on a shared line
  // with the value. There it grows to push the value to the right edge; without a subtitle,
  // `justifyContent` in `lastLine` does that.
  const subtitleText = subtitle ? (
    <Text
      numberOfLines={numberOfLines}
      style={[kitStyles.muted, listItemStyles.subtitle, valueBelow && listItemStyles.besideValue]}
    >
      {subtitle}
    </Text>
  ) : null;
  const valueText = value ? <Text style={listItemStyles.value}>{value}</Text> : null;
  // Shared by both wrappers below. An unselected choice still draws its check mark, but
  // transparent, so that the texts keep their width when the selection moves.
  const content = (
    <>
      {icon && <IconTile icon={icon} tone={destructive ? 'red' : tone} />}
      <View style={[kitStyles.splitRow, kitStyles.flex]}>
        <View style={[lead, listItemStyles.texts]}>
          <Text
            numberOfLines={numberOfLines}
            style={[kitStyles.linkTitle, destructive && { color: theme.error }]}
          >
            {title}
          </Text>
          {valueBelow ? (
            <View style={[listItemStyles.lastLine, hasLargeText && { flexWrap: 'wrap' }]}>
              {subtitleText}
              {valueText}
            </View>
          ) : (
            subtitleText
          )}
        </View>
        {!valueBelow && valueText && <View style={listItemStyles.onFirstLine}>{valueText}</View>}
        {right && <View>{right}</View>}
      </View>
      {isChoice && <Check size={20} color={selected ? fill : 'transparent'} />}
      {onPress && !destructive && !isChoice && <ChevronRight size={18} color={theme.textDisabled} />}
    </>
  );
  // What stands at the right, such as a badge, is read out with the row's texts.
  const accessibleName = right ? undefined : [title, subtitle, value].filter(Boolean).join(', ');
  // `accessible` makes the row one element for screen readers, named by its texts: "Kasa", "3
  // hesap" and "₺120,00" become "Kasa, 3 hesap, ₺120,00". Missing or empty parts leave no stray
  // comma.
  if (!onPress) {
    return (
      <View accessible aria-label={accessibleName} style={listItemStyles.row} testID={testID}>
        {content}
      </View>
    );
  }
  // For an ordinary button `selected` is undefined, so no checked state is announced.
  return (
    <Pressable
      role={isChoice ? 'radio' : 'button'}
      aria-checked={selected}
      aria-label={accessibleName}
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={listItemStyles.row}
      testID={testID}
    >
      {content}
    </Pressable>
  );
}

/**
 * The group's card clips whatever lies outside it, so the negative `outlineOffset` keeps the
 * outline within the row. The height is a minimum, which lets rows grow with their texts.
 */
const listItemStyles = StyleSheet.create({
  row: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.md,
    minHeight: MIN_TOUCH + 12,
    outlineOffset: -2,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  texts: { gap: 2 },
  onFirstLine: { alignSelf: 'flex-start', maxWidth: '100%' },
  subtitle: { flexShrink: 1 },
  besideValue: { flexGrow: 1 },
  lastLine: {
    alignItems: 'baseline',
    columnGap: s.md,
    flexDirection: 'row',
    justifyContent: 'flex-end',
  },
  value: {
    color: theme.textPrimary,
    flexShrink: 0,
    fontSize: fontSize.sm,
    fontVariant: ['tabular-nums'],
    fontWeight: 700,
    lineHeight: 20,
    maxWidth: '100%',
  },
});

/**
 * Also used by `RecordCard`, which puts the mark before its title.
 */
export const checkMark = (checked: boolean) => (checked ? '☑' : '☐');

type CheckRowProps = { label: string; checked: boolean; onPress: () => void };

/** A row of a `ListGroup` that is chosen together with others. */
export function CheckRow({ label, checked, onPress }: CheckRowProps) {
  // The mark is part of the visible text, so `aria-label` names the row without it and
  // `aria-checked` tells the state instead.
  const { text } = useAccent();
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={checkRowStyles.row}
    >
      <Text style={[kitStyles.body, checked && { color: text, fontWeight: 600 }]}>
        {`${checkMark(checked)} ${label}`}
      </Text>
    </Pressable>
  );
}

const checkRowStyles = StyleSheet.create({
  row: {
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    outlineOffset: -2,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
});
