/*
 * Offers the views of a screen as a row of chips with the current one selected. The caller holds
 * the choice; a press reports the view, even if it is already the current one.
 */
import { DATA_VIEW_LABELS, type DataViewType } from '@/domain';
import { Chip } from '../lists/chip';
import { ChipRow } from '../lists/filters';

type ViewChipsProps = {
  value: DataViewType;
  options: readonly DataViewType[];
  onChange: (view: DataViewType) => void;
  /** Replaces the usual labels of single views. */
  labels?: Partial<Record<DataViewType, string>>;
  /**
   * The start of each chip's own id: sales and the view bar give sales-bar.
   */
  testID?: string;
};

export function ViewChips({ value, options, onChange, labels, testID }: ViewChipsProps) {
  return (
    <ChipRow role="group" label="Görünüm">
      {options.map((view) => (
        <Chip
          key={view}
          testID={testID && `${testID}-${view}`}
          label={labels?.[view] ?? DATA_VIEW_LABELS[view]}
          selected={view === value}
          onPress={() => onChange(view)}
        />
      ))}
    </ChipRow>
  );
}
