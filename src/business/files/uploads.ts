import { useSyncExternalStore } from 'react';
import { describeError, type FileAsset, onQueryCacheCleared, uploadPickedFile } from '@/data';
import { deleteTemporaryFile } from '@/devices/files';
import type { PickedFile } from '@/devices/pick-files';
import { createEmitter, createMutex } from '@/lib';

/** Puts an uploaded file to the record that it is for. */
type Attach = (asset: FileAsset) => Promise<unknown>;

/** A file on its way, or one that didn't get through. */
type Upload = {
  id: number;
  file: PickedFile;
  /** From 0 to 1. */
  progress: number;
  error: string | null;
  /** The stored file, once it has been sent: another attempt only puts it to its record. */
  asset?: FileAsset;
  attach: Attach;
};

const changed = createEmitter();
const byRecord = new Map<string, readonly Upload[]>();
const none: readonly Upload[] = [];

/** One file at a time: a phone's connection is slow enough for one. */
let inTurn = createMutex();
let session = new AbortController();
let count = 0;

const set = (record: string, uploads: readonly Upload[]) => {
  byRecord.set(record, uploads);
  changed.emit();
};
const change = (record: string, id: number, changes: Partial<Upload>) =>
  set(
    record,
    (byRecord.get(record) ?? none).map((upload) => (upload.id === id ? { ...upload, ...changes } : upload)),
  );
const remove = (record: string, { id, file }: Upload) => {
  deleteTemporaryFile(file.uri);
  set(
    record,
    (byRecord.get(record) ?? none).filter((upload) => upload.id !== id),
  );
};

// What is on its way belongs to the company and the user that it was picked for.
onQueryCacheCleared(() => {
  session.abort();
  session = new AbortController();
  inTurn = createMutex();
  for (const [record, uploads] of byRecord) for (const upload of uploads) remove(record, upload);
});

function send(record: string, upload: Upload): Promise<void> {
  const { signal } = session;
  const { id, file, attach } = upload;
  change(record, id, { progress: 0, error: null });
  return inTurn(async () => {
    if (signal.aborted) return;
    try {
      const onProgress = (progress: number) => change(record, id, { progress });
      const asset = upload.asset ?? (await uploadPickedFile(file, { signal, onProgress }));
      if (signal.aborted) return;
      change(record, id, { asset });
      await attach(asset);
      remove(record, upload);
    } catch (error) {
      change(record, id, { error: describeError(error, 'Dosya yüklenemedi.') });
    }
  });
}

/**
 * The uploads to one record. They go on when its panel closes, and stand there again when it opens;
 * what failed stays until the user tries again or lets it go.
 */
export function useUploads(record: string) {
  const uploads = useSyncExternalStore(changed.subscribe, () => byRecord.get(record) ?? none);
  return {
    uploads,
    /** Uploads the files one after the other and puts each to the record. */
    add(files: readonly PickedFile[], attach: Attach) {
      const added = files.map((file): Upload => {
        count += 1;
        return { id: count, file, progress: 0, error: null, attach };
      });
      set(record, [...(byRecord.get(record) ?? none), ...added]);
      for (const upload of added) void send(record, upload);
    },
    retry: (upload: Upload) => void send(record, upload),
    dismiss: (upload: Upload) => remove(record, upload),
  };
}

export type Uploads = ReturnType<typeof useUploads>;
