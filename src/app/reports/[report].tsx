import { Stack, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { type BusinessReportLookups, cards, type StoredReport, useQuery } from '@/data';
import {
  BUSINESS_REPORT_IDS,
  BUSINESS_REPORTS,
  type BusinessReportDefinition,
  type BusinessReportId,
  DATA_VIEW_TYPES,
  REPORT_LOOKUP_LABELS,
  type ReportColumn,
  type ReportLookupFilter,
  type ReportResult,
} from '@/domain';
import { CHART_VIEWS, isChartable, ReportChart } from '@/features/reports/report-chart';
import {
  defaultFilters,
  describeFilters,
  type ReportFilters,
  toQuery,
  withSaved,
} from '@/features/reports/report-filters';
import { ReportLine, reportTotals } from '@/features/reports/report-line';
import { SaveReportSheet } from '@/features/reports/save-report-sheet';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Chip,
  ChipRow,
  DateField,
  EmptyState,
  Explanation,
  FoldedFields,
  formatNumber,
  formatReportCell,
  GroupedList,
  LoadingSkeleton,
  Muted,
  PeriodFields,
  PickerField,
  pullToRefresh,
  QueryView,
  RefreshError,
  ReportRow,
  reportPresets,
  reportRoute,
  Screen,
  SearchField,
  StatStrip,
  StatTile,
  Toggle,
  useDebounced,
  useViewPreference,
  ViewChips,
} from '@/ui';

export default function BusinessReportScreen() {
  const { report, saved } = useLocalSearchParams<{ report: string; saved?: string }>();
  const id = BUSINESS_REPORT_IDS.find((known) => known === report);
  if (id) return <Report key={id} id={id} savedId={saved} />;
  return (
    <Screen>
      <EmptyState title="Rapor bulunamadı" />
    </Screen>
  );
}

const MAX_ROWS = 500;

function Report({ id, savedId }: { id: BusinessReportId; savedId: string | undefined }) {
  const wayTo = useWayTo();
  const definition = BUSINESS_REPORTS[id];
  const [filters, setFilters] = useState(() => defaultFilters(definition));
  const savedReports = useQuery(cards.savedReports.list(id));
  const [selectedId, setSelectedId] = useState<string>();
  const selected = savedReports.data?.find((report) => report.id === selectedId);
  const [isSaving, setSaving] = useState(false);

  const apply = (saved: StoredReport) => {
    setFilters(withSaved(definition, filters, saved.query));
    setSelectedId(saved.id);
  };
  // A report that is opened by its saved filters first has to find them.
  const [isReady, setReady] = useState(!savedId);
  if (!isReady && !savedReports.loading) {
    setReady(true);
    const opened = savedReports.data?.find((report) => report.id === savedId);
    if (opened) apply(opened);
  }

  const search = useDebounced(String(filters.search ?? '').trim(), 400);
  const query = toQuery('search' in filters ? { ...filters, search } : filters);
  const report = useQuery(isReady ? cards.reports.run(id, query) : null);
  const { view, setView, settings, setSettings } = useViewPreference(
    `report:${id}`,
    DATA_VIEW_TYPES,
    'cards',
  );

  const { columns = [], rows = [], notes = [] } = report.data ?? {};
  const views = isChartable(columns) ? (['cards', ...CHART_VIEWS, 'table'] as const) : (['cards'] as const);
  const shownView = views.find((offered) => offered === view) ?? 'cards';
  const listed = shownView === 'cards' ? rows.slice(0, MAX_ROWS) : [];
  const openRow = (column: ReportColumn, row: ReportResult['rows'][number]) => {
    const recordId = column.linkIdKey && row[column.linkIdKey];
    if (!column.link || !recordId) return undefined;
    return wayTo(reportRoute(column.link, String(recordId)));
  };

  return (
    <>
      <Stack.Screen options={{ title: definition.title }} />
      <GroupedList
        {...pullToRefresh(report)}
        header={
          <>
            <Explanation>{definition.description}</Explanation>
            <ChipRow role="group" label="Kayıtlı raporlar">
              <Chip
                label={selected?.isOwner ? 'Kaydı güncelle' : 'Kaydet / e-postayla gönder'}
                selected={false}
                onPress={() => setSaving(true)}
              />
              {savedReports.data?.map((saved) => (
                <Chip
                  key={saved.id}
                  label={`★ ${saved.name}`}
                  selected={saved.id === selectedId}
                  onPress={() => apply(saved)}
                />
              ))}
            </ChipRow>
            {savedReports.error && !savedReports.data && (
              <RefreshError message={savedReports.error} onRetry={savedReports.refresh} />
            )}
            <ReportFilterFields definition={definition} filters={filters} onChange={setFilters} />
            {isReady ? (
              <QueryView query={report}>
                {(result) => (
                  <>
                    <Figures result={result} />
                    {rows.length === 0 && (
                      <EmptyState title="Kayıt yok" description="Seçilen kriterlere uyan kayıt bulunamadı." />
                    )}
                    {rows.length > 0 && views.length > 1 && (
                      <ViewChips
                        value={shownView}
                        options={views}
                        labels={{ cards: 'Liste' }}
                        onChange={setView}
                      />
                    )}
                    {rows.length > 0 && shownView !== 'cards' && (
                      <ReportChart
                        result={result}
                        title={definition.title}
                        view={shownView}
                        settings={settings}
                        onChange={setSettings}
                      />
                    )}
                  </>
                )}
              </QueryView>
            ) : (
              <LoadingSkeleton />
            )}
          </>
        }
        groups={
          report.data && listed.length > 0
            ? [
                {
                  key: 'rows',
                  rows: listed.map((row, index) => ({ id: String(index), row })),
                  footer: (
                    <>
                      <Totals result={report.data} />
                      {rows.length > MAX_ROWS && (
                        <Muted>
                          {`İlk 500 satır gösteriliyor (toplam ${formatNumber(rows.length)}). Filtreleri daraltın.`}
                        </Muted>
                      )}
                    </>
                  ),
                },
              ]
            : []
        }
        listFooter={notes.length > 0 && notes.map((note) => <Muted key={note}>{`• ${note}`}</Muted>)}
        testID="business-report"
      >
        {({ row }) => report.data && <ReportLine result={report.data} row={row} openRow={openRow} />}
      </GroupedList>
      {isSaving && (
        <SaveReportSheet
          reportId={id}
          filters={query}
          existing={selected?.isOwner ? selected : null}
          onClose={() => setSaving(false)}
          onSaved={(saved) => setSelectedId(saved.id)}
        />
      )}
    </>
  );
}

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

function ReportFilterFields({ definition, filters, onChange }: ReportFilterFieldsProps) {
  const lookups = useQuery(definition.lookups.length > 0 ? cards.reports.lookups() : null);
  const change = (changes: ReportFilters) => onChange({ ...filters, ...changes });
  const textOf = (key: string) => String(filters[key] ?? '');
  const period = { dateFrom: textOf('dateFrom'), dateTo: textOf('dateTo') };
  const presets = definition.date === 'range' ? reportPresets() : [];
  // On the first of a month several of them mean the same days.
  const chosen = presets.find(({ from, to }) => from === period.dateFrom && to === period.dateTo);
  const names = Object.fromEntries(definition.lookups.map((key) => [key, lookups.data?.[LOOKUP_LISTS[key]]]));
  const isFilterless = definition.date === 'none' && Object.keys(filters).length === 0;

  return (
    <>
      {presets.length > 0 && (
        <ChipRow role="radiogroup" label="Dönem">
          {presets.map((preset) => (
            <Chip
              key={preset.label}
              label={preset.label}
              selected={preset === chosen}
              onPress={() => change({ dateFrom: preset.from, dateTo: preset.to })}
            />
          ))}
        </ChipRow>
      )}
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
            <PickerField
              key={key}
              label={REPORT_LOOKUP_LABELS[key]}
              placeholder="Tümü"
              allowClear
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

function Figures({ result: { summary = [], currency } }: { result: ReportResult }) {
  if (summary.length === 0) return null;
  return (
    <StatStrip>
      {summary.map(({ label, hint, tone, ...item }) => (
        <StatTile
          key={label}
          label={label}
          value={formatReportCell(item, item, 'value', item.currency ?? currency)}
          hint={hint}
          tone={tone === 'error' || tone === 'warning' ? tone : undefined}
        />
      ))}
    </StatStrip>
  );
}

function Totals({ result }: { result: ReportResult }) {
  const values = reportTotals(result);
  return values.length > 0 && <ReportRow strong title="Toplam" values={values} />;
}
