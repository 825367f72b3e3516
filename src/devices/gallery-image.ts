import { Camera } from './camera';
import type { PickedFile } from './pick-files';
import { SCANNABLE_BARCODE_TYPES } from './scan-gate';
import { expandUpcA } from './scanned-code';

const GALLERY_MAX_BYTES = 8 * 1024 * 1024;
const GALLERY_ALLOWED_MIME = ['image/jpeg', 'image/jpg', 'image/png'];

/** Why the image can't be read, or null when it can. */
export function validateGalleryImage({ name, mimeType, size = 0 }: PickedFile): string | null {
  const isImage = GALLERY_ALLOWED_MIME.includes(mimeType.toLowerCase()) || /\.(jpe?g|png)$/i.test(name);
  if (!isImage) return 'Yalnızca JPEG veya PNG görselleri desteklenir.';
  return size > GALLERY_MAX_BYTES ? 'Görsel 8 MB sınırını aşıyor.' : null;
}

/** The code in a photo, or null when there is none. The phone's own reader finds it beside the app's logic. */
export async function readCodeInImage(uri: string): Promise<string | null> {
  const [found] = await Camera.scanFromURLAsync(uri, [...SCANNABLE_BARCODE_TYPES]);
  return found ? expandUpcA(found.data, found.type) : null;
}
