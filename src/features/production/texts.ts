import type { DecimalString } from '@/domain';
import { formatNumber } from '@/ui';

/** A quantity with its unit: "1.234,568 KG". */
export function fmtQty(value: DecimalString | number | null | undefined, unitCode?: string): string {
  if (value === null || value === undefined) return '—';
  return [formatNumber(Number(value), 'tr', 3), unitCode].filter(Boolean).join(' ');
}

/** A duration: "2 sa 5 dk". */
export function minutesText(value: DecimalString | number | null | undefined): string {
  if (value === null || value === undefined) return '—';
  const total = Math.round(Number(value));
  const hours = Math.floor(total / 60);
  const minutes = total % 60;
  if (hours === 0) return `${total} dk`;
  return minutes === 0 ? `${hours} sa` : `${hours} sa ${minutes} dk`;
}
