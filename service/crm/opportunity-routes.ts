/*
 * Serves opportunities over HTTP: the list, the card, creation, the move to another stage, a
 * summary in lira and the possible owners. The stored opportunity is first turned into a row, and
 * search and the scope filter then work on fields that exist on the row alone, such as
 * customerName and isOwn. maySee restricts the resource, the summary and the move alike.
 */
import {
  createCrmOpportunityRequestSchema,
  crmOpportunityListQuerySchema,
  moveCrmOpportunityRequestSchema,
} from '@/domain';
import { roundHalfUp, turkishDay } from '@/lib';
import { currency } from '../finance/accruals';
import { convert } from '../finance/rates';
import { forbidden } from '../http';
import { total } from '../money';
import { resource } from '../resource';
import { get, type MemberContext, patch, requireMember } from '../route';
import { now, type Stored } from '../store';
import { membersOf } from '../users/tenants';
import { activitiesOf, activityView } from './activities';
import { isOpen, maySee, moveOpportunity, newOpportunity, type Opportunity } from './opportunities';

/**
 * Both the card's canEdit and the move route ask this, so what the card offers and what the route
 * accepts stay the same.
 */
const mayMove = (opportunity: Opportunity, context: MemberContext) =>
  context.can('crm.manage') && maySee(opportunity, context);

/**
 * The account's name wins over prospectName, which serves when there is no account or it is not
 * found.
 */
function opportunityRow(opportunity: Stored<Opportunity>, { records, service, user }: MemberContext) {
  const { currentAccountId, prospectName, ownerId } = opportunity;
  return {
    ...opportunity,
    customerName: records.currentAccounts.find(currentAccountId ?? '')?.name ?? prospectName,
    owner: { name: service.nameOf(ownerId) },
    isOwn: ownerId === user.id,
  };
}

function opportunityCard(opportunity: Stored<Opportunity>, context: MemberContext) {
  const { id, currentAccountId } = opportunity;
  return {
    ...opportunityRow(opportunity, context),
    currentAccount: currentAccountId ? { id: currentAccountId } : null,
    canEdit: mayMove(opportunity, context),
    activities: activitiesOf(context.records, id).map((activity) => activityView(activity, context)),
  };
}

/** What the opportunities come to in lira, whatever they are in. */
function summary(context: MemberContext) {
  const { scope } = context.query(crmOpportunityListQuerySchema);
  const { records, user } = context;
  // Visibility comes before scope: 'all' means all that this user may see, not all of the
  // company's.
  const opportunities = records.crmOpportunities
    .all()
    .filter((one) => maySee(one, context) && (scope === 'all' || one.ownerId === user.id));
  // An amount for which convert finds no value counts as 0 in the sums.
  const inLira = ({ amount, currency: from }: Opportunity) => convert(records, Number(amount), { from }) ?? 0;
  // Year and month, as 2025-03 from a day written 2025-03-14.
  const month = turkishDay(now()).slice(0, 7);

  const open = opportunities.filter(isOpen);
  const closed = opportunities.filter((one) => !isOpen(one));
  const won = closed.filter(({ stage }) => stage === 'WON');
  // A missing closedAt becomes the start of 1970, which cannot fall in the current month.
  const wonThisMonth = won.filter(({ closedAt }) => turkishDay(new Date(closedAt ?? 0)).startsWith(month));
  // An open 10000 lira at probability 40 adds 4000 to weightedAmount. One won out of three closed
  // gives a winRate of 33; with none closed it is null, which avoids dividing by zero.
  return {
    openAmount: total(open.map(inLira)).toFixed(2),
    weightedAmount: total(open.map((one) => (inLira(one) * one.probability) / 100)).toFixed(2),
    wonThisMonth: { amount: total(wonThisMonth.map(inLira)).toFixed(2) },
    winRate: closed.length > 0 ? roundHalfUp((100 * won.length) / closed.length, 0) : null,
    currency,
  };
}

export const opportunityRoutes = [
  ...resource('crm/opportunities', {
    collection: ({ crmOpportunities }) => crmOpportunities,
    view: opportunityRow,
    card: opportunityCard,
    where: maySee,
    can: { read: 'crm.view', write: 'crm.manage' },
    query: crmOpportunityListQuerySchema,
    search: ({ title, customerName, contactName }) => [title, customerName, contactName],
    filters: {
      scope: ({ isOwn }, scope) => scope === 'all' || isOwn,
      // 'OPEN' takes in every open stage; any other value must equal the stage exactly.
      stage: (opportunity, stage) => (stage === 'OPEN' ? isOpen(opportunity) : opportunity.stage === stage),
    },
    create: ({ records, body, user }) =>
      newOpportunity(records, body(createCrmOpportunityRequestSchema), user.id),
  }),
  get('crm/summary', requireMember('crm.view'), summary),
  get('crm/owners', requireMember('crm.view'), membersOf),
  patch('crm/opportunities/:id/move', requireMember('crm.view'), (context) => {
    // The route itself asks for crm.view, so mayMove has to add crm.manage and the owner check. It
    // runs before the body is read and anything is written.
    const opportunity = context.records.crmOpportunities.get(context.param('id'));
    if (!mayMove(opportunity, context)) throw forbidden();
    moveOpportunity(context.records, opportunity.id, context.body(moveCrmOpportunityRequestSchema));
  }),
];
