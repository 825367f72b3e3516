import { px, spacing, theme as themeColors, typography } from '@/design-system';

export { MAX_FONT_SCALE } from '@/design-system';

const { primary, primaryHover, primaryActive, primarySubtle, ...roles } = themeColors;

/** The colours by their roles. That of main buttons and of what is selected is the company's: `useAccent()`. */
export const theme = roles;

/** The smallest touch target, in points. */
export const MIN_TOUCH = 44;

/** On a wide window the content keeps a width that reads well. */
export const READING_WIDTH = 720;

/** Spacing, in points. */
export const s = {
  xs: px(spacing[1]),
  sm: px(spacing[2]),
  md: px(spacing[3]),
  lg: px(spacing[4]),
  xl: px(spacing[6]),
};

export const fontSize = {
  xs: px(typography.size.xs),
  sm: px(typography.size.sm),
  base: px(typography.size.base),
  md: px(typography.size.md),
  lg: px(typography.size.lg),
  xl: px(typography.size.xl),
};

/** Text that may take several lines, with the room between them that reads well. */
export const paragraph = (size: keyof typeof fontSize) => ({
  fontSize: fontSize[size],
  lineHeight: Math.round(typography.lineHeight.normal * fontSize[size]),
});

/** The brand's red as text: the primary colour itself is too pale for small letters on a tinted ground. */
export const linkColor = primaryHover;

export type PickerOption<Value extends string = string> = {
  value: Value;
  label: string;
  description?: string;
};
