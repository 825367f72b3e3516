/*
 * Edits the list of filters in a report's specification. Nothing is held here: each change builds
 * a new list and hands it up through the change callback, and the new specification comes back as
 * a property. The type of a field decides which operators are offered, which input takes the value
 * and what a blank value looks like.
 */
import {
  filterOpsFor,
  isNumericReportField,
  REPORT_FILTER_OP_LABELS,
  type ReportFilter,
  type ReportSourceField,
} from '@/domain';
import {
  AmountField,
  DateField,
  DecimalField,
  MultiChoiceField,
  Panel,
  PickerField,
  SectionTitle,
  TextField,
} from '@/ui';
import { AddField, type PartProps, PartRow, replaced, without } from './setting-parts';

/**
 * At this number the field for adding another filter disappears; filters that are there can still
 * be changed or removed.
 */
const MAX_FILTERS = 15;

/** Which rows of the source a report counts. */
export function Filters({ spec: { filters }, fields, change }: PartProps) {
  const set = (changed: ReportFilter[]) => change({ filters: changed });
  return (
    <Panel>
      <SectionTitle>Filtreler</SectionTitle>
      {filters.map((filter, index) => {
        // A filter whose field isn't among those offered draws no row but stays in the list. The
        // index therefore still counts all filters, and changes to the other rows hit the right
        // one.
        const field = fields.find(({ key }) => key === filter.field);
        if (!field) return null;
        return (
          <PartRow
            // biome-ignore lint/suspicious/noArrayIndexKey: the same field may be filtered more than once.
            key={index}
            label={field.label}
            onRemove={() => set(without(filters, index))}
          >
            <PickerField
              label="Koşul"
              options={filterOpsFor(field).map((op) => ({ value: op, label: REPORT_FILTER_OP_LABELS[op] }))}
              value={filter.op}
              onChange={(op) => set(replaced(filters, index, withOperator(filter, field, op)))}
            />
            {!takesNoValue(filter.op) && (
              <FilterValue
                field={field}
                value={filter.value}
                onChange={(value) => set(replaced(filters, index, { ...filter, value }))}
              />
            )}
          </PartRow>
        );
      })}
      {filters.length < MAX_FILTERS && (
        <AddField
          label="Filtre ekle"
          placeholder="Alan seçin"
          fields={fields}
          onAdd={(field) => {
            // A new filter starts with the first operator its field allows, and with 'eq' should
            // there be none.
            const [op = 'eq'] = filterOpsFor(field);
            set([...filters, { field: field.key, op, value: emptyValue(field) }]);
          }}
        />
      )}
    </Panel>
  );
}

/**
 * Fields with fixed choices hold a list of chosen ones, all others a text. A blank value has to be
 * of the right kind, since the inputs below tell them apart.
 */
const emptyValue = ({ type }: ReportSourceField) => (type === 'enum' ? [] : '');
const takesNoValue = (op: ReportFilter['op']) => op === 'empty' || op === 'notEmpty';

/**
 * Takes the value out before putting the filter together again, so that an operator without a
 * value leaves no old one behind. Going from 'eq' with '5' to 'empty' drops the '5', and going
 * back to 'eq' starts blank; between two operators that take a value it is kept.
 */
const withOperator = (
  { value, ...filter }: ReportFilter,
  field: ReportSourceField,
  op: ReportFilter['op'],
) => (takesNoValue(op) ? { ...filter, op } : { ...filter, op, value: value ?? emptyValue(field) });

type FilterValueProps = {
  field: ReportSourceField;
  value: ReportFilter['value'];
  onChange: (value: string | string[]) => void;
};

/**
 * Picks the input by the type of the field; the first match wins, so money gets its own field
 * before the general check for numbers. A value of the wrong kind, such as a list in a text field,
 * is shown as blank instead of being passed on.
 */
function FilterValue({ field, value, onChange }: FilterValueProps) {
  if (field.type === 'enum' && field.options) {
    const chosen = Array.isArray(value) ? value : [];
    return <MultiChoiceField label="Değer" labels={field.options} value={chosen} onChange={onChange} />;
  }
  const text = typeof value === 'string' ? value : '';
  if (field.type === 'date') return <DateField label="Tarih" value={text} onChange={onChange} />;
  if (field.type === 'money') return <AmountField label="Değer" signed value={text} onChange={onChange} />;
  if (isNumericReportField(field))
    return <DecimalField label="Değer" signed value={text} onChange={onChange} />;
  return <TextField label="Değer" value={text} onChange={onChange} />;
}
