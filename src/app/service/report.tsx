/*
 * Shows the service figures of a period: headline tiles first, then the tickets broken down by
 * fault type, operation, technician and status. PeriodReport gets the reading function and passes
 * the report to Figures, which reshapes each list into rows of label and count so that one
 * Breakdown can draw them all.
 */
import { PeriodReport } from '@/business/period-report';
import { SERVICE_OPERATION_LABELS, SERVICE_STATUS_LABELS } from '@/domain';
import { type ServiceReport, serviceApi } from '@/features/service/service-api';
import { sum } from '@/lib';
import { Muted, money, Panel, percent, ReportRow, SectionTitle, StatTile, StatTiles } from '@/ui';

export default function ServiceReportScreen() {
  return (
    <PeriodReport read={serviceApi.report} testID="service-report">
      {(report) => <Figures {...report} />}
    </PeriodReport>
  );
}

/**
 * The rest, report, keeps the four lists for the breakdowns. averageDays may be undefined, which
 * shows as a dash and not as 0 days.
 */
function Figures({ received, delivered, open, inWarranty, averageDays, revenue, ...report }: ServiceReport) {
  return (
    <>
      <StatTiles>
        <StatTile label="Kabul edilen" value={received} />
        <StatTile label="Teslim edilen" value={delivered} />
        <StatTile label="Açık" value={open} tone={open > 0 ? 'warning' : undefined} />
        <StatTile label="Ort. teslim süresi" value={averageDays === undefined ? '—' : `${averageDays} gün`} />
        <StatTile
          label="Ciro (teslim edilen)"
          value={money(revenue)}
          hint={`${inWarranty} kayıt garanti kapsamında`}
        />
      </StatTiles>
      <Breakdown
        title="Arıza sebebi"
        rows={report.byFaultType.map(({ name, count }) => ({ label: name, count }))}
      />
      <Breakdown
        title="İşlem türü"
        rows={report.byOperation.map(({ operation, count }) => ({
          label: operation ? SERVICE_OPERATION_LABELS[operation] : 'Belirtilmemiş',
          count,
        }))}
      />
      <Breakdown
        title="Teknisyen"
        rows={report.byTechnician.map((technician) => ({
          label: `${technician.name} (${technician.delivered} teslim)`,
          count: technician.count,
          revenue: technician.revenue,
        }))}
      />
      <Breakdown
        title="Durum"
        rows={report.byStatus.map(({ status, count }) => ({ label: SERVICE_STATUS_LABELS[status], count }))}
      />
    </>
  );
}

/**
 * revenue is an amount as text, and only the technician rows carry it; a row without it gets no
 * 'Ciro' value.
 */
type BreakdownProps = {
  title: string;
  rows: readonly { label: string; count: number; revenue?: string }[];
};

/** How the tickets are spread, each row with its share. */
function Breakdown({ title, rows }: BreakdownProps) {
  // Shares are taken from the sum of these rows, not from the report's totals. Counts 3 and 1 give
  // 75 and 25; 1, 1 and 1 give 33 each, so rounded shares need not add up to 100. If every count
  // is 0, dividing by 1 yields 0 where 0 / 0 would be NaN.
  const total = sum(rows.map(({ count }) => count)) || 1;
  return (
    <>
      <SectionTitle>{title}</SectionTitle>
      <Panel>
        {rows.length === 0 && <Muted>Kayıt yok.</Muted>}
        {rows.map(({ label, count, revenue }, index) => (
          <ReportRow
            // Two technicians may have one name.
            // biome-ignore lint/suspicious/noArrayIndexKey: the rows hold no state
            key={index}
            title={label}
            amount={`${count} kayıt`}
            values={[
              ['Pay', percent(Math.round((100 * count) / total))],
              ...(revenue === undefined ? [] : [['Ciro', money(revenue)] as const]),
            ]}
          />
        ))}
      </Panel>
    </>
  );
}
