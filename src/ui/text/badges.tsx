import { Badge, type BadgeProps, type BadgeTone, View } from '@/design-system';
import type { Labels } from '../fields/picker-field';

export function StatusBadge({ label, tone }: BadgeProps) {
  return (
    <View accessible aria-label={`Durum: ${label}`}>
      <Badge label={label} tone={tone} />
    </View>
  );
}

type EnumBadgeProps<Key extends string> = {
  value: NoInfer<Key>;
  labels: Labels<Key>;
  /** A value without a tone is neutral. */
  tones?: Readonly<Partial<Record<NoInfer<Key>, BadgeTone>>>;
};

/** The status of a record. One that this version of the app doesn't know yet stands as it came. */
export function EnumBadge<Key extends string>({ value, labels, tones }: EnumBadgeProps<Key>) {
  return <StatusBadge label={labels[value] ?? value} tone={tones?.[value]} />;
}
