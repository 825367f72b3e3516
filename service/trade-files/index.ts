/*
 * Joins the collection, the routes and the sample history of the trade files into one area of the
 * sales module.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type TradeFile, tradeFileRoutes } from './trade-files';
import { tradeFileHistory } from './trade-files.seed';

class TradeFileRecords {
  readonly tradeFiles = new Collection<TradeFile>();
}

export const tradeFiles: Area<TradeFileRecords> = {
  module: 'sales',
  records: TradeFileRecords,
  routes: tradeFileRoutes,
  history: { furniture: tradeFileHistory },
};
