import { useResolvedTypography, useWindowDimensions } from '@/design-system';
import { MAX_FONT_SCALE } from '../constants';

/** What a character of a formatted number takes on average, in parts of its font size. */
const CHARACTER_WIDTH = 0.55;

/**
 * Gives the width that the longest of some numbers needs. Each row of a chart or table is laid
 * out for itself, so a column is only straight when all its rows are told the same width.
 */
export function useColumnWidth() {
  const system = Math.min(useWindowDimensions().fontScale, MAX_FONT_SCALE);
  const company = useResolvedTypography()?.scale ?? 1;
  return (texts: readonly string[], size: number) =>
    Math.ceil(Math.max(...texts.map(({ length }) => length)) * size * CHARACTER_WIDTH * system * company);
}
