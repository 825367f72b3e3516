import { deleteTemporaryFile } from '@/devices/files';
import { type PickedFile, pickDocuments } from '@/devices/pick-files';
import { type ActionState, Button } from '@/ui';

export type ImportFileButtonProps = {
  label: string;
  variant?: 'primary' | 'secondary';
  /** The MIME types that are offered; any unless given. */
  types?: string[];
  maxBytes?: number;
  /** Reads the file, uploads it or sends what is in it. Its copy is deleted afterwards. */
  read: (file: PickedFile) => Promise<unknown>;
  /** Runs `read` among the screen's other actions; it is busy with "import" meanwhile. */
  action: ActionState;
  fallback?: string;
  disabled?: boolean;
};

/** The first step of every import: the user picks a file, and something looks into it. */
export function ImportFileButton({
  label,
  variant,
  types = ['*/*'],
  maxBytes = Number.POSITIVE_INFINITY,
  read,
  action,
  fallback = 'Dosya işlenemedi.',
  disabled,
}: ImportFileButtonProps) {
  const pick = async () => {
    const picked = await action.run('pick', () => pickDocuments(types, false), { pending: null, fallback });
    const [file] = picked ?? [];
    if (!file) return;
    if (file.size !== undefined && file.size > maxBytes) {
      action.setError(`Dosya ${Math.floor(maxBytes / 1024 ** 2)} MB’tan büyük olamaz.`);
    } else {
      await action.run('import', () => read(file), { fallback });
    }
    deleteTemporaryFile(file.uri);
  };
  return (
    <Button
      label={label}
      variant={variant}
      loading={action.busy === 'import'}
      disabled={disabled}
      onPress={pick}
    />
  );
}
