/*
 * Lets the user pick a CSV or Excel file, has the service preview it and hands the result to
 * onRead, which a failed preview never reaches.
 */
import { ImportFileButton } from '@/business/import/import-file-button';
import { previewFile } from '@/business/import/preview-file';
import { IMPORT_FIELD_LABELS } from '@/domain';
import { Muted, Panel, Screen } from '@/ui';
import { accountImports, type ImportPreview } from './import-api';

/** The first step: the user picks a file, and the service looks into it. */
export function ImportFileStep({ onRead }: { onRead: (preview: ImportPreview) => void }) {
  // The supported columns are listed from the same labels that the mapping step shows.
  return (
    <Screen>
      <Panel>
        <Muted>
          {`CSV veya Excel (.xlsx) dosyası seçin. Desteklenen sütunlar: ${Object.values(IMPORT_FIELD_LABELS).join(', ')}.`}
        </Muted>
        <ImportFileButton
          label="Dosya Seç…"
          read={async (file) => onRead(await previewFile(file, accountImports.preview))}
        />
      </Panel>
    </Screen>
  );
}
