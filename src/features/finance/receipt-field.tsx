/*
 * Lets the user photograph a receipt or pick one from the gallery, uploads it at once and hands
 * the stored file to the parent. The parent owns both the value and the upload state, so the form
 * around it can tell that an upload is running.
 */
import { type FileAsset, uploadPickedFile } from '@/data';
import { View } from '@/design-system';
import { captureFromCamera, type PickedFile, pickFromGallery } from '@/devices/pick-files';
import { type ActionState, Button, ButtonRow, kit, Muted, Notice } from '@/ui';

type ReceiptFieldProps = {
  value: FileAsset | null;
  onChange: (receipt: FileAsset) => void;
  /** The upload; while it runs, the form can't be saved. */
  upload: ActionState;
};

/** Attaches the photo of a receipt. Another photo takes its place. */
export function ReceiptField({ value, onChange, upload }: ReceiptFieldProps) {
  const attach = async (pick: () => Promise<PickedFile | null>) => {
    // Cleared before picking, so an old error goes away even if the user then cancels.
    upload.setError(null);
    const photo = await pick();
    if (!photo) return;
    const uploaded = await upload.run('upload', () => uploadPickedFile(photo), {
      fallback: 'Fiş yüklenemedi.',
    });
    // After a failed upload the parent isn't told, and the receipt attached earlier stays.
    if (uploaded) onChange(uploaded);
  };
  const isUploading = upload.busy !== null;
  return (
    <View style={kit.field}>
      <Muted>Fiş / fatura fotoğrafı (isteğe bağlı)</Muted>
      {value && <Notice tone="success">{`Eklendi: ${value.originalName}`}</Notice>}
      {upload.error && <Notice tone="error">{upload.error}</Notice>}
      <ButtonRow>
        <Button
          label="Fotoğraf çek"
          variant="secondary"
          loading={isUploading}
          onPress={() => attach(captureFromCamera)}
        />
        <Button
          label="Galeriden seç"
          variant="secondary"
          disabled={isUploading}
          onPress={() => attach(pickFromGallery)}
        />
      </ButtonRow>
    </View>
  );
}
