import { getDocumentAsync } from 'expo-document-picker';
import {
  getCameraPermissionsAsync,
  getMediaLibraryPermissionsAsync,
  getPendingResultAsync,
  type ImagePickerAsset,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker';
import { Linking } from '@/design-system';
import { showAlert } from '@/ui';

/** A file that the user chose or photographed, ready for `uploadPickedFile`. */
export type PickedFile = {
  uri: string;
  name: string;
  mimeType: string;
  /** In bytes, where the platform tells it. */
  size?: number;
};

type Permission = { granted: boolean; canAskAgain: boolean };

/** Whether the user allows it. What only the system's settings can change, the user is told. */
async function isAllowed(
  get: () => Promise<Permission>,
  request: () => Promise<Permission>,
  need: string,
): Promise<boolean> {
  const { granted, canAskAgain } = await get();
  if (granted) return true;
  if (canAskAgain) return (await request()).granted;
  showAlert('İzin gerekli', need, [
    { text: 'Vazgeç', style: 'cancel' },
    { text: 'Ayarları Aç', onPress: () => void Linking.openSettings() },
  ]);
  return false;
}

const mayUseCamera = () =>
  isAllowed(getCameraPermissionsAsync, requestCameraPermissionsAsync, 'Kameraya erişim izni gerekiyor.');

const mayUseLibrary = () =>
  isAllowed(
    getMediaLibraryPermissionsAsync,
    requestMediaLibraryPermissionsAsync,
    'Fotoğraf kitaplığına erişim izni gerekiyor.',
  );

const images: ImagePickerOptions = { mediaTypes: ['images'], quality: 0.8 };

function toFile({ uri, fileName, mimeType, fileSize }: ImagePickerAsset, defaultName: string): PickedFile {
  const name = fileName || defaultName;
  if (!uri.startsWith('file:')) return { uri, name, mimeType: mimeType || 'image/jpeg', size: fileSize };
  // Android makes a JPEG of all but PNGs, and still tells the name, type and size of what it was before.
  return uri.endsWith('.png')
    ? { uri, name, mimeType: 'image/png' }
    : { uri, name: name.replace(/\.\w+$/, '.jpg'), mimeType: 'image/jpeg' };
}

/** Takes a photo. Null when the user didn't, here and below. */
export async function captureFromCamera(): Promise<PickedFile | null> {
  if (!(await mayUseCamera())) return null;
  const photo = (await launchCameraAsync(images)).assets?.[0];
  return photo ? toFile(photo, `foto-${Date.now()}.jpg`) : null;
}

export async function pickFromGallery(): Promise<PickedFile | null> {
  if (!(await mayUseLibrary())) return null;
  const image = (await launchImageLibraryAsync(images)).assets?.[0];
  return image ? toFile(image, `galeri-${Date.now()}.jpg`) : null;
}

export async function pickImagesFromGallery(selectionLimit = 10): Promise<PickedFile[]> {
  if (!(await mayUseLibrary())) return [];
  const { assets } = await launchImageLibraryAsync({
    ...images,
    allowsMultipleSelection: true,
    selectionLimit,
  });
  // Not every picker holds the user to the limit.
  const chosen = (assets ?? []).slice(0, selectionLimit);
  return chosen.map((image, index) => toFile(image, `galeri-${Date.now()}-${index}.jpg`));
}

/** What the user picked while Android had closed the app's window for it. */
export async function pickInterrupted(): Promise<PickedFile[]> {
  const result = await getPendingResultAsync();
  const assets = result && 'assets' in result ? (result.assets ?? []) : [];
  return assets.map((image, index) => toFile(image, `foto-${Date.now()}-${index}.jpg`));
}

export async function pickDocument(): Promise<PickedFile | null> {
  const [document] = await pickDocuments('*/*', false);
  return document ?? null;
}

/** `type` is a MIME type such as "text/csv" or "image/*", or a list of them. */
export async function pickDocuments(type: string | string[], multiple = true): Promise<PickedFile[]> {
  const { assets } = await getDocumentAsync({ type, multiple, copyToCacheDirectory: true, base64: false });
  return (assets ?? []).map(({ uri, name, mimeType, size }) => ({
    uri,
    name,
    mimeType: mimeType || 'application/octet-stream',
    size,
  }));
}
