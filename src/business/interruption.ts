/**
 * Android may end the app while another one is in front, such as the camera or a call. What the user was at is
 * kept on the device for that time; if the app has to start anew, it leads back there, with what the forms held
 * and the photo.
 */
import { deviceStore, getOfflineCacheScope } from '@/data';
import { photosSince } from '@/devices/files';
import { type PickedFile, pickInterrupted } from '@/devices/pick-files';
import { shrinkPhoto } from '@/devices/shrink-photo';
import { type Drafts, lastingDrafts, openDrafts, type Page, recoverDrafts } from '@/ui';

type Interruption = {
  scope: string | null;
  page: Page;
  drafts: Drafts;
  /** When the user went to pick a file, if that is what they left for. */
  pickedFrom?: number;
};

const key = 'kl-interruption';
let isPicking = false;
let interrupted: { pathname: string; files: readonly PickedFile[] } | undefined;

const keep = (interruption: Omit<Interruption, 'scope'>) =>
  deviceStore
    .set({ [key]: JSON.stringify({ scope: getOfflineCacheScope(), ...interruption }) })
    .catch(() => {});

const forget = () => deviceStore.remove([key]).catch(() => {});

export async function pickFrom<Picked>(page: Page, pick: () => Promise<Picked>): Promise<Picked> {
  isPicking = true;
  await keep({ page, drafts: openDrafts(), pickedFrom: Date.now() });
  try {
    return await pick();
  } finally {
    isPicking = false;
    await forget();
  }
}

/** Keeps a half-filled form while another app is in front. */
export async function noteAppState(state: string, page: Page): Promise<void> {
  if (isPicking) return;
  const drafts = lastingDrafts();
  if (state === 'active') await forget();
  else if (Object.keys(drafts).length > 0) await keep({ page, drafts });
}

/** Answers the page that the user was on when the app ended, if it holds something of theirs. */
export async function recoverInterruption(): Promise<Page | null> {
  const kept = await deviceStore.get(key);
  if (!kept) return null;
  await deviceStore.remove([key]);
  const { scope, page, drafts, pickedFrom }: Interruption = JSON.parse(kept);
  if (scope !== getOfflineCacheScope()) return null;
  if (pickedFrom !== undefined) {
    const picked = await pickInterrupted();
    const files = picked.length > 0 ? picked : await Promise.all(photosSince(pickedFrom).map(photoAt));
    interrupted = { pathname: page.pathname, files };
  }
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
