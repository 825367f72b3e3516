/*
 * Joins the collection, the routes and the seeded purchases of fixed assets into one area, with
 * history for furniture only.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type FixedAsset, fixedAssetRoutes } from './assets';
import { buyAssets } from './assets.seed';

class FixedAssetRecords {
  readonly fixedAssets = new Collection<FixedAsset>();
}

export const fixedAssets: Area<FixedAssetRecords> = {
  records: FixedAssetRecords,
  routes: fixedAssetRoutes,
  history: { furniture: [buyAssets] },
};
