/*
 * Edits what a report asks for and writes it into the form's spec. The panels are handed the same
 * three things: the spec, the fields of the chosen source, and `change`, which puts a partial spec
 * through `changedSpec` on top of the latest one. Groups and totals build a new list out of the
 * one in the spec and pass it back whole, so the form holds the state and the panels hold none.
 * What is on offer follows from the spec: the picker of columns stands only while there is neither
 * a group nor a total, and the order is chosen among the columns that the spec yields.
 */
import {
  aggregationsFor,
  isGroupableReportField,
  isNumericReportField,
  measureKey,
  REPORT_AGGREGATION_LABELS,
  REPORT_DATE_BUCKET_LABELS,
  REPORT_RANGE_PRESET_LABELS,
  type ReportDimension,
  type ReportMeasure,
  type ReportSourceDefinition,
  type ReportSourceField,
  type ReportSpec,
  reportResultColumns,
} from '@/domain';
import {
  Chip,
  ChipRow,
  ChoiceChips,
  ChoiceField,
  type EditForm,
  IconButton,
  MultiChoiceField,
  Muted,
  Panel,
  PeriodFields,
  PickerField,
  SectionTitle,
  TextField,
  Toggle,
  useToday,
} from '@/ui';
import { changedSpec, datedSpec, type EditorValues, emptySpec } from './editor-values';
import { Filters } from './filter-settings';
import { AddField, type PartProps, PartRow, replaced, without } from './setting-parts';

/**
 * At either limit the field for adding another entry disappears; entries that are there already
 * stay editable.
 */
const MAX_DIMENSIONS = 3;
const MAX_MEASURES = 8;
/**
 * The picker works with strings, so the limits are written as text here and turned back into
 * numbers when one is chosen.
 */
const ROW_LIMITS = [10, 20, 50, 100, 500, 1000, 5000].map((limit) => ({
  value: String(limit),
  label: `${limit} satır`,
}));

type ReportSettingsProps = {
  form: Pick<EditForm<EditorValues>, 'values' | 'setValues' | 'field'>;
  sources: readonly ReportSourceDefinition[];
};

/** What a report is made of: its source and days, groups, totals or columns, filters and order. */
export function ReportSettings({ form, sources }: ReportSettingsProps) {
  const { spec, range } = form.values;
  const today = useToday('turkey');
  // There is no source to find while the list lacks the spec's id. The description and the period
  // are then left out, and the panels get an empty list of fields.
  const source = sources.find(({ id }) => id === spec.source);
  // Works from the values that the form hands over, not those of this render, so two changes in a
  // row don't undo each other. The whole spec passes through `changedSpec` because one part can
  // depend on another: a sort by a total can't outlive that total.
  const change = (changes: Partial<ReportSpec>) =>
    form.setValues((values) => ({ spec: changedSpec(values.spec, changes) }));
  const parts = { spec, fields: source?.fields ?? [], change };

  // Choosing another source begins again with an empty spec and no chart settings, since both name
  // fields of the old source. Choosing the same one again does nothing, or it would wipe the
  // report.
  return (
    <>
      <Panel>
        <TextField label="Rapor adı" maxLength={120} placeholder="Ör. Aylık satış" {...form.field('name')} />
        <Toggle label="Şirketteki diğer kullanıcılar da görsün" {...form.field('isShared')} />
        <PickerField
          label="Veri kaynağı"
          options={sources.map(({ id, label }) => ({ value: id, label }))}
          value={spec.source}
          onChange={(id) => id !== spec.source && form.setValues({ spec: emptySpec(id), chart: null })}
        />
        {source && <Muted>{source.description}</Muted>}
        {source?.dateField && (
          <>
            <ChoiceField
              label="Dönem"
              labels={REPORT_RANGE_PRESET_LABELS}
              value={range}
              onChange={(chosen) =>
                // A range of one's own begins with the days that were shown last.
                form.setValues((values) => ({
                  range: chosen,
                  ...(chosen === 'custom' && { spec: datedSpec(values, today) }),
                }))
              }
            />
            {range === 'custom' && (
              <PeriodFields
                value={{ dateFrom: spec.dateFrom ?? '', dateTo: spec.dateTo ?? '' }}
                onChange={change}
              />
            )}
          </>
        )}
      </Panel>
      <Dimensions {...parts} />
      <Measures {...parts} />
      {spec.dimensions.length + spec.measures.length === 0 && (
        <Panel>
          <MultiChoiceField
            label="Sütunlar (detay liste)"
            labels={Object.fromEntries(parts.fields.map(({ key, label }) => [key, label]))}
            value={spec.columns}
            onChange={(columns) => change({ columns })}
          />
        </Panel>
      )}
      <Filters {...parts} />
      <Order {...parts} />
    </>
  );
}

/** Swaps an entry with the one after it. */
const swapped = <Item,>(list: readonly Item[], index: number) => [
  ...list.slice(0, index),
  ...list.slice(index, index + 2).reverse(),
  ...list.slice(index + 2),
];

/**
 * The order of the groups matters, so each can be moved up or down. A field groups at most once:
 * those in use are missing from the list for adding, which also lets the field's key serve as the
 * key of its row.
 */
function Dimensions({ spec: { dimensions }, fields, change }: PartProps) {
  const set = (changed: ReportDimension[]) => change({ dimensions: changed });
  const left = fields.filter(
    (field) => isGroupableReportField(field) && !dimensions.some((one) => one.field === field.key),
  );
  return (
    <Panel>
      <SectionTitle>Gruplama</SectionTitle>
      {dimensions.map((dimension, index) => {
        // A group whose field the source doesn't have is still listed under its bare key, so that
        // it can be removed.
        const field = fields.find(({ key }) => key === dimension.field);
        const label = field?.label ?? dimension.field;
        // `swapped` trades an entry with the next one, so moving up means swapping from the place
        // before. With groups A, B and C, moving C up calls it with 1 and gives A, C, B. The first
        // entry has no way up and the last none down.
        return (
          <PartRow
            key={dimension.field}
            label={label}
            onRemove={() => set(without(dimensions, index))}
            buttons={
              <>
                {index > 0 && (
                  <IconButton
                    label={`${label}: Yukarı`}
                    glyph="↑"
                    onPress={() => set(swapped(dimensions, index - 1))}
                  />
                )}
                {index < dimensions.length - 1 && (
                  <IconButton
                    label={`${label}: Aşağı`}
                    glyph="↓"
                    onPress={() => set(swapped(dimensions, index))}
                  />
                )}
              </>
            }
          >
            {field?.type === 'date' && (
              <ChoiceChips
                label={`${label} dönemi`}
                labels={REPORT_DATE_BUCKET_LABELS}
                value={dimension.bucket ?? 'month'}
                onChange={(bucket) => set(replaced(dimensions, index, { ...dimension, bucket }))}
              />
            )}
          </PartRow>
        );
      })}
      {dimensions.length < MAX_DIMENSIONS && left.length > 0 && (
        <AddField
          label="Gruplama ekle"
          placeholder="Alan seçin (ör. Cari, Ay)"
          fields={left}
          onAdd={({ key, type }) =>
            set([...dimensions, { field: key, ...(type === 'date' && { bucket: 'month' }) }])
          }
        />
      )}
    </Panel>
  );
}

/**
 * One field may stand here more than once, as long as each time it is totalled in another way.
 */
function Measures({ spec: { measures }, fields, change }: PartProps) {
  const set = (changed: ReportMeasure[]) => change({ measures: changed });
  /** How a field can be totalled that isn't by another of its totals: one column would be the same as the other. */
  const freeAggregations = (field: ReportSourceField, own?: ReportMeasure) =>
    aggregationsFor(field).filter(
      (agg) => !measures.some((one) => one !== own && one.field === field.key && one.agg === agg),
    );
  // A total's own way stays among its chips because `own` is left out of the comparison, by
  // identity, so it must be the very object from the list. If a field has both a sum and an
  // average, the sum's row doesn't offer the average, and the other way round. A field whose ways
  // are all taken can't be added again.
  return (
    <Panel>
      <SectionTitle>Toplamlar</SectionTitle>
      {measures.map((measure, index) => {
        // Without its field a total keeps its row and the button that removes it, but offers no
        // other ways of totalling. The row's key is made from the whole measure, because the field
        // alone needn't be unique.
        const field = fields.find(({ key }) => key === measure.field);
        return (
          <PartRow
            key={measureKey(measure)}
            label={field?.label ?? measure.field}
            onRemove={() => set(without(measures, index))}
          >
            {field && (
              <ChipRow role="radiogroup" label={`${field.label} toplamı`}>
                {freeAggregations(field, measure).map((agg) => (
                  <Chip
                    key={agg}
                    label={REPORT_AGGREGATION_LABELS[agg]}
                    selected={agg === measure.agg}
                    onPress={() => set(replaced(measures, index, { ...measure, agg }))}
                  />
                ))}
              </ChipRow>
            )}
          </PartRow>
        );
      })}
      {measures.length < MAX_MEASURES && (
        <AddField
          label="Toplam ekle"
          placeholder="Alan seçin (ör. Net tutar)"
          fields={fields.filter((field) => freeAggregations(field).length > 0)}
          labelOf={(field) => (isNumericReportField(field) ? field.label : `${field.label} (sayım)`)}
          onAdd={(field) =>
            set([...measures, { field: field.key, agg: aggregationsFor(field)[0] ?? 'count' }])
          }
        />
      )}
    </Panel>
  );
}

const DIRECTIONS = { desc: 'azalan', asc: 'artan' } as const;

/**
 * The columns come from the spec and not from a result, so an order can be chosen before the
 * report has run.
 */
function Order({ spec, change }: PartProps) {
  // Each column gives two options, the descending one first. The text of `value` only identifies
  // an option, and `sort` carries what is stored, so nothing has to be parsed back out of the
  // text.
  const options = reportResultColumns(spec).flatMap(({ key, label }) =>
    (['desc', 'asc'] as const).map((dir) => ({
      value: `${dir} ${key}`,
      label: `${label} (${DIRECTIONS[dir]})`,
      sort: { key, dir },
    })),
  );
  // The value must be put together just as in `options`, direction before key, or the picker
  // wouldn't find the present order. A choice that matches no option, as when it is cleared,
  // stores null, which stands for the default order.
  return (
    <Panel>
      <SectionTitle>Sıralama</SectionTitle>
      <PickerField
        label="Sıralama"
        placeholder="Varsayılan"
        allowClear
        options={options}
        value={spec.sort && `${spec.sort.dir} ${spec.sort.key}`}
        onChange={(chosen) => change({ sort: options.find(({ value }) => value === chosen)?.sort ?? null })}
      />
      <PickerField
        label="Satır sınırı"
        options={ROW_LIMITS}
        value={String(spec.limit)}
        onChange={(limit) => change({ limit: Number(limit) })}
      />
    </Panel>
  );
}
