/*
 * Brings the CRM collections, routes and furniture history together as one area. Its records refer
 * to accounts kept by another area, which is why the handlers work on the company's whole records
 * and not on this class alone.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Activity, activityRoutes } from './activities';
import { businessSearchRoutes, type ImportedPlace, knowSomePlaces } from './business-search';
import { type Contract, contractRoutes } from './contracts';
import { goalRoutes, type SalesGoal } from './goals';
import { setGoalsAndSignContracts } from './goals-and-contracts.seed';
import type { Opportunity } from './opportunities';
import { opportunityHistory } from './opportunities.seed';
import { opportunityRoutes } from './opportunity-routes';

class CrmRecords {
  readonly crmOpportunities = new Collection<Opportunity>();
  readonly crmActivities = new Collection<Activity>();
  readonly contracts = new Collection<Contract>();
  readonly salesGoals = new Collection<SalesGoal>();
  /**
   * Only the link between a place and its account is kept; the details of the place go into the
   * account and its address.
   */
  readonly importedPlaces = new Collection<ImportedPlace>();
}

/** Customers to be won: opportunities, what was agreed, and the goals. */
export const crm: Area<CrmRecords> = {
  records: CrmRecords,
  routes: [
    ...opportunityRoutes,
    ...activityRoutes,
    ...contractRoutes,
    ...goalRoutes,
    ...businessSearchRoutes,
  ],
  history: { furniture: [...opportunityHistory, setGoalsAndSignContracts, knowSomePlaces] },
};
