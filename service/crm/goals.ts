/*
 * Measures how far each running sales goal has come. A metric is reduced to a list of dated values
 * with a user, and `progressOf` then applies the goal's period and user in the same way for all
 * metrics. Nothing is stored on the goal, so progress follows the underlying records.
 */
import type { z } from 'zod';
import { type SalesGoalMetric, salesGoalListQuerySchema, type upsertSalesGoalRequestSchema } from '@/domain';
import { daysBetween, roundHalfUp, turkishDay } from '@/lib';
import { netInLira } from '../cards/linked-costs';
import { salesRepOf } from '../cards/sales-reps';
import { invoicesOf } from '../finance/accruals';
import { settlements } from '../finance/cash-transactions';
import { convert } from '../finance/rates';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, requireMember } from '../route';
import { now, type Stored } from '../store';

export type SalesGoal = z.output<typeof upsertSalesGoalRequestSchema>;

/** What a metric counts: each day on which something happened, what it counts for and whose it is. */
type Achievement = { day: string; value: number; userId?: string | null };

/**
 * Goals count in Turkish days: something at 22:00 UTC already belongs to the next day.
 */
const dayOf = (time: string) => turkishDay(new Date(time));
const counted = ({ createdAt, createdBy }: Stored<object>): Achievement => ({
  day: dayOf(createdAt),
  value: 1,
  userId: createdBy,
});

const achievements: Record<SalesGoalMetric, (records: CompanyRecords, goal: SalesGoal) => Achievement[]> = {
  // The period only narrows the search here; `progressOf` filters by day again. The credit goes to
  // the document's sales representative, not to whoever entered it.
  SALES_AMOUNT: (records, { periodStart: dateFrom, periodEnd: dateTo }) =>
    invoicesOf(records, 'SALES', { dateFrom, dateTo }).map((document) => ({
      day: document.documentDate,
      value: netInLira(document),
      userId: salesRepOf(records, document)?.userId,
    })),
  COLLECTION_AMOUNT: (records) =>
    settlements(records, 'COLLECTION').map(
      ({ cashAccountId, amount, transactionDate: day, createdBy: userId }) => {
        const { currency: from } = records.cashAccounts.get(cashAccountId);
        // Converted at the rate of the day of payment. Where no converted amount is found, the
        // payment counts as 0.
        return { day, value: convert(records, Number(amount), { from, day }) ?? 0, userId };
      },
    ),
  NEW_CUSTOMERS: ({ currentAccounts }) =>
    currentAccounts
      .all()
      .filter(({ type }) => type === 'CUSTOMER' || type === 'BOTH')
      .map(counted),
  // Notes are left out, since they record no contact with a customer.
  ACTIVITIES: ({ crmActivities }) =>
    crmActivities
      .all()
      .filter(({ type }) => type !== 'NOTE')
      .map(({ activityAt, createdBy }) => ({ day: dayOf(activityAt), value: 1, userId: createdBy })),
  // Credited to the owner on the day of closing; a won opportunity without that day is not
  // counted.
  OPPORTUNITIES_WON: ({ crmOpportunities }) =>
    crmOpportunities
      .with('stage', 'WON')
      .flatMap(({ closedAt, ownerId }) =>
        closedAt ? { day: dayOf(closedAt), value: 1, userId: ownerId } : [],
      ),
  QUOTES: ({ tradeDocuments }) => tradeDocuments.with('kind', 'SALES_QUOTE').map(counted),
};

function progressOf(records: CompanyRecords, goal: SalesGoal, today: string) {
  const { metric, userId, periodStart, periodEnd, targetValue } = goal;
  // Days are ISO strings, so comparing them as text follows the calendar, and both ends of the
  // period count. A goal without a user takes everyone's achievements.
  const actualValue = total(
    achievements[metric](records, goal)
      .filter(({ day }) => day >= periodStart && day <= periodEnd)
      .filter((achievement) => !userId || achievement.userId === userId)
      .map(({ value }) => value),
  );
  // The 1 counts the first day as well. On day 15 of a 30-day period 14 + 1 days are gone and 50 %
  // is expected.
  const daysGone = daysBetween(periodStart, today) + 1;
  const days = daysBetween(periodStart, periodEnd) + 1;
  return {
    actualValue: actualValue.toFixed(2),
    progress: roundHalfUp((100 * actualValue) / Number(targetValue), 1),
    expectedProgress: roundHalfUp((100 * daysGone) / days, 1),
  };
}

/** The goals whose period runs. They are set in the web client. */
export const goalRoutes = [
  get('goals', requireMember('crm.view'), ({ records, service, user, query }) => {
    const { scope, date: today = turkishDay(now()) } = query(salesGoalListQuerySchema);
    // With a scope other than `all`, goals set for no particular user are left out too.
    return records.salesGoals
      .all()
      .filter(({ periodStart, periodEnd }) => periodStart <= today && today <= periodEnd)
      .filter(({ userId }) => scope === 'all' || userId === user.id)
      .map((goal) => ({
        ...goal,
        userName: service.nameOf(goal.userId) || null,
        ...progressOf(records, goal, today),
      }));
  }),
];
