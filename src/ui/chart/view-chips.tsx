import { ScrollView, StyleSheet } from '@/design-system';
import { DATA_VIEW_LABELS, type DataViewType } from '@/domain';
import { Chip } from '../chip';
import { s } from '../constants';

export type ViewChipsProps = {
  value: DataViewType;
  options: readonly DataViewType[];
  onChange: (view: DataViewType) => void;
  /** Replaces the usual labels of single views. */
  labels?: Partial<Record<DataViewType, string>>;
  testID?: string;
};

export function ViewChips({ value, options, onChange, labels, testID }: ViewChipsProps) {
  return (
    <ScrollView
      horizontal
      role="group"
      aria-label="Görünüm"
      showsHorizontalScrollIndicator={false}
      style={chips.scroll}
      contentContainerStyle={chips.row}
    >
      {options.map((view) => (
        <Chip
          key={view}
          testID={testID && `${testID}-${view}`}
          label={labels?.[view] ?? DATA_VIEW_LABELS[view]}
          selected={view === value}
          onPress={() => onChange(view)}
        />
      ))}
    </ScrollView>
  );
}

const chips = StyleSheet.create({
  scroll: { flexGrow: 0 },
  row: { gap: s.xs },
});
