/*
 * Turns the uploads of one record into cards: a running one shows its progress, a failed one its
 * error and what can be done about it. The list and both actions come from `useUploads`.
 */
import { Notice, ProgressBar, RecordCard } from '@/ui';
import type { Uploads } from './uploads';

/** The files that are on their way, and those that didn't get through. */
export const UploadList = ({ uploads, retry, dismiss }: Uploads) =>
  uploads.map((upload) => {
    const { id, file, progress, error } = upload;
    // A file that waits for its turn has no error either, so it stands at %0 until its own upload
    // begins.
    const percent = Math.round(progress * 100);
    return error ? (
      <RecordCard
        key={id}
        title={file.name}
        lines={[
          <Notice key="error" tone="error">
            {error}
          </Notice>,
        ]}
        actions={[
          { label: 'Yeniden dene', onPress: () => retry(upload) },
          { label: 'Vazgeç', onPress: () => dismiss(upload) },
        ]}
      />
    ) : (
      <RecordCard
        key={id}
        title={file.name}
        lines={[`%${percent}`, <ProgressBar key="bar" percent={percent} label={`${file.name} yükleniyor`} />]}
      />
    );
  });
