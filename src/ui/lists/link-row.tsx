/*
 * Draws one pressable card: an optional icon tile, the texts, whatever the caller passes as
 * `right`, and a closing chevron. The press goes straight to the caller's `onPress`, and the row
 * keeps no state of its own. For screen readers the title and subtitle are joined into one name,
 * unless `aria-label` replaces it.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { Pressable, Text, View } from '@/design-system';
import { theme } from '../constants';
import { type IconTone, type IconType, TONES } from '../icons';
import { kitStyles, useLeadStyle } from '../styles';

type LinkRowProps = {
  title: string;
  subtitle?: string;
  onPress: () => void;
  /** Stands before the chevron. */
  right?: ReactNode;
  /**
   * Without an icon the tile is left out altogether, so `tone` then has no effect.
   */
  icon?: IconType;
  tone?: IconTone;
  'aria-label'?: string;
  testID?: string;
};

/** A row that is a card of its own; rows that belong together are `ListItem`s in a `ListGroup`. */
export function LinkRow({
  title,
  subtitle,
  onPress,
  right,
  icon: Icon,
  tone = 'slate',
  'aria-label': accessibleName,
  testID,
}: LinkRowProps) {
  const lead = useLeadStyle();
  return (
    <Pressable
      role="button"
      aria-label={accessibleName ?? (subtitle ? `${title}, ${subtitle}` : title)}
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={kitStyles.linkRow}
      testID={testID}
    >
      {Icon && (
        <View aria-hidden style={[kitStyles.linkMark, { backgroundColor: TONES[tone].bg }]}>
          <Icon size={20} color={TONES[tone].fg} />
        </View>
      )}
      <View style={[kitStyles.splitRow, kitStyles.flex]}>
        <View style={lead}>
          <Text style={kitStyles.linkTitle}>{title}</Text>
          {subtitle ? <Text style={kitStyles.linkSubtitle}>{subtitle}</Text> : null}
        </View>
        {right && <View>{right}</View>}
      </View>
      <ChevronRight size={18} color={theme.textDisabled} />
    </Pressable>
  );
}
