import { useRouter } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { Button } from '@/design-system';
import { hasScanner, INPUT_MODE_LABELS, type ScannerDevice } from '@/domain';
import { BottomSheet, Muted, Notice, type NoticeTone } from '@/ui';
import { BarcodeCamera } from './barcode-camera';
import { cameraAdapter } from './camera-permission';
import { CodeEntry } from './code-entry';
import { deleteTemporaryFile } from './files';
import { readCodeInImage, validateGalleryImage } from './gallery-image';
import { HardwareScanInput } from './hardware-scan-input';
import { type PickedFile, pickWholeImage } from './pick-files';
import { ScanArea } from './scan-area';
import { useScannerDevices } from './scanner-store';
import { useCameraAccess } from './use-camera-access';
import { type CodeHandler, useScanQueue } from './use-scan-queue';

export type ScanMessage = { tone: NoticeTone; text: string };

export type ScanQuestion = { title: string; choices: ReactNode; onClose: () => void };

export type BarcodeScannerSheetProps = {
  visible: boolean;
  title?: string;
  onClose: () => void;
  /** Acts on a code. With false the sheet goes on reading; otherwise it waits to be closed. */
  onCode: CodeHandler;
  /** Reads code after code, whatever `onCode` answers. */
  many?: boolean;
  /** What came of the last code. */
  message?: ScanMessage | null;
  /** Whether a code is being looked up. Meanwhile the camera rests, and what the scanner reads waits. */
  busy?: boolean;
  /** Whether another sheet lies on top; nothing is read meanwhile. */
  covered?: boolean;
  /** What the user has to answer first. What the scanner reads meanwhile waits. */
  question?: ScanQuestion | null;
  /** Stays under the inputs, such as the way on once everything has been read. */
  footer?: ReactNode;
};

/** Reads codes in every way that this phone can: by its scanner, its camera, from a photo and typed by hand. */
export function BarcodeScannerSheet({
  visible,
  title = 'Barkod Tara',
  onClose,
  onCode,
  many = false,
  message,
  busy = false,
  covered = false,
  question,
  footer,
}: BarcodeScannerSheetProps) {
  const { active } = useScannerDevices();
  const handOn = (code: string) => {
    onCode(code);
    return false;
  };
  const handover = useScanQueue(visible, many ? handOn : onCode);
  return (
    <>
      <BottomSheet visible={visible} title={title} onClose={onClose} footer={footer}>
        <Inputs
          device={active}
          message={message}
          busy={busy}
          covered={covered || Boolean(question)}
          onClose={onClose}
          {...handover}
        />
      </BottomSheet>
      {question && <ScanQuestionSheet {...question} onScan={handover.scan} />}
    </>
  );
}

type ScanQuestionSheetProps = ScanQuestion & { onScan: (code: string) => void };

/** Asks what a scan means. The next ones wait, and press none of the answers. */
export const ScanQuestionSheet = ({ title, choices, onClose, onScan }: ScanQuestionSheetProps) => (
  <BottomSheet visible title={title} onClose={onClose}>
    <ScanArea onScan={onScan}>{choices}</ScanArea>
  </BottomSheet>
);

type InputsProps = Pick<BarcodeScannerSheetProps, 'message' | 'onClose'> &
  ReturnType<typeof useScanQueue> & { device: ScannerDevice; busy: boolean; covered: boolean };

function Inputs({ device, message, busy, covered, onClose, offer, scan, reopen }: InputsProps) {
  const router = useRouter();
  const [cameraForced, setCameraForced] = useState(false);
  const [inGallery, setInGallery] = useState(false);
  const [imageError, setImageError] = useState<string | null>(null);

  const { inputMode, name } = device;
  const isTypedByScanner = hasScanner(device);
  const usesCamera = inputMode !== 'hardware' || cameraForced;
  const camera = useCameraAccess(usesCamera, inGallery);
  const away = covered || inGallery;

  const readFromGallery = async () => {
    setImageError(null);
    setInGallery(true);
    setImageError(await readGalleryImage(offer));
    setInGallery(false);
  };

  return (
    <>
      {/* Some phones have a scanner that their settings don't know. */}
      <HardwareScanInput device={device} onScan={scan} disabled={away} unseen={!isTypedByScanner} />
      {usesCamera && <CameraArea {...camera} onCode={(code) => !away && offer(code)} />}
      {message && <Notice tone={message.tone}>{message.text}</Notice>}
      {busy && !message && <Notice>Kod aranıyor…</Notice>}
      {imageError && <Notice tone="warning">{imageError}</Notice>}
      {!isTypedByScanner && (
        <CodeEntry label="Barkodu veya ürün kodunu elle girin" action="Kodu ara" onCode={scan} busy={busy} />
      )}
      {!usesCamera && (
        <Button
          label="Kamerayla okut"
          variant="secondary"
          onPress={() => {
            setCameraForced(true);
            reopen();
          }}
        />
      )}
      <Button
        label="Galeriden görsel seç"
        variant="secondary"
        loading={inGallery}
        onPress={readFromGallery}
      />
      <Button
        label={`Okuyucu: ${name} · ${INPUT_MODE_LABELS[inputMode]}`}
        variant="secondary"
        onPress={() => {
          onClose();
          router.push('/inventory/scanner-devices');
        }}
      />
    </>
  );
}

/** Offers the code in a photo of the user's choice, or tells why there is none. */
async function readGalleryImage(offer: InputsProps['offer']): Promise<string | null> {
  let image: PickedFile | null = null;
  try {
    image = await pickWholeImage();
    if (!image) return null;
    const refusal = validateGalleryImage(image);
    if (refusal) return refusal;
    const code = await readCodeInImage(image.uri);
    if (!code) return 'Görselde barkod okunamadı. Kamerayı kullanın veya kodu elle girin.';
    await offer(code);
    return null;
  } catch {
    return 'Görsel okunamadı. Kamerayı kullanın veya kodu elle girin.';
  } finally {
    if (image) deleteTemporaryFile(image.uri);
  }
}

type CameraAreaProps = ReturnType<typeof useCameraAccess> & { onCode: (code: string) => void };

/** The camera's picture, or why there is none. */
function CameraArea({ permission, paused, resume, askAgain, onCode }: CameraAreaProps) {
  switch (permission) {
    case 'granted':
      if (!paused) return <BarcodeCamera onCode={onCode} />;
      return (
        <>
          <Notice>Kamera uygulama arka plana geçtiği için durduruldu. Devam etmek sizin seçiminiz.</Notice>
          <Button label="Taramaya devam" variant="secondary" onPress={resume} />
        </>
      );
    case 'blocked':
      return (
        <>
          <Notice tone="warning">
            Kamera izni kapalı. Barkod taramak için sistem ayarlarından kamera iznini açın veya kodu elle
            girin.
          </Notice>
          <Button label="Ayarlara git" variant="secondary" onPress={cameraAdapter.openSettings} />
        </>
      );
    case 'denied':
      return (
        <>
          <Notice tone="warning">Kamera izni verilmedi. Kodu aşağıya elle girebilirsiniz.</Notice>
          <Button label="İzni tekrar iste" variant="secondary" onPress={askAgain} />
        </>
      );
    default:
      return <Muted>Kamera hazırlanıyor…</Muted>;
  }
}
