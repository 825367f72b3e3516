import { inventory, onQueryCacheCleared, type Query } from '@/data';
import { addressOnDevice } from '@/devices/stored-image';

const MAX_REQUESTS = 3;

/** What is still to be asked, the newest last. */
let waiting: (() => Promise<void>)[] = [];
let running = 0;

function askNext(): void {
  if (running === MAX_REQUESTS) return;
  const ask = waiting.pop();
  if (!ask) return;
  running += 1;
  void ask().finally(() => {
    running -= 1;
    askNext();
  });
}

/**
 * Lets few requests through at a time, those for what was drawn last first: a list that is scrolled
 * through asks for hundreds, and its next page must not wait behind them.
 */
const soon = <T>(request: () => Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    waiting.push(() => request().then(resolve, reject));
    askNext();
  });

// What waits was asked for by another user, or in another company.
onQueryCacheCleared(() => {
  waiting = [];
});

/** Where a stored image can be read for a while. Its address opens for longer than it is kept here. */
export function thumbnailUrl(fileAssetId: string): Query<{ url: string }> {
  const query = inventory.files.downloadUrl(fileAssetId);
  return {
    ...query,
    staleMs: 240_000,
    async fetch(options) {
      const url = await addressOnDevice(fileAssetId);
      return url ? { url } : soon(() => query.fetch(options));
    },
  };
}
