/*
 * Takes a file from choice to finished import in three steps: a preview is asked for, its columns
 * are matched to fields, and the job behind the preview is started. The hook holds the state of
 * all three, and the section draws it together with the latest jobs. The preview carries the job
 * id that a start needs, so nothing can be started without one. Once running jobs have ended, the
 * queries that an import touches are invalidated.
 */
import { useEffect, useState } from 'react';
import { ColumnMapping, type Mapping } from '@/business/import/column-mapping';
import { ImportFileButton } from '@/business/import/import-file-button';
import { previewFile } from '@/business/import/preview-file';
import {
  IMPORT_CHANGES,
  type InventoryImportJob,
  type InventoryImportPreview,
  invalidateQueries,
  inventory,
  type QueryResult,
} from '@/data';
import type { PickedFile } from '@/devices/pick-files';
import { shareFile } from '@/devices/share';
import type { InventoryImportDuplicateStrategy, InventoryImportType } from '@/domain';
import {
  type Action,
  FieldRow,
  KeyValues,
  Notice,
  Panel,
  PickerField,
  QueryView,
  RecordCard,
  SectionTitle,
  StatusBadge,
  useAction,
} from '@/ui';
import { isRunning, JobStatusBadge, SHOWN_JOBS } from './job-status';

/**
 * The keys are also the types the picker can hold; a type added here needs a look at isAlwaysNew
 * as well.
 */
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
/**
 * A job of a type without a label here shows the raw type.
 */
export const importName = ({ importType }: InventoryImportJob) => typeLabels[importType] ?? importType;

const STRATEGY_LABELS: Record<InventoryImportDuplicateStrategy, string> = {
  SKIP: 'Atla',
  UPDATE: 'Güncelle',
  FAIL: 'Durdur',
};

/** What a file of this kind brings is added to the stock each time: nothing tells its rows from new ones. */
const isAlwaysNew = (importType: InventoryImportType) => importType === 'OPENING_STOCK';

/**
 * The answer together with the type it was asked for, which tells later whether it still fits the
 * picker.
 */
type Preview = InventoryImportPreview & { importType: InventoryImportType };

/**
 * Passed in by the caller, so the hook reads the jobs but doesn't fetch them.
 */
type Jobs = QueryResult<InventoryImportJob[]>;

/** A file of goods on its way in: it is read, its columns are put to fields, and the service writes its rows. */
export function useFileImport(jobs: Jobs) {
  const [importType, setImportType] = useState<keyof typeof IMPORT_LABELS>('PRODUCTS');
  const [duplicateStrategy, setStrategy] = useState<InventoryImportDuplicateStrategy>('SKIP');
  const [read, setRead] = useState<Preview>();
  const [mapping, setMapping] = useState<Mapping<string>>({});
  const { run, busy } = useAction();
  // While the jobs are still loading this counts as not importing, so the first load invalidates
  // nothing by itself.
  useFreshStock(jobs.data?.some(isRunning) ?? false);

  // A preview that comes after another type was chosen is of no use any more.
  const preview = read?.importType === importType ? read : undefined;
  return {
    jobs,
    importType,
    // Clearing the preview here means that going from Ürünler to Lotlar and back doesn't bring the
    // old one up again; the file has to be read anew.
    chooseType(chosen: typeof importType) {
      setImportType(chosen);
      setRead(undefined);
    },
    duplicateStrategy,
    setStrategy,
    preview,
    // The type is the one chosen when reading began, both in the request and in the stored answer.
    // If PRODUCTS is asked for and LOTS is chosen before the answer comes, the answer is stored as
    // PRODUCTS and the preview stays undefined. A failure is left to the caller, and the earlier
    // preview and mapping remain.
    async readFile(file: PickedFile) {
      const answer = await previewFile(file, (fileAssetId) =>
        inventory.imports.preview({ fileAssetId, importType }),
      );
      setRead({ ...answer, importType });
      // Replaces what the user had mapped before, since the columns of another file may differ.
      setMapping(answer.suggestedMapping);
    },
    mapping,
    setMapping,
    isStarting: busy === 'start',
    // Does nothing without a preview that fits the chosen type. Preview, mapping and strategy are
    // those of the last render, so a press sends what the screen shows.
    async start() {
      if (!preview) return;
      // A field left without a column stays a key in the request; an undefined value would be
      // dropped once the request is written as JSON.
      const columns = Object.entries(mapping).map(([field, column]) => [field, column ?? '']);
      const request = { columnMapping: Object.fromEntries(columns), duplicateStrategy };
      await run(
        'start',
        async () => {
          await inventory.imports.start(preview.jobId, request);
          // Reached only after the service has answered. If the start fails or its answer is lost,
          // the preview and mapping stay, and the next press sends the same job id instead of
          // making a second job.
          setRead(undefined);
        },
        { fallback: 'İçe aktarma başlatılamadı.' },
      );
    },
  };
}

type FileImport = ReturnType<typeof useFileImport>;

/** The way from a file to the goods in it, as far as it has come, and the last imports. */
export function ImportSection({ preview, mapping, ...fileImport }: FileImport) {
  // Two cards depend on the preview at hand. A job that is PREVIEW_READY but isn't the one
  // previewed counts as abandoned, because its mapping is no longer held. A FAILED job can be
  // retried only while it is the one previewed, since start takes the job id and the columns from
  // there.
  return (
    <>
      <SectionTitle>İçe aktarma</SectionTitle>
      <FieldRow>
        <PickerField
          label="Tür"
          labels={IMPORT_LABELS}
          value={fileImport.importType}
          onChange={fileImport.chooseType}
        />
        {!isAlwaysNew(fileImport.importType) && (
          <PickerField
            label="Yinelenen satır"
            labels={STRATEGY_LABELS}
            value={fileImport.duplicateStrategy}
            onChange={fileImport.setStrategy}
          />
        )}
      </FieldRow>
      {isAlwaysNew(fileImport.importType) && (
        <Notice tone="warning">
          Her satır stoğa eklenir. Aynı satırları ikinci kez yüklerseniz miktarlar iki katına çıkar.
        </Notice>
      )}
      <ImportFileButton
        label="Belge seç ve önizle"
        variant={preview ? 'secondary' : 'primary'}
        types={['csv', 'xlsx']}
        read={fileImport.readFile}
        fallback="Önizleme alınamadı."
      />
      {preview && (
        <>
          <Panel>
            <KeyValues
              values={{
                Satır: preview.totalRows,
                'Yinelenen anahtar': !isAlwaysNew(preview.importType) && preview.duplicateKeyDescription,
              }}
            />
          </Panel>
          <ColumnMapping
            labels={Object.fromEntries(preview.targetFields.map((field) => [field, field]))}
            columns={preview.detectedColumns}
            mapping={mapping}
            onChange={fileImport.setMapping}
          />
        </>
      )}
      <QueryView query={fileImport.jobs}>
        {(jobs) =>
          jobs.slice(0, SHOWN_JOBS).map((job) => (
            <ImportCard
              key={job.id}
              job={job}
              isAbandoned={job.status === 'PREVIEW_READY' && job.id !== preview?.jobId}
              retry={
                job.status === 'FAILED' &&
                job.id === preview?.jobId && {
                  label: 'Yeniden dene',
                  busy: fileImport.isStarting,
                  onPress: fileImport.start,
                }
              }
            />
          ))
        }
      </QueryView>
    </>
  );
}

type ImportCardProps = {
  job: InventoryImportJob;
  /** Whether its preview was left without a start: nothing was written, and nothing will be. */
  isAbandoned: boolean;
  /**
   * False where the job can't be started again, and the card then shows no such action.
   */
  retry: Action | false;
};

/**
 * Shows one job with its counts or, if abandoned, a hint to choose the file again. Each card has
 * its own action runner, so sharing one report doesn't mark the other cards busy.
 */
function ImportCard({ job, isAbandoned, retry }: ImportCardProps) {
  const { id, status, successCount, errorCount, skippedCount, errorReportFileId } = job;
  const { run, busy } = useAction();
  // The id in the name keeps the reports of several imports apart, as in hata-raporu-7.csv for a
  // job with id 7.
  const shareReport = async () =>
    shareFile(`hata-raporu-${id}.csv`, await inventory.imports.errorReportUrl(id).fetch());
  return (
    <RecordCard
      title={importName(job)}
      badge={isAbandoned ? <StatusBadge label="Vazgeçildi" /> : <JobStatusBadge status={status} />}
      lines={[
        isAbandoned
          ? 'Başlatılmadı. İçe aktarmak için dosyayı yeniden seçin.'
          : `Sonuç: ${successCount} başarılı · ${errorCount} hatalı · ${skippedCount} atlanan`,
        errorReportFileId &&
          isAlwaysNew(job.importType) &&
          'Hata raporunda yalnızca hatalı satırlar var: onları düzeltip o dosyayı yükleyin.',
      ]}
      actions={[
        Boolean(errorReportFileId) && {
          label: 'Hata raporunu paylaş',
          busy: busy === 'share',
          onPress: () => run('share', shareReport, { fallback: 'Hata raporu indirilemedi.' }),
        },
        retry,
      ]}
    />
  );
}

/** What an import has written shows everywhere once it has ended. */
function useFreshStock(isImporting: boolean) {
  // The work is done in the cleanup, which React runs when the flag turns from true to false, and
  // also on unmount while an import still runs. With two overlapping imports the flag stays true
  // until the last one ends, so there is one invalidation, not two. Returning undefined while idle
  // keeps the start of an import from causing one.
  useEffect(() => (isImporting ? () => invalidateQueries(...IMPORT_CHANGES) : undefined), [isImporting]);
}
