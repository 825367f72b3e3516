import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { type ReactNode, useState } from 'react';
import { Button, Pressable, ScrollView, StyleSheet, Text } from '@/design-system';
import { IconButton } from '../buttons';
import { type PickerOption, s } from '../constants';
import { BottomSheet } from '../feedback/bottom-sheet';
import { DateField } from '../fields/date-field';
import {
  type DateRange,
  ENDS_TOO_EARLY,
  PERIOD_PRESET_LABELS,
  PERIOD_PRESETS,
  type PeriodPreset,
  presetRange,
} from '../fields/period-fields';
import { type Labels, labelOptions, PickerField, type PickerFieldProps } from '../fields/picker-field';
import { useToday } from '../fields/use-period';
import { isIsoDate } from '../format';
import { ShowInRowContext, useSidewaysRow } from '../in-sight';
import { kitStyles } from '../styles';
import { Chip } from './chip';
import { reportPresets } from './report-results';

type FilterChipsProps<Key extends string> = {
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

type FilterPickerProps<Value extends string> = Pick<PickerFieldProps, 'label' | 'searchable' | 'source'> & {
  value: string | null | undefined;
  onChange: (value: NoInfer<Value> | null) => void;
} & ({ options: readonly PickerOption<Value>[] | undefined } | { labels: Labels<Value> });

/** Narrows a list down to one of many values; without a choice it lets everything through. */
export const FilterPicker = <Value extends string>(picker: FilterPickerProps<Value>) => (
  <PickerField placeholder="Tümü" allowClear {...picker} />
);

type FilterField<Value> = { value: Value | null; onChange: (value: Value | null) => void };

export type FilterSheetProps<Filters extends object> = {
  title?: string;
  /** Those in force. A filter that is absent lets everything through. */
  filters: Filters;
  onApply: (filters: Filters) => void;
  onClear: () => void;
  onClose: () => void;
  clearLabel?: string;
  /** Draws the controls; `field` binds one to the filter of this name. */
  children: (
    field: <Name extends keyof Filters & string>(name: Name) => FilterField<NonNullable<Filters[Name]>>,
  ) => ReactNode;
};

/** Chooses the filters of a list, which hold once they are applied. */
export function FilterSheet<Filters extends object>({
  title = 'Filtreler',
  filters,
  onApply,
  onClear,
  onClose,
  clearLabel = 'Filtreleri temizle',
  children,
}: FilterSheetProps<Filters>) {
  const [draft, setDraft] = useState(filters);
  const { dateFrom, dateTo } = Object(draft);
  const fault = dateFrom > dateTo ? ENDS_TOO_EARLY : null;
  const closeAfter = (work: () => void) => () => {
    work();
    onClose();
  };
  return (
    <BottomSheet
      visible
      title={title}
      onClose={onClose}
      error={fault}
      footer={
        <>
          <Button label="Uygula" disabled={fault !== null} onPress={closeAfter(() => onApply(draft))} />
          <Button label={clearLabel} variant="secondary" onPress={closeAfter(onClear)} />
        </>
      }
    >
      {children((name) => ({
        value: draft[name] ?? null,
        onChange: (value) => setDraft((last) => ({ ...last, [name]: value || undefined })),
      }))}
    </BottomSheet>
  );
}

type FiltersButtonProps = { filters: object; onPress: () => void };

/** Stands beside the search of a list: opens its `FilterSheet`, and tells how many filters are in force. */
export function FiltersButton({ filters, onPress }: FiltersButtonProps) {
  const count = countFilters(filters);
  return (
    <IconButton
      label={count > 0 ? `Filtreler, ${count} aktif` : 'Filtreler'}
      icon={SlidersHorizontal}
      count={count}
      onPress={onPress}
    />
  );
}

/** A day among the filters of a `FilterSheet`; half a date lets everything through. */
export function DayFilter({ label, value, onChange }: FilterField<string> & { label: string }) {
  const [typed, setTyped] = useState(value ?? '');
  const type = (day: string) => {
    setTyped(day);
    onChange(isIsoDate(day) ? day : null);
  };
  return <DateField label={label} value={typed} onChange={type} />;
}

/** How many filters are in force. */
export const countFilters = (filters: object) =>
  Object.values(filters).filter((value) => value !== undefined).length;

type FilterPillProps = { label: string; onRemove: () => void };

/** An active filter, which a press takes away. */
export function FilterPill({ label, onRemove }: FilterPillProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${label} filtresini kaldır`}
      onPress={onRemove}
      style={kitStyles.pill}
    >
      <Text style={kitStyles.pillText} maxFontSizeMultiplier={1.4}>
        {`${label} ✕`}
      </Text>
    </Pressable>
  );
}

type ChipRowProps = {
  /** Names the row for accessibility; no label is drawn. */
  label: string;
  role: 'group' | 'radiogroup';
  children: ReactNode;
};

/**
 * Chips on one line, however many: they scroll off at the edge of the screen, not at that of the text.
 * The chosen one is in sight.
 */
export function ChipRow({ label, role, children }: ChipRowProps) {
  const { show, scroll } = useSidewaysRow();
  return (
    <ScrollView
      {...scroll}
      horizontal
      role={role}
      aria-label={label}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.chips}
      style={styles.row}
    >
      <ShowInRowContext value={show}>{children}</ShowInRowContext>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, marginHorizontal: -s.lg },
  chips: { gap: s.sm, paddingHorizontal: s.lg },
});

type PeriodChipsProps = {
  /** The chosen preset; with any other text none is. */
  value: string;
  onChange: (preset: PeriodPreset, range: DateRange) => void;
};

export function PeriodChips({ value, onChange }: PeriodChipsProps) {
  return (
    <ChipRow role="radiogroup" label="Dönem">
      {PERIOD_PRESETS.map((preset) => (
        <Chip
          key={preset}
          testID={`period-${preset}`}
          label={PERIOD_PRESET_LABELS[preset]}
          selected={preset === value}
          onPress={() => onChange(preset, presetRange(preset))}
        />
      ))}
    </ChipRow>
  );
}

type ReportPeriodChipsProps = { value: DateRange; onChange: (range: DateRange) => void };

/** The usual periods of a report. */
export function ReportPeriodChips({ value, onChange }: ReportPeriodChipsProps) {
  const presets = reportPresets(new Date(useToday('turkey')));
  // On the first of a month, and in all of January, several of them mean the same days.
  const chosen = presets.find(({ from, to }) => from === value.dateFrom && to === value.dateTo);
  return (
    <ChipRow role="radiogroup" label="Dönem">
      {presets.map((preset) => (
        <Chip
          key={preset.label}
          label={preset.label}
          selected={preset === chosen}
          onPress={() => onChange({ dateFrom: preset.from, dateTo: preset.to })}
        />
      ))}
    </ChipRow>
  );
}
