import { uploadPickedFile } from '@/data';
import { pickDocument } from '@/devices/pick-files';
import { IMPORT_FIELD_LABELS } from '@/domain';
import { Button, Muted, Panel, Screen, useAction } from '@/ui';
import { accountImports, type ImportPreview } from './import-api';

const FALLBACK = 'Dosya işlenemedi.';

/** The first step: the user picks a file, and the service looks into it. */
export function ImportFileStep({ onRead }: { onRead: (preview: ImportPreview) => void }) {
  const action = useAction();
  const isReading = action.busy === 'read';

  const pick = async () => {
    const file = await action.run('pick', pickDocument, { pending: null, fallback: FALLBACK });
    if (!file) return;
    const read = async () => accountImports.preview((await uploadPickedFile(file)).id);
    const preview = await action.run('read', read, { fallback: FALLBACK });
    if (preview) onRead(preview);
  };
  return (
    <Screen action={action}>
      <Panel>
        <Muted>
          {`CSV veya Excel (.xlsx) dosyası seçin. Desteklenen sütunlar: ${Object.values(IMPORT_FIELD_LABELS).join(', ')}.`}
        </Muted>
        <Button label="Dosya Seç…" loading={isReading} onPress={pick} />
        {isReading && <Muted>Dosya işleniyor…</Muted>}
      </Panel>
    </Screen>
  );
}
