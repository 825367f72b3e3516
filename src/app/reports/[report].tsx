/*
 * Runs the business report named in the route and shows it as cards, chart or table. Filters held
 * in state become a query, the query drives the request, and the result feeds the figures, the
 * views and the totals. Saved filters can replace the current ones, from a chip or from the saved
 * parameter of the route; in the second case the report waits until the saved list was read. The
 * save sheet receives the same query that the report runs with.
 */
import { Stack, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import {
  BUSINESS_REPORT_IDS,
  BUSINESS_REPORTS,
  type BusinessReportId,
  DATA_VIEW_TYPES,
  type ReportColumn,
  type ReportResult,
} from '@/domain';
import { CHART_VIEWS, isChartable, ReportChart } from '@/features/reports/report-chart';
import { ReportFilterFields } from '@/features/reports/report-filter-fields';
import { defaultFilters, onNewDay, toQuery, withSaved } from '@/features/reports/report-filters';
import { ReportLine, reportTotals } from '@/features/reports/report-line';
import { businessReports, type StoredReport, savedReports } from '@/features/reports/reports-api';
import { SaveReportSheet } from '@/features/reports/save-report-sheet';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Chip,
  ChipRow,
  EmptyState,
  Explanation,
  formatNumber,
  formatReportCell,
  GroupedList,
  LoadingSkeleton,
  Muted,
  pullToRefresh,
  QueryView,
  RefreshError,
  ReportRow,
  reportRoute,
  Screen,
  StatTile,
  StatTiles,
  useDebounced,
  useToday,
  useViewPreference,
  ViewChips,
} from '@/ui';

export default function BusinessReportScreen() {
  const { report, saved } = useLocalSearchParams<{ report: string; saved?: string }>();
  // Looking the text of the route up among the known ids narrows it to BusinessReportId, and an
  // unknown one ends in the empty state.
  const id = BUSINESS_REPORT_IDS.find((known) => known === report);
  // The key mounts a new Report when the id changes, so filters and selection of one report do not
  // carry over to another.
  if (id) return <Report key={id} id={id} savedId={saved} />;
  return (
    <Screen>
      <EmptyState title="Rapor bulunamadı" />
    </Screen>
  );
}

/**
 * Limits the cards alone: the chart views and the totals get the whole result. With 620 rows, 500
 * cards are listed and the footer gives 620 as the total. The footer text spells out the 500
 * itself, so both have to change together.
 */
const MAX_ROWS = 500;

function Report({ id, savedId }: { id: BusinessReportId; savedId: string | undefined }) {
  const wayTo = useWayTo();
  const definition = BUSINESS_REPORTS[id];
  const [filters, setFilters] = useState(() => defaultFilters(definition));
  const today = useToday('turkey');
  const [day, setDay] = useState(today);
  // State is set while rendering, so React renders again before the old day reaches the screen.
  // This ends after one pass, because day then equals today. onNewDay needs the old day as well as
  // the new one, so it has to be called with the value from before the change.
  if (day !== today) {
    setDay(today);
    setFilters(onNewDay(definition, filters, day, today));
  }
  const stored = useQuery(savedReports.list(id));
  const [selectedId, setSelectedId] = useState<string>();
  // Only the id is kept in state and the record is looked up in the current list. A refreshed list
  // thus shows its new content here, and a record that is gone gives undefined.
  const selected = stored.data?.find((report) => report.id === selectedId);
  const [isSaving, setSaving] = useState(false);

  const apply = (saved: StoredReport) => {
    setFilters(withSaved(definition, filters, saved.query));
    setSelectedId(saved.id);
  };
  // A report that is opened by its saved filters first has to find them.
  const [isReady, setReady] = useState(!savedId);
  // Without a savedId isReady starts as true and this never runs. Otherwise it runs once, when the
  // list has stopped loading, whether or not it brought data. If the id is not found, the report
  // starts with the default filters instead of waiting for ever.
  if (!isReady && !stored.loading) {
    setReady(true);
    const opened = stored.data?.find((report) => report.id === savedId);
    if (opened) apply(opened);
  }

  // Only the search text waits for a pause of 400 ms; changes to the other filters reach the query
  // at once. Trimming comes first, so a blank typed at the end does not start another request.
  const search = useDebounced(String(filters.search ?? '').trim(), 400);
  // The delayed text replaces the typed one only where the filters have a search at all, so a
  // report without it gets no such key.
  const query = toQuery('search' in filters ? { ...filters, search } : filters);
  // The null holds the request back until the saved filters are applied. Without it the report
  // would first run with the defaults.
  const report = useQuery(isReady ? businessReports.run(id, query) : null);
  const { view, setView, settings, setSettings } = useViewPreference(
    `report:${id}`,
    DATA_VIEW_TYPES,
    'cards',
  );

  // The empty defaults let everything below be worked out while there is no result yet.
  const { columns = [], rows = [], notes = [] } = report.data ?? {};
  const views = isChartable(columns) ? (['cards', ...CHART_VIEWS, 'table'] as const) : (['cards'] as const);
  // The remembered view may not fit this result, for example 'table' when the columns cannot be
  // charted. Cards are shown then, and the stored preference stays as it is.
  const shownView = views.find((offered) => offered === view) ?? 'cards';
  // For the other views the list stays empty. That leaves out the group with its totals and row
  // note, and the chart in the header takes its place.
  const listed = shownView === 'cards' ? rows.slice(0, MAX_ROWS) : [];
  // A cell leads somewhere only if its column names both a link and the key of an id, and the row
  // holds a value under that key. In every other case the result is undefined.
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
              {stored.data?.map((saved) => (
                <Chip
                  key={saved.id}
                  label={`★ ${saved.name}`}
                  selected={saved.id === selectedId}
                  onPress={() => apply(saved)}
                />
              ))}
            </ChipRow>
            {stored.error && !stored.data && <RefreshError message={stored.error} onRetry={stored.refresh} />}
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

/**
 * A figure's own currency goes before that of the report. Tones other than error and warning are
 * dropped, so such a tile gets none.
 */
function Figures({ result: { summary = [], currency } }: { result: ReportResult }) {
  if (summary.length === 0) return null;
  return (
    <StatTiles>
      {summary.map(({ label, hint, tone, ...item }) => (
        <StatTile
          key={label}
          label={label}
          value={formatReportCell(item, item, 'value', item.currency ?? currency)}
          hint={hint}
          tone={tone === 'error' || tone === 'warning' ? tone : undefined}
        />
      ))}
    </StatTiles>
  );
}

/**
 * The sums are worked out from the whole result, so they also cover rows beyond the listed 500.
 * Without any values nothing is rendered.
 */
function Totals({ result }: { result: ReportResult }) {
  const values = reportTotals(result);
  return values.length > 0 && <ReportRow strong title="Toplam" values={values} />;
}
