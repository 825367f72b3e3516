import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { Pressable, Text, View } from '@/design-system';
import { theme } from '../constants';
import { type IconTone, type IconType, TONES } from '../icons';
import { kit, useLeadStyle } from '../styles';

type LinkRowProps = {
  title: string;
  subtitle?: string;
  onPress: () => void;
  /** Stands before the chevron. */
  right?: ReactNode;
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
      style={kit.linkRow}
      testID={testID}
    >
      {Icon && (
        <View aria-hidden style={[kit.linkMark, { backgroundColor: TONES[tone].bg }]}>
          <Icon size={20} color={TONES[tone].fg} />
        </View>
      )}
      <View style={[kit.splitRow, kit.flex]}>
        <View style={lead}>
          <Text style={kit.linkTitle}>{title}</Text>
          {subtitle ? <Text style={kit.linkSubtitle}>{subtitle}</Text> : null}
        </View>
        {right && <View>{right}</View>}
      </View>
      <ChevronRight size={18} color={theme.textDisabled} />
    </Pressable>
  );
}
