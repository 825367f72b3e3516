import type { Area } from '../area';
import { Collection } from '../store';
import { type FieldVisit, visitRoutes } from './field-visits';
import { visitHistory } from './field-visits.seed';

class VisitRecords {
  readonly fieldVisits = new Collection<FieldVisit>();
}

/** The days that sales people spend at their customers. */
export const visits: Area<VisitRecords> = {
  module: 'crm',
  records: VisitRecords,
  routes: visitRoutes,
  history: { furniture: [visitHistory] },
};
