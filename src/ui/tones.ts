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
