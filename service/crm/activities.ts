/*
 * Records calls, visits, notes and other activities, on an opportunity, on an account or on
 * neither. A request goes through `newActivity`, which checks its links and dates it, and is shown
 * through `activityView`, which adds the names. Whether an activity is visible can depend on the
 * opportunity it belongs to.
 */
import type { z } from 'zod';
import { createCrmActivityRequestSchema, crmActivityListQuerySchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import type { MemberContext } from '../route';
import { now, type Stored } from '../store';
import { maySee } from './opportunities';

type ActivityRequest = z.output<typeof createCrmActivityRequestSchema>;

export type Activity = ActivityRequest & { activityAt: string };

/**
 * Negated so that an ascending sort puts the latest first.
 */
const newestFirst = ({ activityAt }: Activity) => -Date.parse(activityAt);

/**
 * Sorts a copy, since `sort` would otherwise reorder the array that the collection handed out.
 */
export const activitiesOf = ({ crmActivities }: CompanyRecords, opportunityId: string) =>
  [...crmActivities.with('opportunityId', opportunityId)].sort((a, b) => newestFirst(a) - newestFirst(b));

/** Checks that what the activity belongs to exists. */
export function newActivity(records: CompanyRecords, request: ActivityRequest): Activity {
  // An activity without a time is dated to the moment it is entered.
  const { opportunityId, currentAccountId, activityAt = now().toISOString() } = request;
  // Called only for its check; the record it returns is not needed.
  if (opportunityId) records.crmOpportunities.get(opportunityId);
  if (currentAccountId) records.currentAccounts.get(currentAccountId);
  return { ...request, activityAt };
}

export function activityView(activity: Stored<Activity>, { records, service, user }: MemberContext) {
  const opportunity = records.crmOpportunities.find(activity.opportunityId ?? '');
  const account = records.currentAccounts.find(activity.currentAccountId ?? '');
  return {
    ...activity,
    createdBy: { name: service.nameOf(activity.createdBy) },
    opportunity: opportunity ? { id: opportunity.id, title: opportunity.title } : null,
    currentAccount: account ? { id: account.id, name: account.name } : null,
    isOwn: activity.createdBy === user.id,
  };
}

export const activityRoutes = resource('crm/activities', {
  collection: ({ crmActivities }) => crmActivities,
  view: activityView,
  // Those on an opportunity are for whoever may see that.
  where: ({ opportunityId }, context) => {
    const opportunity = context.records.crmOpportunities.find(opportunityId ?? '');
    // An activity without an opportunity passes here, so everyone with `crm.view` sees it.
    return !opportunity || maySee(opportunity, context);
  },
  can: { read: 'crm.view', write: 'crm.manage' },
  query: crmActivityListQuerySchema,
  filters: { mine: ({ isOwn }, mine) => !mine || isOwn },
  sortBy: newestFirst,
  create: ({ records, body }) => newActivity(records, body(createCrmActivityRequestSchema)),
});
