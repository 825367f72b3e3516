/*
 * Starts exports of inventory data and lists the latest jobs with what can be done about them. The
 * two pickers hold the type and format that go into a new job. The jobs come in as a query result,
 * so their progress shows through that query and not through state kept here. One action runner
 * serves the start button and the cards, and its key tells which of them is busy.
 */
import { useState } from 'react';
import { type InventoryExportJob, inventory, Permission, type QueryResult, usePermissions } from '@/data';
import { shareFile } from '@/devices/share';
import { type InventoryExportFormat, type InventoryExportType, labelled } from '@/domain';
import {
  Button,
  FieldRow,
  labelOptions,
  PickerField,
  QueryView,
  RecordCard,
  SectionTitle,
  showError,
  useAction,
} from '@/ui';
import { JobStatusBadge, SHOWN_JOBS } from './job-status';

/**
 * The keys also make up the type of the picker's state, so a kind of export added here can be
 * chosen at once.
 */
const EXPORT_LABELS = {
  PRODUCTS: 'Ürünler',
  LOW_STOCK: 'Düşük stok',
  STOCK_VALUE: 'Stok değeri',
  WAREHOUSE_BALANCES: 'Depo bakiyeleri',
  STOCK_MOVEMENTS: 'Stok hareketleri',
} as const;

/** Other clients export more than this one offers. */
const typeLabels: Partial<Record<InventoryExportType, string>> = EXPORT_LABELS;
/**
 * A job of a type without a label here shows the raw type as its title.
 */
export const exportName = ({ exportType }: Pick<InventoryExportJob, 'exportType'>) =>
  typeLabels[exportType] ?? exportType;

const FORMAT_LABELS = labelled<InventoryExportFormat>({ CSV: 'CSV', EXCEL: 'Excel' });

/** Lets the service write a table of goods, and offers the file to other apps. */
export function ExportSection({ jobs }: { jobs: QueryResult<InventoryExportJob[]> }) {
  // Decides both whether the picker lists the stock value and whether a start with it goes
  // through.
  const maySeeCost = usePermissions().can(Permission.STOCK_VIEW_COST);
  const [exportType, setExportType] = useState<keyof typeof EXPORT_LABELS>('PRODUCTS');
  const [format, setFormat] = useState<InventoryExportFormat>('CSV');
  const { run, busy } = useAction();

  const start = () => {
    // The picker hides this type without the permission, but a choice made while the permission
    // held would still be in state.
    if (exportType === 'STOCK_VALUE' && !maySeeCost) {
      showError('Stok değeri dışa aktarma maliyet yetkisi ister.');
      return;
    }
    run('start', () => inventory.exports.create({ exportType, format }), {
      fallback: 'Dışa aktarma başlatılamadı.',
    });
  };
  // Type and format come from the job, not from the pickers, which may have moved on since. A
  // LOW_STOCK job written as EXCEL is shared as LOW_STOCK.xlsx. The job's id is the action key, so
  // the busy mark falls on its own card, and the download address is asked for at the press, not
  // when the list is drawn.
  const share = ({ id, exportType: name, format: written }: InventoryExportJob) =>
    run(
      id,
      async () =>
        shareFile(
          `${name}.${written === 'EXCEL' ? 'xlsx' : 'csv'}`,
          await inventory.exports.downloadUrl(id).fetch(),
        ),
      { fallback: 'Dosya paylaşılamadı.' },
    );

  return (
    <>
      <SectionTitle>Dışa aktarma</SectionTitle>
      <FieldRow>
        <PickerField
          label="Tür"
          options={labelOptions(EXPORT_LABELS).filter(({ value }) => value !== 'STOCK_VALUE' || maySeeCost)}
          value={exportType}
          onChange={setExportType}
        />
        <PickerField label="Biçim" labels={FORMAT_LABELS} value={format} onChange={setFormat} />
      </FieldRow>
      <Button label="Dışa aktarmayı başlat" loading={busy === 'start'} onPress={start} />
      <QueryView query={jobs}>
        {(all) =>
          all.slice(0, SHOWN_JOBS).map((job) => (
            <RecordCard
              key={job.id}
              title={exportName(job)}
              badge={<JobStatusBadge status={job.status} />}
              lines={[FORMAT_LABELS[job.format]]}
              actions={[
                job.status === 'COMPLETED' && {
                  label: 'İndir ve paylaş',
                  busy: busy === job.id,
                  onPress: () => share(job),
                },
                job.status === 'FAILED' && { label: 'Yeniden dene', busy: busy === 'start', onPress: start },
              ]}
            />
          ))
        }
      </QueryView>
    </>
  );
}
