/*
 * Gives one history event for each plan in the list, and each event writes a recurring invoice
 * plan into the records when it is applied. The event finds the account by its name and takes that
 * account's last posted document as the template, so both have to be in the records by then.
 * Unless the plan is meant to show an error, the event also makes its first invoice.
 */
import { createRecurringInvoiceRequestSchema, type RecurringFrequency } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { runPlan } from './recurring-invoices';

type Plan = {
  name: string;
  /** The account whose latest invoice is the template. */
  with: string;
  frequency: RecurringFrequency;
  dueDays?: number;
  /** When its first invoice came due, and after how many days it ends. */
  daysAgo: number;
  endsIn?: number;
  /** Whether somebody has paused it since. */
  isPaused?: boolean;
  /**
   * A plan with an error makes no first invoice, so it has no runs and stays due on the day that
   * it was created.
   */
  lastError?: string;
};

const plans: Plan[] = [
  {
    name: 'Bakım sözleşmesi',
    with: 'Defne Konutları Site Yönetimi',
    frequency: 'MONTHLY',
    dueDays: 15,
    daysAgo: 0,
  },
  { name: 'Haftalık sevkiyat', with: 'Konya Hızlı Nakliyat', frequency: 'WEEKLY', dueDays: 21, daysAgo: 3 },
  {
    name: 'Otel odaları için dönemsel mobilya yenileme ve yerinde bakım anlaşması',
    with: 'Akasya Otelcilik A.Ş.',
    frequency: 'QUARTERLY',
    dueDays: 45,
    daysAgo: 12,
    endsIn: 720,
  },
  {
    name: 'Showroom kirası',
    with: 'Nordheim Interiors GmbH',
    frequency: 'MONTHLY',
    daysAgo: 18,
    lastError: 'EUR için günün kuru bulunamadı.',
  },
  {
    name: 'Okul yılı başı siparişi',
    with: 'Güneş Koleji',
    frequency: 'YEARLY',
    dueDays: 60,
    daysAgo: 20,
    isPaused: true,
  },
];

export const recurringInvoiceHistory: HistoryEvent[] = plans.map(
  ({ daysAgo, endsIn, isPaused = false, lastError, with: account, ...schedule }) => ({
    daysAgo,
    apply(records) {
      const { id } = findByName(records.currentAccounts, account);
      const template = records.tradeDocuments
        .with('currentAccountId', id)
        .findLast(({ status }) => status === 'POSTED');
      // The first due date is the day on which the event is applied, and an end date counts from
      // there: 720 days after it for the quarterly plan.
      const nextRunDate = turkishDay(now());
      const request = createRecurringInvoiceRequestSchema.parse({
        ...schedule,
        templateDocumentId: template?.id,
        nextRunDate,
        endDate: endsIn && addDays(nextRunDate, endsIn),
      });
      const plan = records.recurringInvoices.create({ ...request, isActive: true, runs: [] });
      // This has to come before the pause below, because a plan that isn't active can't be run.
      if (!lastError) runPlan(records, plan);
      // A run clears the error and sets the active flag itself, so both are written last.
      records.recurringInvoices.update(plan.id, { lastError, ...(isPaused && { isActive: false }) });
    },
  }),
);
