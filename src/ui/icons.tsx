import type { ComponentType } from 'react';
import { View } from '@/design-system';

/** A line icon: take each from its own module (`lucide-react-native/icons/…`), since the index loads them all. */
export type IconType = ComponentType<{ size?: number; color?: string; strokeWidth?: number }>;

type IconTileProps = { icon: IconType; tone?: IconTone; size?: number };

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

/** The colours of icon tiles, outside the theme. */
export const TONES = {
  red: { bg: '#FDECEE', fg: '#C8102E' },
  blue: { bg: '#E8F0FE', fg: '#2563EB' },
  green: { bg: '#E7F6EE', fg: '#15803D' },
  amber: { bg: '#FEF3E2', fg: '#B45309' },
  violet: { bg: '#F1ECFE', fg: '#6D28D9' },
  slate: { bg: '#EEF0F3', fg: '#3F4652' },
  teal: { bg: '#E3F6F5', fg: '#0F766E' },
} as const;

export type IconTone = keyof typeof TONES;
