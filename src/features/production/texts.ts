/*
 * Formats a number of minutes for display, with a dash for a missing value.
 */
import type { DecimalString } from '@/domain';

/** A duration: "2 sa 5 dk". */
export function minutesText(value: DecimalString | number | null | undefined): string {
  if (value === null || value === undefined) return '—';
  // Rounds before splitting, so that 59.5 gives "1 sa" and not "60 dk".
  const total = Math.round(Number(value));
  const hours = Math.floor(total / 60);
  const minutes = total % 60;
  if (hours === 0) return `${total} dk`;
  return minutes === 0 ? `${hours} sa` : `${hours} sa ${minutes} dk`;
}
