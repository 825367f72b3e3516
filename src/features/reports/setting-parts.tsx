/*
 * Holds the pieces from which the settings of a report are put together: helpers for lists, a row
 * that can be removed and a picker that adds a field. The helpers return new lists and leave the
 * given one untouched, so their result can go into change. PartRow and AddField keep no state and
 * pass each press on through their callbacks.
 */
import type { ReactNode } from 'react';
import { View } from '@/design-system';
import type { ReportSourceField, ReportSpec } from '@/domain';
import { IconButton, kitStyles, PickerField, Strong, s } from '@/ui';

export type PartProps = {
  spec: ReportSpec;
  fields: readonly ReportSourceField[];
  change: (changes: Partial<ReportSpec>) => void;
};

/**
 * An index outside the list replaces nothing and gives a plain copy.
 */
export const replaced = <Item,>(list: readonly Item[], index: number, item: Item) =>
  list.map((other, place) => (place === index ? item : other));
export const without = <Item,>(list: readonly Item[], index: number) =>
  list.filter((_, place) => place !== index);

type PartRowProps = { label: string; buttons?: ReactNode; onRemove: () => void; children?: ReactNode };

/** One grouping, total or filter. */
export const PartRow = ({ label, buttons, onRemove, children }: PartRowProps) => (
  <View style={{ gap: s.sm }}>
    <View style={kitStyles.row}>
      <View style={kitStyles.flex}>
        <Strong>{label}</Strong>
      </View>
      {buttons}
      <IconButton label={`${label}: Kaldır`} glyph="✕" onPress={onRemove} />
    </View>
    {children}
  </View>
);

type AddFieldProps = {
  label: string;
  placeholder: string;
  fields: readonly ReportSourceField[];
  labelOf?: (field: ReportSourceField) => string;
  onAdd: (field: ReportSourceField) => void;
};

const nameOf = ({ label }: ReportSourceField) => label;

export function AddField({ label, placeholder, fields, labelOf = nameOf, onAdd }: AddFieldProps) {
  return (
    <PickerField
      label={label}
      placeholder={placeholder}
      searchable
      options={fields.map((field) => ({ value: field.key, label: labelOf(field) }))}
      value=""
      onChange={(key) => {
        // The picker hands back only a key, so the field is looked up among those offered; an
        // unknown key adds nothing.
        const field = fields.find((one) => one.key === key);
        if (field) onAdd(field);
      }}
    />
  );
}
