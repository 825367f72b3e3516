import type { FileEnding } from '@/devices/file-types';
import { deleteTemporaryFile } from '@/devices/files';
import { type PickedFile, pickDocuments } from '@/devices/pick-files';
import { Button, Muted, showError, useAction } from '@/ui';

type ImportFileButtonProps = {
  label: string;
  variant?: 'primary' | 'secondary';
  /** The endings of the files that are offered; any unless given. */
  types?: readonly FileEnding[];
  maxBytes?: number;
  /** Reads the file, uploads it or sends what is in it. Its copy is deleted afterwards. */
  read: (file: PickedFile) => Promise<unknown>;
  fallback?: string;
  disabled?: boolean;
};

/** The first step of every import: the user picks a file, and something looks into it. */
export function ImportFileButton({
  label,
  variant,
  types,
  maxBytes = Number.POSITIVE_INFINITY,
  read,
  fallback = 'Dosya işlenemedi.',
  disabled,
}: ImportFileButtonProps) {
  const { busy, run } = useAction();

  const pick = async () => {
    const picked = await run('pick', () => pickDocuments(types, false), { pending: null, fallback });
    const [file] = picked ?? [];
    if (!file) return;
    if (file.size === 0) {
      showError('Bu dosya boş.');
    } else if (file.size !== undefined && file.size > maxBytes) {
      showError(`Dosya ${Math.floor(maxBytes / 1024 ** 2)} MB’tan büyük olamaz.`);
    } else {
      await run('import', () => read(file), { fallback });
    }
    deleteTemporaryFile(file.uri);
  };
  const isReading = busy === 'import';
  return (
    <>
      <Button label={label} variant={variant} loading={isReading} disabled={disabled} onPress={pick} />
      {isReading && <Muted>Dosya işleniyor…</Muted>}
    </>
  );
}
