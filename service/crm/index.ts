import type { Area } from '../area';
import { Collection } from '../store';
import { type Activity, activityRoutes } from './activities';
import type { Opportunity } from './opportunities';
import { opportunityHistory } from './opportunities.seed';
import { opportunityRoutes } from './opportunity-routes';

class CrmRecords {
  readonly crmOpportunities = new Collection<Opportunity>();
  readonly crmActivities = new Collection<Activity>();
}

/** Customers to be won: opportunities and what was agreed on the way. */
export const crm: Area<CrmRecords> = {
  records: CrmRecords,
  routes: [...opportunityRoutes, ...activityRoutes],
  history: { furniture: opportunityHistory },
};
