/*
 * Lists the files of an account and offers saving, archiving and deleting them, with sources for
 * adding new ones. A picked file goes through the uploads, whose callback attaches the uploaded
 * asset to the account by its id. Deleting takes two steps: the card's action remembers the file,
 * and the confirmation that then appears removes it.
 */
import { useState } from 'react';
import { FileSources } from '@/business/files/file-sources';
import { UploadList } from '@/business/files/upload-list';
import { useUploads } from '@/business/files/uploads';
import { inventory, Permission, usePermissions, useQuery } from '@/data';
import { captureFromCamera, pickDocument, pickFromGallery } from '@/devices/pick-files';
import { shareFile } from '@/devices/share';
import { type Actions, ConfirmAction, date, joinTexts, QueryView, RecordCard, useAction } from '@/ui';
import { type AccountFile, accountFiles } from './account-files-api';

/** Where a file can come from. */
const SOURCES = [
  { label: 'Kameradan Çek', pick: captureFromCamera },
  { label: 'Galeriden Seç', pick: pickFromGallery },
  { label: 'Dosya Seç…', pick: pickDocument },
];

type FilesSectionProps = { accountId: string };

/** The documents and photos that are kept with an account. */
export function FilesSection({ accountId }: FilesSectionProps) {
  const { run } = useAction();
  // Without this permission the list and the save action remain, while adding, archiving and
  // deleting are hidden.
  const mayChange = usePermissions().can(Permission.CURRENT_ACCOUNT_MANAGE_FILES);
  const files = useQuery(accountFiles.list(accountId));
  // The file that waits for confirmation; undefined means that no confirmation is open.
  const [deleting, setDeleting] = useState<AccountFile>();

  const uploads = useUploads(`accounts:${accountId}`);

  const save = async ({ fileAssetId, originalName }: AccountFile) => {
    // The download address is requested when the user saves, not along with the list, and must
    // arrive before sharing can begin.
    await shareFile(originalName, await inventory.files.downloadUrl(fileAssetId).fetch());
  };
  return (
    <>
      {mayChange && (
        <FileSources
          sources={SOURCES}
          onPick={(picked) =>
            uploads.add(picked, ({ id }) => accountFiles.attach(accountId, { fileAssetId: id }))
          }
        />
      )}
      <UploadList {...uploads} />
      <QueryView query={files} empty={{ title: 'Henüz dosya yok' }}>
        {(all) =>
          all.map((file) => (
            <FileCard
              key={file.id}
              file={file}
              actions={[
                {
                  label: 'Farklı Kaydet',
                  // The file's id is part of the action's name, which keeps actions on different
                  // files apart.
                  onPress: () => run(`save ${file.id}`, () => save(file), { fallback: 'Dosya açılamadı.' }),
                },
                mayChange && {
                  label: file.archivedAt ? 'Arşivden Çıkar' : 'Arşivle',
                  // archivedAt decides both the label and the call, so the same button archives a
                  // file or takes it back out.
                  onPress: () =>
                    run(
                      `archive ${file.id}`,
                      () => accountFiles[file.archivedAt ? 'unarchive' : 'archive'](accountId, file.id),
                      { fallback: 'Güncellenemedi.' },
                    ),
                },
                mayChange && {
                  label: 'Sil',
                  destructive: true,
                  // Nothing is deleted yet: removal is permanent, so it is left to the
                  // confirmation.
                  onPress: () => setDeleting(file),
                },
              ]}
            />
          ))
        }
      </QueryView>
      {deleting && (
        <ConfirmAction
          visible
          title={`${deleting.originalName} silinsin mi?`}
          description="Dosya cari karttan kalıcı olarak silinir, geri getirilemez. Saklamak isterseniz arşivleyin."
          confirmLabel="Sil"
          destructive
          action={() => accountFiles.remove(accountId, deleting.id)}
          fallback="Dosya silinemedi."
          onClose={() => setDeleting(undefined)}
        />
      )}
    </>
  );
}

type FileCardProps = { file: AccountFile; actions: Actions };

/**
 * An archived file stays in the list, dimmed and with a suffix in its title, while name keeps the
 * plain file name.
 */
function FileCard({ file, actions }: FileCardProps) {
  const { originalName, sizeBytes, uploadedByName, createdAt, archivedAt } = file;
  return (
    <RecordCard
      title={archivedAt ? `${originalName} (Arşivlendi)` : originalName}
      lines={[joinTexts(fileSize(sizeBytes), uploadedByName, date(createdAt))]}
      name={originalName}
      dimmed={Boolean(archivedAt)}
      actions={actions}
    />
  );
}

/**
 * Steps up by 1024: 500 gives "500 B", 1536 gives "1.5 KB", and 5242880 is 5120 kilobytes and so
 * gives "5.0 MB".
 */
function fileSize(bytes: number): string {
  if (bytes < 1024) return `${bytes} B`;
  const kilobytes = bytes / 1024;
  return kilobytes < 1024 ? `${kilobytes.toFixed(1)} KB` : `${(kilobytes / 1024).toFixed(1)} MB`;
}
