/*
 * Builds CRM opportunities, moves them between stages and decides who may see them. Creating and
 * moving both take the closing time from the stage, so closedAt follows the stage and is not taken
 * from a request.
 */
import type { z } from 'zod';
import {
  CRM_STAGE_PROBABILITY,
  type CrmStage,
  type createCrmOpportunityRequestSchema,
  type moveCrmOpportunityRequestSchema,
  OPEN_CRM_STAGES,
} from '@/domain';
import type { CompanyRecords } from '../records';
import type { MemberContext } from '../route';
import { now } from '../store';

type OpportunityRequest = z.output<typeof createCrmOpportunityRequestSchema>;

export type Opportunity = OpportunityRequest & {
  probability: number;
  ownerId: string;
  lostReason?: string;
  /** When it was won or lost. */
  closedAt?: string;
};

export const isOpen = ({ stage }: Pick<Opportunity, 'stage'>) => OPEN_CRM_STAGES.includes(stage);

/**
 * Gives undefined for an open stage, and a move passes that on, so reopening does not carry the
 * old closing time along.
 */
const closingTime = (stage: CrmStage) => (isOpen({ stage }) ? undefined : now().toISOString());

/** An opportunity of this user, unless the request names another owner. */
export function newOpportunity(
  { currentAccounts }: CompanyRecords,
  request: OpportunityRequest,
  userId: string,
): Opportunity {
  const { currentAccountId, stage, probability, ownerId } = request;
  if (currentAccountId) currentAccounts.get(currentAccountId);
  // The derived fields come after the spread so that they win over the request. With ?? a given
  // probability of 0 stays 0; only a missing one falls back to the stage's.
  return {
    ...request,
    probability: probability ?? CRM_STAGE_PROBABILITY[stage],
    ownerId: ownerId ?? userId,
    closedAt: closingTime(stage),
  };
}

/**
 * A move replaces a probability set by hand with the stage's own.
 */
export const moveOpportunity = (
  { crmOpportunities }: CompanyRecords,
  id: string,
  { stage, lostReason }: z.output<typeof moveCrmOpportunityRequestSchema>,
) =>
  crmOpportunities.update(id, {
    stage,
    probability: CRM_STAGE_PROBABILITY[stage],
    lostReason: stage === 'LOST' ? lostReason : undefined,
    closedAt: closingTime(stage),
  });

/** Other people's opportunities are for those who may see all. */
export const maySee = ({ ownerId }: Opportunity, { user, can }: MemberContext) =>
  ownerId === user.id || can('crm.viewAll');
