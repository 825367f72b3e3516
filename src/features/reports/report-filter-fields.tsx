/*
 * Draws the filters of a business report from its definition. It keeps no filter state: inputs
 * show what the filters property holds, and each change is merged into it and handed up as a
 * whole. Search and dates stay in sight, while selects, lookups and toggles are folded under a
 * line that describes them. The choices for lookups are loaded separately, and only for reports
 * that have any.
 */
import { useQuery } from '@/data';
import { type BusinessReportDefinition, REPORT_LOOKUP_LABELS, type ReportLookupFilter } from '@/domain';
import {
  DateField,
  FilterPicker,
  FoldedFields,
  PeriodFields,
  PickerField,
  RefreshError,
  ReportPeriodChips,
  SearchField,
  Toggle,
} from '@/ui';
import { describeFilters, type ReportFilters } from './report-filters';
import { type BusinessReportLookups, businessReports } from './reports-api';

/**
 * Says under which name the loaded lookups hold the choices for each filter. The record type
 * demands an entry for every lookup filter, so a new one won't compile until its list is named
 * here.
 */
const LOOKUP_LISTS: Record<ReportLookupFilter, keyof BusinessReportLookups> = {
  warehouseId: 'warehouses',
  categoryId: 'categories',
  brandId: 'brands',
  groupId: 'groups',
  salesRepId: 'salesReps',
  projectId: 'projects',
  branchId: 'branches',
};

type ReportFilterFieldsProps = {
  definition: BusinessReportDefinition;
  filters: ReportFilters;
  onChange: (filters: ReportFilters) => void;
};

/** The filters that a report has, the usual ones in sight. */
export function ReportFilterFields({ definition, filters, onChange }: ReportFilterFieldsProps) {
  // The hook has to run on each render, so a report without lookups passes null instead of
  // skipping the call.
  const lookups = useQuery(definition.lookups.length > 0 ? businessReports.lookups() : null);
  // Keeps all other filters, since onChange expects the complete set. Two changes made before the
  // next render would both start from the same filters.
  const change = (changes: ReportFilters) => onChange({ ...filters, ...changes });
  // Inputs need a text, while a filter may be missing or be a boolean. What is missing reads as
  // blank.
  const textOf = (key: string) => String(filters[key] ?? '');
  const period = { dateFrom: textOf('dateFrom'), dateTo: textOf('dateTo') };
  // The lists by filter key, used both for the pickers and for the description. Until they have
  // loaded each is undefined, and the description falls back on the label of the filter instead of
  // a name.
  const names = Object.fromEntries(definition.lookups.map((key) => [key, lookups.data?.[LOOKUP_LISTS[key]]]));
  // Goes by the keys and not by their values: a filter that is blank still counts, so the folded
  // part doesn't vanish when everything is cleared.
  const isFilterless = definition.date === 'none' && Object.keys(filters).length === 0;

  return (
    <>
      {definition.date === 'range' && <ReportPeriodChips value={period} onChange={change} />}
      {definition.date === 'asOf' && (
        <DateField label="Tarih itibarıyla" value={textOf('asOf')} onChange={(asOf) => change({ asOf })} />
      )}
      {definition.search !== null && (
        <SearchField
          label="Ara"
          placeholder={definition.search}
          value={textOf('search')}
          onChange={(search) => change({ search })}
        />
      )}
      {!isFilterless && (
        <FoldedFields title="Filtreler" holds={describeFilters(definition, filters, names)}>
          {definition.date === 'range' && <PeriodFields value={period} onChange={change} />}
          {definition.selects.map(({ key, label, options }) => (
            <PickerField
              key={key}
              label={label}
              options={options}
              value={textOf(key)}
              onChange={(value) => change({ [key]: value })}
            />
          ))}
          {lookups.error && !lookups.data && (
            <RefreshError message={lookups.error} onRetry={lookups.refresh} />
          )}
          {definition.lookups.map((key) => (
            <FilterPicker
              key={key}
              label={REPORT_LOOKUP_LABELS[key]}
              searchable
              options={names[key]?.map(({ id, name }) => ({ value: id, label: name }))}
              value={textOf(key)}
              onChange={(id) => change({ [key]: id ?? '' })}
            />
          ))}
          {definition.toggles.map(({ key, label }) => (
            <Toggle
              key={key}
              label={label}
              value={filters[key] === true}
              onChange={(value) => change({ [key]: value })}
            />
          ))}
        </FoldedFields>
      )}
    </>
  );
}
