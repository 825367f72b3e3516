/*
 * Draws one row with an icon, texts, a value and marks at the right, and picks its kind from the
 * props it gets. Without `onPress` it is plain information, read out as one element; with it, it
 * is a button, or a radio button if `selected` is given. The content is built once and then put
 * into either wrapper, so all kinds look alike.
 */
import Check from 'lucide-react-native/icons/check';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { fontSize, MAX_FONT_SCALE, MIN_TOUCH, s, theme } from './constants';
import { IconTile, type IconType } from './icon-tile';
import { kit } from './styles';
import type { IconTone } from './tones';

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
  // False also makes the row a choice, one that isn't chosen; only undefined makes it an ordinary
  // row. Options must therefore pass false, not undefined, or they lose their check mark and radio
  // role.
  const isChoice = selected !== undefined;
  // Undefined lifts the limit on lines; other rows cut title and subtitle after two.
  const numberOfLines = isChoice ? undefined : 2;
  const subtitleText = subtitle ? (
    <Text
      numberOfLines={numberOfLines}
      style={[kit.muted, styles.subtitle]}
      maxFontSizeMultiplier={MAX_FONT_SCALE}
    >
      {subtitle}
    </Text>
  ) : null;
  const valueText = value ? (
    <Text style={styles.value} maxFontSizeMultiplier={MAX_FONT_SCALE}>
      {value}
    </Text>
  ) : null;
  // An unchosen option still draws its check mark, transparent, so that the texts don't shift or
  // wrap anew when the choice moves. The arrow is left to rows that are neither destructive nor a
  // choice. `destructive` also overrules `tone`.
  const content = (
    <>
      {icon && <IconTile icon={icon} tone={destructive ? 'red' : tone} />}
      <View style={styles.texts}>
        <Text
          numberOfLines={numberOfLines}
          style={[kit.linkTitle, destructive && { color: theme.error }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {title}
        </Text>
        {valueBelow ? (
          <View style={styles.lastLine}>
            {subtitleText}
            {valueText}
          </View>
        ) : (
          subtitleText
        )}
      </View>
      {!valueBelow && valueText}
      {right && <View>{right}</View>}
      {isChoice && <Check size={20} color={selected ? theme.primary : 'transparent'} />}
      {onPress && !destructive && !isChoice && <ChevronRight size={18} color={theme.textDisabled} />}
    </>
  );
  if (!onPress) {
    // Parts that are missing leave no comma: title "Depo" and value "3" without a subtitle give
    // "Depo, 3".
    const accessibleName = [title, subtitle, value].filter(Boolean).join(', ');
    return (
      <View accessible aria-label={accessibleName} style={styles.row} testID={testID}>
        {content}
      </View>
    );
  }
  // For a row that is no choice `selected` is undefined, so no checked state is announced.
  return (
    <Pressable
      role={isChoice ? 'radio' : 'button'}
      aria-checked={selected}
      aria-label={subtitle ? `${title}, ${subtitle}` : title}
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={styles.row}
      testID={testID}
    >
      {content}
    </Pressable>
  );
}

/**
 * `texts` takes the free width, which pushes the value and marks to the right edge. `subtitle` may
 * shrink, so a long one wraps beside a value on the same line. The negative `outlineOffset` keeps
 * the focus outline inside the row, where the card of a `ListGroup` doesn't cut it off.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.md,
    minHeight: MIN_TOUCH + 12,
    outlineOffset: -2,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  texts: { flex: 1, gap: 2 },
  subtitle: { flexShrink: 1 },
  lastLine: { alignItems: 'baseline', flexDirection: 'row', gap: s.md, justifyContent: 'space-between' },
  value: { color: theme.textPrimary, fontSize: fontSize.sm, fontVariant: ['tabular-nums'], fontWeight: 700 },
});
