import { inventory, newestFirst, type Query } from '@/data';
import { addressOnDevice } from '@/devices/stored-image';

/** Where a stored image can be read for a while. Its address opens for longer than it is kept here. */
export function thumbnailUrl(fileAssetId: string): Query<{ url: string }> {
  const query = inventory.files.downloadUrl(fileAssetId);
  return {
    ...query,
    staleMs: 240_000,
    async fetch(options) {
      const url = await addressOnDevice(fileAssetId);
      return url ? { url } : newestFirst(query).fetch(options);
    },
  };
}
