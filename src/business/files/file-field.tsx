import { useState } from 'react';
import { type FileAsset, uploadPickedFile } from '@/data';
import { View } from '@/design-system';
import { deleteTemporaryFile } from '@/devices/files';
import type { PickedFile } from '@/devices/pick-files';
import { ActionTexts, kitStyles, type LocalAction, Muted, Notice, ProgressBar, Strong } from '@/ui';
import { type FileSource, FileSources } from './file-sources';

type FileFieldProps = {
  label: string;
  value: FileAsset | null;
  /** Receives the stored file; null when the user removes it. */
  onChange: (file: FileAsset | null) => void;
  sources: readonly FileSource[];
  /** The upload, from `useLocalAction`. While its `busy` isn't null, the form can't be saved. */
  upload: LocalAction;
  /** Says what is wrong with a file before it is sent. */
  check?: (file: PickedFile) => string | null;
  /** What stands before the name of the file once there is one. */
  attachedLabel?: string;
  fallback?: string;
  error?: string | null;
};

/** A photo or document that belongs to a form. It is stored as soon as it is picked; another one takes its place. */
export function FileField({
  label,
  value,
  onChange,
  sources,
  upload,
  check,
  attachedLabel = 'Eklendi',
  fallback = 'Dosya yüklenemedi.',
  error,
}: FileFieldProps) {
  const [progress, setProgress] = useState(0);
  const isUploading = upload.busy !== null;

  const take = async ([file]: readonly PickedFile[]) => {
    if (!file) return;
    const refusal = check?.(file);
    if (refusal) {
      upload.setError(refusal);
    } else {
      setProgress(0);
      const send = () => uploadPickedFile(file, { onProgress: setProgress });
      const stored = await upload.run('upload', send, { fallback });
      if (stored) onChange(stored);
    }
    deleteTemporaryFile(file.uri);
  };
  const message = upload.error ?? error;
  return (
    <View style={kitStyles.field}>
      <Muted>{label}</Muted>
      {value && (
        <View style={kitStyles.row}>
          <View style={kitStyles.flex}>
            <Strong>{`${attachedLabel}: ${value.originalName}`}</Strong>
          </View>
          <ActionTexts
            name={value.originalName}
            actions={[{ label: 'Kaldır', onPress: () => onChange(null) }]}
          />
        </View>
      )}
      {message && <Notice tone="error">{message}</Notice>}
      {isUploading && <ProgressBar percent={Math.round(progress * 100)} label={`${label} yükleniyor`} />}
      <FileSources sources={sources} disabled={isUploading} onPick={take} />
    </View>
  );
}
