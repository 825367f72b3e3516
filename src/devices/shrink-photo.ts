import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { deleteTemporaryFile } from './files';
import type { PickedFile } from './pick-files';

/** In pixels. A receipt stays legible, and takes a fifth of what the camera makes of it. */
const LONGEST_SIDE = 1600;

/** Makes a photo small enough for a weak line. One that can't be read here is sent as it is. */
export async function shrinkPhoto(
  photo: PickedFile,
  size?: { width: number; height: number },
): Promise<PickedFile> {
  try {
    const editor = ImageManipulator.manipulate(photo.uri);
    const { width, height } = size ?? (await editor.renderAsync());
    if (Math.max(width, height) <= LONGEST_SIDE) return photo;

    editor.resize(width > height ? { width: LONGEST_SIDE } : { height: LONGEST_SIDE });
    const small = await editor.renderAsync();
    // A logo may be transparent, which no JPEG is.
    const isPng = photo.mimeType === 'image/png';
    const { uri } = await small.saveAsync({
      format: isPng ? SaveFormat.PNG : SaveFormat.JPEG,
      compress: 0.8,
    });
    // Photos are large, and would stay in memory until the engine clears up.
    editor.release();
    small.release();
    deleteTemporaryFile(photo.uri);
    return isPng
      ? { ...photo, uri, size: undefined }
      : { uri, name: photo.name.replace(/\.\w+$/, '.jpg'), mimeType: 'image/jpeg' };
  } catch {
    return photo;
  }
}
