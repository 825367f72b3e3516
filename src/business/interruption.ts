/** The photo that was taken when Android ended the app behind its camera. */
import { photosSince } from '@/devices/files';
import { type PickedFile, pickInterrupted } from '@/devices/pick-files';
import { shrinkPhoto } from '@/devices/shrink-photo';
import { type Page, recoverInterruption } from '@/ui';

let interrupted: { pathname: string; files: readonly PickedFile[] } | undefined;

/** Answers the page that the user was on when the app or the session ended, if it holds something of theirs. */
export async function recoverPage(): Promise<Page | null> {
  const interruption = await recoverInterruption();
  if (!interruption) return null;
  const { page, pickedFrom } = interruption;
  if (pickedFrom !== undefined) {
    const picked = await pickInterrupted();
    const files = picked.length > 0 ? picked : await Promise.all(photosSince(pickedFrom).map(photoAt));
    interrupted = { pathname: page.pathname, files };
  }
  return page;
}

const photoAt = (uri: string) => shrinkPhoto({ uri, name: `foto-${Date.now()}.jpg`, mimeType: 'image/jpeg' });

/** What was picked on this page before the app ended, for the first who asks. */
export function takeInterruptedFiles(pathname: string): readonly PickedFile[] {
  if (interrupted?.pathname !== pathname) return [];
  const { files } = interrupted;
  interrupted = undefined;
  return files;
}
