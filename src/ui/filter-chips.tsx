import { ScrollView, StyleSheet } from '@/design-system';
import { Chip } from './chip';
import { s } from './constants';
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
    <ScrollView
      horizontal
      role="radiogroup"
      aria-label={label}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={own.chips}
      style={own.row}
    >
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
    </ScrollView>
  );
}

const own = StyleSheet.create({
  // The chips scroll off at the edge of the screen, not at that of the text.
  row: { flexGrow: 0, marginHorizontal: -s.lg },
  chips: { gap: s.sm, paddingHorizontal: s.lg },
});
