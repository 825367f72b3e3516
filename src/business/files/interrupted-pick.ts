/**
 * Android may end the app while its camera is open. What the user was at is kept on the device for that
 * time; if the app has to start anew, it leads back there, with what the forms held and the photo.
 */
import { deviceStore, getOfflineCacheScope } from '@/data';
import { photosSince } from '@/devices/files';
import { type PickedFile, pickInterrupted } from '@/devices/pick-files';
import { shrinkPhoto } from '@/devices/shrink-photo';
import { type Drafts, openDrafts, recoverDrafts } from '@/ui';

type Page = { pathname: string; params: Record<string, string | string[]> };
type Interruption = { scope: string | null; page: Page; drafts: Drafts; startedAt: number };

const key = 'kl-interrupted-pick';
let interrupted: { pathname: string; files: readonly PickedFile[] } | undefined;

export async function pickFrom<Picked>(page: Page, pick: () => Promise<Picked>): Promise<Picked> {
  const interruption: Interruption = {
    scope: getOfflineCacheScope(),
    page,
    drafts: openDrafts(),
    startedAt: Date.now(),
  };
  await deviceStore.set({ [key]: JSON.stringify(interruption) }).catch(() => {});
  try {
    return await pick();
  } finally {
    await deviceStore.remove([key]).catch(() => {});
  }
}

/** Answers the page that the user was on when the app ended, if it did. */
export async function recoverInterruptedPick(): Promise<Page | null> {
  const kept = await deviceStore.get(key);
  if (!kept) return null;
  await deviceStore.remove([key]);
  const { scope, page, drafts, startedAt }: Interruption = JSON.parse(kept);
  if (scope !== getOfflineCacheScope()) return null;
  const picked = await pickInterrupted();
  const files = picked.length > 0 ? picked : await Promise.all(photosSince(startedAt).map(photoAt));
  interrupted = { pathname: page.pathname, files };
  recoverDrafts(drafts);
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
