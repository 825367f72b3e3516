/*
 * Joins the consignment collection, its routes and its furniture history into one area that
 * belongs to the sales module.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Consignment, consignmentRoutes } from './consignments';
import { consignmentHistory } from './consignments.seed';

class ConsignmentRecords {
  readonly consignments = new Collection<Consignment>();
}

export const consignments: Area<ConsignmentRecords> = {
  module: 'sales',
  records: ConsignmentRecords,
  routes: consignmentRoutes,
  history: { furniture: consignmentHistory },
};
