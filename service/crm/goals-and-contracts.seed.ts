/*
 * Fills a company with example contracts and sales goals. Both tables hold offsets rather than
 * dates, which one event turns into dates around the present day, so the examples do not go stale.
 * Accounts are found by name and staff by role, so both must exist before the event is applied.
 */
import {
  type UpsertContractRequest,
  type UpsertSalesGoalRequest,
  upsertContractRequestSchema,
  upsertSalesGoalRequestSchema,
} from '@/domain';
import { addDays, addMonths, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { now } from '../store';

type Agreement = Omit<UpsertContractRequest, 'startDate' | 'endDate' | 'currentAccountId'> & {
  account?: string;
  /** Days from today to its first and its last day; below 0 for days gone by. */
  from: number;
  /**
   * Left out for a contract without an end.
   */
  until?: number;
};

const agreements: Agreement[] = [
  {
    title: 'Yıllık bakım ve yedek parça',
    account: 'Akasya Otelcilik A.Ş.',
    from: -344,
    until: 30,
    amount: '96000',
    billingPeriod: 'MONTHLY',
  },
  {
    title: 'Çerçeve tedarik anlaşması: masif meşe ve ceviz kereste, üç aylık sabit fiyatla',
    account: 'Toros Orman Ürünleri',
    from: -210,
    until: 155,
    amount: '1150000',
  },
  {
    title: 'Almanya bayilik sözleşmesi',
    account: 'Nordheim Interiors GmbH',
    from: -290,
    until: 440,
    amount: '60000',
    currency: 'EUR',
    renewalNoticeDays: 90,
  },
  { title: 'Sevkiyat hizmeti', account: 'Konya Hızlı Nakliyat', from: -700 },
  { title: 'Mağaza kira sözleşmesi', from: -1131, until: -36, amount: '42000', billingPeriod: 'MONTHLY' },
  {
    title: 'Okul mobilyaları bakım sözleşmesi',
    account: 'Güneş Koleji',
    from: 14,
    until: 379,
    status: 'DRAFT',
  },
];

type Target = Pick<UpsertSalesGoalRequest, 'title' | 'metric' | 'targetValue'> & {
  user?: keyof Staff;
  /** How many months it runs, this one being the last but `monthsLeft`. */
  months: number;
  /**
   * 0 means that the goal ends with the current month, 1 with the next.
   */
  monthsLeft: number;
};

const targets: Target[] = [
  { title: 'Altı aylık satış', metric: 'SALES_AMOUNT', targetValue: '8500000', months: 6, monthsLeft: 1 },
  {
    title: 'Alacakların toplanması',
    metric: 'COLLECTION_AMOUNT',
    targetValue: '4250000',
    months: 3,
    monthsLeft: 0,
  },
  {
    title: 'Can: müşteriyle görüşme',
    metric: 'ACTIVITIES',
    user: 'salesperson',
    targetValue: '40',
    months: 3,
    monthsLeft: 1,
  },
  { title: 'Kazanılan fırsatlar', metric: 'OPPORTUNITIES_WON', targetValue: '1', months: 2, monthsLeft: 1 },
];

export const setGoalsAndSignContracts: HistoryEvent = {
  daysAgo: 2,
  apply(records, staff) {
    // History is applied as of its own day, so the 2 brings the date back to today. It has to
    // equal `daysAgo` above.
    const today = addDays(turkishDay(now()), 2);
    for (const [index, { account, from, until, ...agreement }] of agreements.entries()) {
      const contract = upsertContractRequestSchema.parse({
        ...agreement,
        currentAccountId: account && findByName(records.currentAccounts, account).id,
        startDate: addDays(today, from),
        endDate: until === undefined ? null : addDays(today, until),
      });
      // Numbers follow the order of the table, from SZL0001 on; moving an entry changes its
      // number.
      records.contracts.create({ ...contract, number: `SZL${String(index + 1).padStart(4, '0')}` });
    }

    // Goals run over whole months, so the calculation starts from the first of this one.
    const thisMonth = `${today.slice(0, 7)}-01`;
    for (const { user, months, monthsLeft, ...target } of targets) {
      // The first day after the period. On 2030-05-17 a goal with `months` 3 and `monthsLeft` 1
      // gets 2030-07-01 here, and so runs from 2030-04-01 to 2030-06-30.
      const end = addMonths(thisMonth, monthsLeft + 1);
      const goal: UpsertSalesGoalRequest = {
        ...target,
        userId: user && staff[user].id,
        periodStart: addMonths(end, -months),
        periodEnd: addDays(end, -1),
      };
      // Parsed like a request, so the schema checks the examples too.
      records.salesGoals.create(upsertSalesGoalRequestSchema.parse(goal));
    }
  },
};
