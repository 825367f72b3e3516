/*
 * Offers templates to start from and lists the saved reports, both leading to the editor. The two
 * queries are shown by separate views, so the saved reports do not have to wait for the sources,
 * while a pull refreshes both. A template opens the editor for a new report with its key in the
 * address; a saved report opens by its id.
 */
import { useRouter } from 'expo-router';
import { finance, useQuery } from '@/data';
import { Button } from '@/design-system';
import { type CustomReport, REPORT_SOURCE_DEFS, REPORT_TEMPLATES } from '@/domain';
import { Explanation, joinTexts, ListGroup, ListItem, pullToRefresh, QueryView, Screen } from '@/ui';

export default function ReportBuilderListScreen() {
  const router = useRouter();
  const reports = useQuery(finance.reportBuilder.list());
  // Decides which templates are offered: one stays only if its spec.source is among the ids read
  // here, so nobody starts from a template whose source they are not offered.
  const sources = useQuery(finance.reportBuilder.sources());
  return (
    <Screen
      {...pullToRefresh(reports, sources)}
      footer={<Button label="Yeni rapor" onPress={() => router.push('/reports/builder/new')} />}
      testID="report-builder-list"
    >
      <Explanation>
        Satış, kasa, cari ve stok verilerinden kendi raporunuzu hazırlayın; tablo ya da grafik olarak görüp
        kaydedin.
      </Explanation>
      <QueryView query={sources}>
        {(offered) => (
          <ListGroup title="Hazır şablonla başla" iconInset={false}>
            {REPORT_TEMPLATES.filter(({ spec }) => offered.some(({ id }) => id === spec.source)).map(
              ({ key, label, spec }) => (
                <ListItem
                  key={key}
                  title={label}
                  subtitle={REPORT_SOURCE_DEFS[spec.source].label}
                  onPress={() => router.push(`/reports/builder/new?template=${key}`)}
                />
              ),
            )}
          </ListGroup>
        )}
      </QueryView>
      <QueryView
        query={reports}
        empty={{
          title: 'Henüz kaydedilmiş rapor yok',
          description: 'Yeni rapor oluşturun ya da bir şablonla başlayın.',
        }}
      >
        {(saved) => (
          <ListGroup title="Raporlarım ve paylaşılanlar" iconInset={false}>
            {saved.map((report) => (
              <ListItem
                key={report.id}
                title={report.name}
                subtitle={describe(report)}
                onPress={() => router.push(`/reports/builder/${report.id}`)}
              />
            ))}
          </ListGroup>
        )}
      </QueryView>
    </Screen>
  );
}

/**
 * Somebody's own report that is not shared shows just the label of its source. One shared by
 * another user adds the name of the owner and the mark for sharing.
 */
const describe = ({ spec: { source }, isOwner, ownerName, isShared }: CustomReport) =>
  joinTexts(REPORT_SOURCE_DEFS[source].label, !isOwner && ownerName, isShared && 'paylaşıldı');
