import type { ComponentType } from 'react';
import { View } from '@/design-system';
import { type IconTone, TONES } from './tones';

/** A line icon: take each from its own module (`lucide-react-native/icons/…`), since the index loads them all. */
export type IconType = ComponentType<{ size?: number; color?: string; strokeWidth?: number }>;

export type IconTileProps = { icon: IconType; tone?: IconTone; size?: number };

export function IconTile({ icon: Icon, tone = 'slate', size = 36 }: IconTileProps) {
  const { bg, fg } = TONES[tone];
  return (
    <View
      aria-hidden
      style={{
        alignItems: 'center',
        backgroundColor: bg,
        borderRadius: 0.3 * size,
        height: size,
        justifyContent: 'center',
        width: size,
      }}
    >
      <Icon size={Math.round(0.55 * size)} color={fg} strokeWidth={2} />
    </View>
  );
}
