import { Directory, File, Paths } from 'expo-file-system';
import { Image } from 'expo-image';
import { decodeText } from '@/lib';
import { cacheFileName, withEnding } from './cache-file-name';

export const readFileBytes = (uri: string): Promise<Uint8Array> => new File(uri).bytes();
export const readTextFile = async (uri: string): Promise<string> => decodeText(await readFileBytes(uri));
export const readFileBase64 = (uri: string): Promise<string> => new File(uri).base64();

const inCache = (folder: string) => new Directory(Paths.cache, folder);

/** What other apps were offered. They may still read it long after. */
const OFFERED = 'offered';

/** Where the content of that name goes. What lay there is gone. */
function vacantFile(name: string): File {
  const folder = inCache(OFFERED);
  folder.create({ idempotent: true });
  const file = new File(folder, cacheFileName(name));
  if (file.exists) file.delete();
  return file;
}

/** Downloads from an address that opens without the app's own headers, and answers where the file lies. */
export async function downloadToDevice(address: string, name: string): Promise<string> {
  const file = vacantFile(name);
  // Unlike `downloadFileAsync`, a task waits for more than ten seconds until a report is made.
  await File.createDownloadTask(address, file).downloadAsync();
  return file.uri;
}

/** The same for a file whose type only its download tells: the name gets the ending that goes with it. */
export async function downloadWithEnding(address: string, name: string): Promise<string> {
  const folder = inCache(`download-${Date.now()}`);
  folder.create();
  try {
    const firstByte = { headers: { Range: 'bytes=0-0' } };
    const { extension } = await File.downloadFileAsync(address, folder, firstByte);
    return await downloadToDevice(address, withEnding(name, extension));
  } finally {
    folder.delete();
  }
}

/** Keeps the content until the user signs out, and answers where the file lies. */
export async function writeTemporaryFile(content: string | ArrayBuffer, name: string): Promise<string> {
  const file = vacantFile(name);
  file.create();
  file.write(typeof content === 'string' ? content : new Uint8Array(content));
  return file.uri;
}

/** The photos that the camera has left for the app since then, also while Android had ended it. */
export function photosSince(time: number): string[] {
  const folder = inCache('ImagePicker');
  const entries = folder.exists ? folder.list() : [];
  // Some file systems know whole seconds only.
  const isPhoto = (entry: File | Directory) =>
    entry instanceof File && entry.size > 0 && (entry.lastModified ?? 0) > time - 1000;
  return entries.filter(isPhoto).map(({ uri }) => uri);
}

/** Removes what was picked, downloaded or written, and nothing of the user's own. */
export function deleteTemporaryFile(uri: string): void {
  if (!uri.startsWith(Paths.cache.uri)) return;
  try {
    new File(uri).delete();
  } catch {
    // The system clears the cache in time.
  }
}

/** Removes all that the user has picked, printed, seen or shared. */
export async function deleteAllTemporaryFiles(): Promise<void> {
  for (const name of [OFFERED, 'DocumentPicker', 'ImagePicker', 'ImageManipulator', 'Print']) {
    const folder = inCache(name);
    if (folder.exists) folder.delete();
  }
  await Image.clearDiskCache();
}
