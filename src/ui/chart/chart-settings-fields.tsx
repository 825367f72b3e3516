/*
 * Draws the controls for a chart's grouping, values, order and number of items. It keeps no state:
 * the current choices come in as settings, a choice goes out through onChange as a whole new
 * object, and the controls show it once the caller passes it back. Numeric fields are offered as
 * values and the others as groupings. A pie view takes its value from a picker, while the other
 * views let several be switched on and off as chips.
 */
import { StyleSheet, Text, View } from '@/design-system';
import {
  CHART_LIMITS,
  CHART_SORTS,
  type ChartField,
  type ChartSettings,
  type ChartSort,
  type DataViewType,
  isNumericField,
  isPieView,
  MAX_CHART_SERIES,
} from '@/domain';
import { fontSize, type PickerOption, s, theme } from '../constants';
import { FieldRow } from '../fields/field-row';
import { PickerField } from '../fields/picker-field';
import { Chip } from '../lists/chip';
import { kitStyles } from '../styles';

type ChartSettingsFieldsProps = {
  fields: readonly ChartField[];
  settings: ChartSettings;
  view: DataViewType;
  onChange: (settings: ChartSettings) => void;
};

export function ChartSettingsFields({ fields, settings, view, onChange }: ChartSettingsFieldsProps) {
  const valueFields = fields.filter(isNumericField);
  const groupingFields = fields.filter((field) => !isNumericField(field));
  // Spreads the current settings first, so that a control names only what it changes. Two changes
  // within one render would both start from the same settings, and the later would undo the
  // earlier.
  const change = (changed: Partial<ChartSettings>) => onChange({ ...settings, ...changed });

  return (
    <View style={styles.fields}>
      <PickerField
        label="Gruplama"
        value={settings.labelKey}
        options={groupingFields.map(toOption)}
        onChange={(labelKey) => change({ labelKey })}
      />
      {isPieView(view) ? (
        <PickerField
          label="Değer"
          value={settings.valueKeys[0] ?? ''}
          options={valueFields.map(toOption)}
          onChange={(key) => change({ valueKeys: [key, ...without(key, settings.valueKeys)] })}
        />
      ) : (
        <ValueChips
          fields={valueFields}
          selected={settings.valueKeys}
          onChange={(valueKeys) => change({ valueKeys })}
        />
      )}
      <FieldRow>
        <PickerField
          label="Sıra"
          value={settings.sort}
          options={sortOptions}
          onChange={(chosen) => change({ sort: CHART_SORTS.find((sort) => sort === chosen) })}
        />
        <PickerField
          label="En fazla"
          value={String(settings.limit)}
          options={limitOptions}
          onChange={(limit) => change({ limit: Number(limit) })}
        />
      </FieldRow>
    </View>
  );
}

type ValueChipsProps = {
  fields: readonly ChartField[];
  selected: readonly string[];
  onChange: (valueKeys: string[]) => void;
};

function ValueChips({ fields, selected, onChange }: ValueChipsProps) {
  // Keeps the order in which values were chosen. Switching off the last one calls nothing, so a
  // chart never loses all its values here.
  function toggle(key: string) {
    const others = without(key, selected);
    // The new key goes to the end, so the cut drops it when the chart is full: with room for six,
    // a to f plus g gives a to f again.
    if (!selected.includes(key)) onChange([...selected, key].slice(0, MAX_CHART_SERIES));
    else if (others.length > 0) onChange(others);
  }

  return (
    <>
      <Text style={styles.caption}>Değerler</Text>
      <View style={kitStyles.wrapRow}>
        {fields.map(({ key, label }) => (
          <Chip key={key} label={label} selected={selected.includes(key)} onPress={() => toggle(key)} />
        ))}
      </View>
    </>
  );
}

/**
 * Leaves the order of the other keys alone. When a pie with a, b, c is given c, this returns a, b
 * and the picker puts c in front: c, a, b. The other values are thus still there for a view that
 * draws several.
 */
const without = (key: string, keys: readonly string[]) => keys.filter((other) => other !== key);

const toOption = ({ key, label }: ChartField): PickerOption => ({ value: key, label });

const sortLabels: Record<ChartSort, string> = {
  desc: 'Büyükten küçüğe',
  asc: 'Küçükten büyüğe',
  none: 'Listedeki sıra',
};

const sortOptions = CHART_SORTS.map((sort) => ({ value: sort, label: sortLabels[sort] }));
/**
 * A picker works with strings, so a limit becomes text here and goes back through Number when it
 * is chosen.
 */
const limitOptions = CHART_LIMITS.map((limit) => ({ value: String(limit), label: `${limit} kalem` }));

const styles = StyleSheet.create({
  fields: { gap: s.xs },
  caption: { color: theme.textSecondary, fontSize: fontSize.sm },
});
