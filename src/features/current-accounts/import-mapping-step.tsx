/*
 * Lets the user match the file's columns to account fields, decide what happens to duplicates,
 * look at a few sample rows and start the import. The mapping is state of this step and begins
 * with the service's suggestion, while the strategy is held by the caller. submitMapping checks
 * the mapping and passes it to start, and onStarted follows once the import is known to have
 * begun.
 */
import { useState } from 'react';
import { ColumnMapping } from '@/business/import/column-mapping';
import {
  IMPORT_DUPLICATE_STRATEGY_LABELS,
  IMPORT_FIELD_LABELS,
  type ImportDuplicateStrategy,
  type StartImportRequest,
} from '@/domain';
import { Button, ChoiceChips, Muted, Notice, Panel, Screen, SectionTitle, showError, useAction } from '@/ui';
import { accountImports, type ImportPreview } from './import-api';

type ImportMappingStepProps = {
  preview: ImportPreview;
  strategy: ImportDuplicateStrategy;
  onChangeStrategy: (strategy: ImportDuplicateStrategy) => void;
  onStarted: () => void;
};

/** The second step: which column fills which field, and what becomes of accounts that exist already. */
export function ImportMappingStep({
  preview,
  strategy,
  onChangeStrategy,
  onStarted,
}: ImportMappingStepProps) {
  const { jobId, totalRows, detectedColumns, suggestedMapping } = preview;
  // The suggestion is only the initial state; a different preview passed to the mounted component
  // would not replace the mapping.
  const [mapping, setMapping] = useState(suggestedMapping);
  const { run, busy } = useAction();

  const submitMapping = async () => {
    // The name is the one required field, and a null or empty column counts as unmapped.
    if (!mapping.name) {
      showError(`"${IMPORT_FIELD_LABELS.name}" alanı için bir sütun eşleştirmelisiniz.`);
      return;
    }
    // The strategy is sent even when neither code nor tax number is mapped and its choices are
    // hidden.
    const request = { columnMapping: mapping, duplicateStrategy: strategy };
    const fallback = 'İçe aktarma başlatılamadı.';
    if (await run('start', () => start(jobId, request), { fallback })) onStarted();
  };
  // The heading counts these rows, so a sample of three is announced as three, not five.
  const sampleRows = preview.sampleRows.slice(0, 5);
  return (
    <Screen footer={<Button label="İçe Aktarmayı Başlat" loading={busy !== null} onPress={submitMapping} />}>
      <Muted>{`${totalRows} satır tespit edildi. Sütun eşleştirmesini kontrol edin.`}</Muted>
      <ColumnMapping
        labels={IMPORT_FIELD_LABELS}
        required={['name']}
        columns={detectedColumns}
        mapping={mapping}
        onChange={setMapping}
      />
      {mapping.code || mapping.taxIdentifier ? (
        <>
          <SectionTitle>Tekrarlanan Kayıtlar (kod/vergi no eşleşirse)</SectionTitle>
          <ChoiceChips
            label="Tekrarlanan Kayıtlar"
            labels={IMPORT_DUPLICATE_STRATEGY_LABELS}
            value={strategy}
            onChange={onChangeStrategy}
          />
          <Muted>Kodu da vergi no’su da boş olan satırlar her yüklemede yeni cari açar.</Muted>
        </>
      ) : (
        <Notice tone="warning">
          Kod ya da vergi no eşleştirilmedi: kayıtlı cariler tanınmaz, her satır yeni cari açar. Aynı
          satırları ikinci kez yüklerseniz cariler ve açılış bakiyeleri iki katına çıkar.
        </Notice>
      )}
      <SectionTitle>{`Önizleme (ilk ${sampleRows.length} satır)`}</SectionTitle>
      {sampleRows.map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows of a file have no identity but their place.
        <Panel key={index}>
          {detectedColumns.filter(Boolean).map((column) => (
            <Muted key={column}>{`${column}: ${row[column] ?? ''}`}</Muted>
          ))}
        </Panel>
      ))}
    </Screen>
  );
}

/** After a lost answer the import may run already, and another one would create every account again. */
async function start(jobId: string, request: StartImportRequest): Promise<true> {
  try {
    await accountImports.start(jobId, request);
  } catch (error) {
    // The status has to be fresh, since a cached one could date from before the start. If this
    // request fails too, its error is the one thrown.
    const { status } = await accountImports.job(jobId).fetch({ fresh: true });
    // In this status the job has not begun, so the original error is passed on. With another
    // status, such as COMPLETED, the lost answer is treated as a successful start.
    if (status === 'PREVIEW_READY') throw error;
  }
  // Gives the caller a truthy result to test before it calls onStarted.
  return true;
}
