import { Chip } from './chip';
import { ChipRow } from './chip-row';
import { type Labels, labelOptions } from './label-options';

export type FilterChipsProps<Key extends string> = {
  /** Names the filter for accessibility; no label is drawn. */
  label: string;
  labels: Labels<Key>;
  /** Null lets everything through. */
  value: NoInfer<Key> | null;
  onChange: (value: NoInfer<Key> | null) => void;
  /** Whether "Tümü" stands at the end, for lists that open with a filter. */
  allLast?: boolean;
};

/** Narrows a list down to one of a few values. */
export function FilterChips<Key extends string>({
  label,
  labels,
  value,
  onChange,
  allLast = false,
}: FilterChipsProps<Key>) {
  const all = <Chip key="all" label="Tümü" selected={value === null} onPress={() => onChange(null)} />;
  return (
    <ChipRow role="radiogroup" label={label}>
      {!allLast && all}
      {labelOptions(labels).map((option) => (
        <Chip
          key={option.value}
          label={option.label}
          selected={option.value === value}
          onPress={() => onChange(option.value)}
        />
      ))}
      {allLast && all}
    </ChipRow>
  );
}
