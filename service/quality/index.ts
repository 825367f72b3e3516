/*
 * Joins the plans, inspections, pending list and summary into one area, with its collections,
 * routes and furniture history.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Inspection, inspectionRoutes } from './inspections';
import { planRoutes, type QualityPlan } from './plans';
import { qualityHistory } from './quality.seed';
import { summaryRoutes } from './summary';

/**
 * These names must differ from those of other areas: emptyRecords merges them all into one object
 * and throws on a repeat.
 */
class QualityRecords {
  readonly qualityPlans = new Collection<QualityPlan>();
  readonly qualityInspections = new Collection<Inspection>();
}

export const quality: Area<QualityRecords> = {
  records: QualityRecords,
  routes: [...inspectionRoutes, ...planRoutes, ...summaryRoutes],
  history: { furniture: qualityHistory },
};
