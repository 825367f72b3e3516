/*
 * Lists the files of a product and lets the user add, open and remove them or make an image the
 * main one. Picked files are checked first; those that pass go to the uploads, whose callback then
 * ties the stored file to the product through attach. The stored list comes from a query, while
 * refusals, the open preview and the file awaiting removal are local state. What is offered
 * follows from permissions: changing needs two of them, opening a third.
 */
import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { FileSources } from '@/business/files/file-sources';
import { UploadList } from '@/business/files/upload-list';
import { useUploads } from '@/business/files/uploads';
import { inventory, Permission, type ProductFile, usePermissions, useQuery } from '@/data';
import { deleteTemporaryFile } from '@/devices/files';
import {
  captureFromCamera,
  type PickedFile,
  pickDocuments,
  pickImagesFromGallery,
} from '@/devices/pick-files';
import { shareFile } from '@/devices/share';
import {
  ConfirmAction,
  formatNumber,
  IconTile,
  Muted,
  Notice,
  QueryView,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';
import { ImagePreview } from './image-preview';
import { DOCUMENTS, isImage, validatePickedFile } from './product-file-types';
import { ProductThumbnail } from './product-thumbnail';
import { thumbnailUrl } from './thumbnail-url';

const SOURCES = [
  { label: 'Kameradan fotoğraf çek', pick: captureFromCamera },
  { label: 'Galeriden görsel seç', pick: () => pickImagesFromGallery() },
  { label: 'Belge seç (PDF, Excel, Word, CSV)', pick: () => pickDocuments(DOCUMENTS) },
];

/** The lists and the product's own page show its main image, too. */
type ProductFilesPanelProps = { productId: string };

/** The photos and documents of a product. */
export function ProductFilesPanel({ productId }: ProductFilesPanelProps) {
  const { can } = usePermissions();
  // Adding a file both uploads it and changes the product, so it takes both rights. The same flag
  // decides on removal and on the choice of the main image.
  const mayChange = can(Permission.PRODUCT_UPDATE) && can(Permission.FILE_UPLOAD);
  const mayOpen = can(Permission.FILE_VIEW);
  const { busy, run } = useAction();
  const files = useQuery(inventory.productFiles.list(productId));
  // The key holds the product's id, so that uploads are told apart by product.
  const uploads = useUploads(`products:${productId}`);
  const [refusals, setRefusals] = useState<readonly string[]>([]);
  const [preview, setPreview] = useState<{ name: string; fileAssetId: string; url: string }>();
  // Set by a card's remove button. The confirmation is visible as long as this holds a file, and
  // closing it clears this again.
  const [removed, setRemoved] = useState<ProductFile>();

  const add = (picked: readonly PickedFile[]) => {
    // Each file is checked once and keeps its verdict for the steps below. Of a GIF, a JPEG of 20
    // MB and one byte, and a JPEG of exactly 20 MB, the first two get a refusal and the third goes
    // on.
    const checked = picked.map((file) => ({ file, refusal: validatePickedFile(file) }));
    // A refused file won't be uploaded, so its temporary copy goes now. Those that passed must
    // keep theirs for the upload.
    for (const { file, refusal } of checked) if (refusal) deleteTemporaryFile(file.uri);
    // Replaces the messages of the pick before. Without a refusal the list becomes empty, and the
    // notice disappears.
    setRefusals(checked.flatMap(({ refusal }) => refusal ?? []));
    for (const { file, refusal } of checked) {
      // Files are added one by one because the callback needs to know of its own file whether it
      // is an image; one call for all would have a single answer for a mixed pick.
      if (!refusal) uploads.add([file], ({ id }) => attach(productId, id, isImage(file.mimeType)));
    }
  };
  // The action's key carries the file's id, and the card compares busy with the same text, so just
  // the button of this file shows that it is working.
  const open = ({ id, fileAssetId, originalName, mimeType }: ProductFile) =>
    run(
      `open ${id}`,
      async () => {
        if (isImage(mimeType)) {
          // The address is fetched before the preview is set, so a failure ends in the fallback
          // message and no preview opens.
          const { url } = await thumbnailUrl(fileAssetId).fetch();
          setPreview({ name: originalName, fileAssetId, url });
        } else {
          // The preview can draw images alone, so a document is handed to the device's share
          // function with its name and download address.
          await shareFile(originalName, await inventory.files.downloadUrl(fileAssetId).fetch());
        }
      },
      { fallback: 'Dosya açılamadı.' },
    );
  const makePrimary = ({ id }: ProductFile) =>
    run(`make primary ${id}`, () => inventory.productFiles.setPrimary(productId, id), {
      fallback: 'Ana görsel ayarlanamadı.',
    });

  return (
    <QueryView query={files}>
      {(stored) => (
        <>
          {mayChange && (
            <>
              <FileSources sources={SOURCES} onPick={add} />
              <Muted>Dosya başına en fazla 20 MB. Yalnızca görseller ana görsel yapılabilir.</Muted>
            </>
          )}
          {refusals.length > 0 && <Notice tone="warning">{refusals.join('\n')}</Notice>}
          <UploadList {...uploads} />
          {stored.length + uploads.uploads.length === 0 && <Muted>Henüz görsel veya belge yok.</Muted>}
          {stored.map((file) => (
            <RecordCard
              key={file.id}
              title={file.originalName}
              image={
                mayOpen && isImage(file.mimeType) ? (
                  <ProductThumbnail fileAssetId={file.fileAssetId} size={48} label={file.originalName} />
                ) : (
                  <IconTile icon={FileText} />
                )
              }
              badge={file.isPrimary && <StatusBadge label="Ana görsel" tone="info" />}
              lines={[`${formatNumber(Math.round(file.sizeBytes / 1024))} KB · ${file.uploadedByName}`]}
              actions={[
                mayOpen && { label: 'Aç', busy: busy === `open ${file.id}`, onPress: () => open(file) },
                mayChange &&
                  isImage(file.mimeType) &&
                  !file.isPrimary && {
                    label: 'Ana yap',
                    'aria-label': `${file.originalName} ana görsel yap`,
                    onPress: () => makePrimary(file),
                  },
                mayChange && { label: 'Kaldır', destructive: true, onPress: () => setRemoved(file) },
              ]}
            />
          ))}
          {preview && <ImagePreview {...preview} onClose={() => setPreview(undefined)} />}
          <ConfirmAction
            visible={removed !== undefined}
            title="Dosya kaldırılsın mı?"
            description={`"${removed?.originalName}" üründen kaldırılacak. Bu işlem geri alınamaz.`}
            confirmLabel="Kaldır"
            destructive
            action={() => inventory.productFiles.remove(productId, removed?.id ?? '')}
            fallback="Dosya kaldırılamadı."
            onClose={() => setRemoved(undefined)}
          />
        </>
      )}
    </QueryView>
  );
}

/** Puts a stored file to the product, once. The first image of a product becomes its main one. */
async function attach(productId: string, fileAssetId: string, isPicture: boolean): Promise<void> {
  // Asks the server afresh, because both checks below depend on what is attached by now; a cached
  // list could lack the file that an earlier attempt has put there.
  const files = await inventory.productFiles.list(productId).fetch({ fresh: true });
  // An attempt before may have got through without an answer.
  if (files.some((file) => file.fileAssetId === fileAssetId)) return;
  // A photo gets the mark while no file has it. A PDF added first stays unmarked, the photo after
  // it becomes the main image, and a second photo leaves the mark where it is.
  const isPrimary = isPicture && !files.some((file) => file.isPrimary);
  await inventory.productFiles.attach(productId, { fileAssetId, isPrimary });
}
