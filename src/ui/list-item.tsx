import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { fontSize, MAX_FONT_SCALE, MIN_TOUCH, s, theme } from './constants';
import { IconTile, type IconType } from './icon-tile';
import { styles } from './styles';
import type { IconTone } from './tones';

export type ListItemProps = {
  title: string;
  subtitle?: string;
  icon?: IconType;
  tone?: IconTone;
  /** A short text at the right. */
  value?: string;
  right?: ReactNode;
  destructive?: boolean;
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
  right,
  destructive = false,
  onPress,
  testID,
}: ListItemProps) {
  const content = (
    <>
      {icon && <IconTile icon={icon} tone={destructive ? 'red' : tone} />}
      <View style={own.texts}>
        <Text
          numberOfLines={2}
          style={[styles.linkTitle, destructive && { color: theme.error }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={2} style={styles.muted} maxFontSizeMultiplier={MAX_FONT_SCALE}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {value ? (
        <Text style={own.value} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {value}
        </Text>
      ) : null}
      {right && <View>{right}</View>}
      {onPress && !destructive && <ChevronRight size={18} color={theme.textDisabled} />}
    </>
  );
  if (!onPress) {
    const accessibleName = [title, subtitle, value].filter(Boolean).join(', ');
    return (
      <View accessible aria-label={accessibleName} style={own.row} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={subtitle ? `${title}, ${subtitle}` : title}
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={own.row}
      testID={testID}
    >
      {content}
    </Pressable>
  );
}

const own = StyleSheet.create({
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
  value: { color: theme.textPrimary, fontSize: fontSize.sm, fontVariant: ['tabular-nums'], fontWeight: 700 },
});
