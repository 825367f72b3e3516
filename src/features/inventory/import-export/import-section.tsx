import { useEffect, useState } from 'react';
import { ColumnMapping, type Mapping } from '@/business/import/column-mapping';
import { ImportFileButton } from '@/business/import/import-file-button';
import {
  type InventoryImportJob,
  type InventoryImportPreview,
  invalidateQueries,
  inventory,
  type QueryResult,
  uploadPickedFile,
} from '@/data';
import { shareFile } from '@/devices/share';
import type { InventoryImportDuplicateStrategy, InventoryImportType } from '@/domain';
import {
  Button,
  FieldRow,
  KeyValues,
  Panel,
  PickerField,
  QueryView,
  RecordCard,
  SectionTitle,
  useAction,
} from '@/ui';
import { isRunning, JobStatusBadge, SHOWN_JOBS } from './job-status';

const IMPORT_LABELS = {
  PRODUCTS: 'Ürünler',
  BARCODES: 'Barkodlar',
  OPENING_STOCK: 'Açılış stoku',
  PRICE_LIST_ITEMS: 'Fiyat satırları',
  LOTS: 'Lotlar',
  SERIALS: 'Seriler',
} as const;

/** Other clients import more than this one offers. */
const typeLabels: Partial<Record<InventoryImportType, string>> = IMPORT_LABELS;

const STRATEGY_LABELS: Record<InventoryImportDuplicateStrategy, string> = {
  SKIP: 'Atla',
  UPDATE: 'Güncelle',
  FAIL: 'Durdur',
};

const FILE_TYPES = [
  'text/csv',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'text/comma-separated-values',
];

type Preview = InventoryImportPreview & { importType: InventoryImportType };

/** Reads a file of goods, puts its columns to fields and lets the service write its rows. */
export function ImportSection({ jobs }: { jobs: QueryResult<InventoryImportJob[]> }) {
  const [importType, setImportType] = useState<keyof typeof IMPORT_LABELS>('PRODUCTS');
  const [duplicateStrategy, setStrategy] = useState<InventoryImportDuplicateStrategy>('SKIP');
  const [read, setRead] = useState<Preview>();
  const [mapping, setMapping] = useState<Mapping<string>>({});
  const { run, busy } = useAction();
  useFreshStock(jobs.data?.some(isRunning) ?? false);

  // A preview that comes after another type was chosen is of no use any more.
  const preview = read?.importType === importType ? read : undefined;
  const start = async () => {
    if (!preview) return;
    const started = await run(
      'start',
      async () => {
        const columns = Object.entries(mapping).map(([field, column]) => [field, column ?? '']);
        const columnMapping = Object.fromEntries(columns);
        await inventory.imports.start(preview.jobId, { columnMapping, duplicateStrategy });
        return true;
      },
      { invalidate: ['inv:imports:'], fallback: 'İçe aktarma başlatılamadı.' },
    );
    if (started) setRead(undefined);
  };
  const shareReport = ({ id }: InventoryImportJob) =>
    run(
      id,
      async () => shareFile(`hata-raporu-${id}.csv`, await inventory.imports.errorReportUrl(id).fetch()),
      { fallback: 'Hata raporu indirilemedi.' },
    );

  return (
    <>
      <SectionTitle>İçe aktarma</SectionTitle>
      <FieldRow>
        <PickerField
          label="Tür"
          labels={IMPORT_LABELS}
          value={importType}
          onChange={(chosen) => {
            setImportType(chosen);
            setRead(undefined);
          }}
        />
        <PickerField
          label="Yinelenen satır"
          labels={STRATEGY_LABELS}
          value={duplicateStrategy}
          onChange={setStrategy}
        />
      </FieldRow>
      <ImportFileButton
        label="Belge seç ve önizle"
        variant={preview ? 'secondary' : 'primary'}
        types={FILE_TYPES}
        read={async (file) => {
          const { id: fileAssetId } = await uploadPickedFile(file);
          const answer = await inventory.imports.preview({ fileAssetId, importType });
          setRead({ ...answer, importType });
          setMapping(answer.suggestedMapping);
        }}
        invalidate={['inv:imports:']}
        fallback="Önizleme alınamadı."
      />
      {preview && (
        <>
          <Panel>
            <KeyValues
              values={{ Satır: preview.totalRows, 'Yinelenen anahtar': preview.duplicateKeyDescription }}
            />
          </Panel>
          <ColumnMapping
            labels={Object.fromEntries(preview.targetFields.map((field) => [field, field]))}
            columns={preview.detectedColumns}
            mapping={mapping}
            onChange={setMapping}
          />
          <Button label="İçe aktarmayı başlat" loading={busy === 'start'} onPress={start} />
        </>
      )}
      <QueryView query={jobs}>
        {(all) =>
          all.slice(0, SHOWN_JOBS).map((job) => (
            <RecordCard
              key={job.id}
              title={typeLabels[job.importType] ?? job.importType}
              badge={<JobStatusBadge status={job.status} />}
              lines={[
                `Sonuç: ${job.successCount} başarılı · ${job.errorCount} hatalı · ${job.skippedCount} atlanan`,
              ]}
              actions={[
                job.errorReportFileId !== null && {
                  label: 'Hata raporunu paylaş',
                  busy: busy === job.id,
                  onPress: () => shareReport(job),
                },
                job.status === 'FAILED' &&
                  job.id === preview?.jobId && {
                    label: 'Yeniden dene',
                    busy: busy === 'start',
                    onPress: start,
                  },
              ]}
            />
          ))
        }
      </QueryView>
    </>
  );
}

/** What an import has written shows everywhere once it has ended. */
function useFreshStock(isImporting: boolean) {
  useEffect(() => (isImporting ? () => invalidateQueries('inv:') : undefined), [isImporting]);
}
