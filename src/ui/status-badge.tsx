/*
 * Shows a badge that assistive technology meets as one element, prefixed "Durum: ".
 */
import { Badge, type BadgeProps, View } from '@/design-system';

export function StatusBadge({ label, tone }: BadgeProps) {
  return (
    <View accessible aria-label={`Durum: ${label}`}>
      <Badge label={label} tone={tone} />
    </View>
  );
}
