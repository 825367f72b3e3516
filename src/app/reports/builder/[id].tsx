/*
 * Opens the report editor for a new report, if the id in the route is 'new', or else for a stored
 * one. Both ways first load the data sources offered to the user and show a notice instead of the
 * editor if there are none. A stored report is loaded together with the sources, so the editor
 * mounts with both at hand.
 */
import { Stack, useLocalSearchParams } from 'expo-router';
import { combineQueries, finance, useQuery } from '@/data';
import { EmptyState } from '@/design-system';
import { ReportEditor } from '@/features/reports/report-editor';
import { QueryScreen, Screen } from '@/ui';

export default function ReportBuilderEditScreen() {
  const { id, template } = useLocalSearchParams<{ id: string; template?: string }>();
  // The keys mount everything below anew when the template or the id changes.
  return id === 'new' ? <NewReport key={template} template={template} /> : <StoredReport key={id} id={id} />;
}

function NewReport({ template }: { template: string | undefined }) {
  const sources = useQuery(finance.reportBuilder.sources());
  return (
    <>
      <Stack.Screen options={{ title: 'Yeni rapor' }} />
      <QueryScreen query={sources} ownScreen={false}>
        {(offered) =>
          offered.length > 0 ? (
            <ReportEditor sources={offered} report={null} template={template} />
          ) : (
            <NoSources />
          )
        }
      </QueryScreen>
    </>
  );
}

function StoredReport({ id }: { id: string }) {
  const sources = useQuery(finance.reportBuilder.sources());
  // Asks for a fresh copy, so that editing does not start from an outdated one.
  const stored = useQuery(finance.reportBuilder.report(id), { fresh: true });
  return (
    <QueryScreen
      query={combineQueries({ sources, report: stored })}
      errorTitle={stored.error ? 'Rapor bulunamadı' : undefined}
      ownScreen={false}
    >
      {({ sources, report }) => (
        <>
          <Stack.Screen options={{ title: report.name }} />
          {sources.length > 0 ? <ReportEditor sources={sources} report={report} /> : <NoSources />}
        </>
      )}
    </QueryScreen>
  );
}

const NoSources = () => (
  <Screen>
    <EmptyState
      title="Yetki yok"
      description="Rapor oluşturmak için satış, kasa, cari ya da stok görüntüleme yetkiniz olmalı."
    />
  </Screen>
);
