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
import { type FileEnding, typeOfName, typesOf } from './file-types';
import { shrinkPhoto } from './shrink-photo';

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

/** What is to be sent of a photo. */
const toPhoto = (asset: ImagePickerAsset, defaultName: string) =>
  shrinkPhoto(toFile(asset, defaultName), asset);

/** One after the other, as a phone's memory holds few at once. */
async function toPhotos(assets: readonly ImagePickerAsset[], name: string): Promise<PickedFile[]> {
  const photos: PickedFile[] = [];
  for (const asset of assets) photos.push(await toPhoto(asset, `${name}-${Date.now()}-${photos.length}.jpg`));
  return photos;
}

/** Takes a photo. Null when the user didn't, here and below. */
export async function captureFromCamera(): Promise<PickedFile | null> {
  if (!(await mayUseCamera())) return null;
  const photo = (await launchCameraAsync(images)).assets?.[0];
  return photo ? toPhoto(photo, `foto-${Date.now()}.jpg`) : null;
}

async function chooseImage(): Promise<ImagePickerAsset | undefined> {
  if (await mayUseLibrary()) return (await launchImageLibraryAsync(images)).assets?.[0];
}

export async function pickFromGallery(): Promise<PickedFile | null> {
  const image = await chooseImage();
  return image ? toPhoto(image, `galeri-${Date.now()}.jpg`) : null;
}

/** An image in its full size, to look for small things in it. */
export async function pickWholeImage(): Promise<PickedFile | null> {
  const image = await chooseImage();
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
  return toPhotos(chosen, 'galeri');
}

/** What the user picked while Android had closed the app's window for it. */
export async function pickInterrupted(): Promise<PickedFile[]> {
  const result = await getPendingResultAsync();
  return toPhotos(result && 'assets' in result ? (result.assets ?? []) : [], 'foto');
}

export async function pickDocument(): Promise<PickedFile | null> {
  const [document] = await pickDocuments(undefined, false);
  return document ?? null;
}

/** Offers files with such endings, or any. */
export async function pickDocuments(endings?: readonly FileEnding[], multiple = true): Promise<PickedFile[]> {
  const type = endings ? typesOf(endings) : '*/*';
  const { assets } = await getDocumentAsync({ type, multiple, copyToCacheDirectory: true, base64: false });
  return (assets ?? []).map(({ uri, name, mimeType, size }) => ({
    uri,
    name,
    mimeType: typeOfName(name) ?? (mimeType || 'application/octet-stream'),
    size,
  }));
}
