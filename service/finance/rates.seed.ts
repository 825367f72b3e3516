import { isoWeekday, turkishDay } from '@/lib';
import { companyAge, type HistoryEvent } from '../history';
import { now } from '../store';
import { enterRate, fetchBulletin } from './rates';

/** Somebody was quicker than the bank. */
const enteredRate: HistoryEvent = {
  daysAgo: 1,
  apply(records) {
    const rate = { currency: 'GBP', buying: '55.2500', selling: '55.6000' };
    enterRate(records, { ...rate, rateDate: turkishDay(now()) });
  },
};

/** The bulletins until yesterday, from before the first accounts were opened; today's is still to be fetched. */
const bulletins = Array.from(
  { length: companyAge + 10 },
  (_, index): HistoryEvent => ({
    daysAgo: index + 1,
    apply(records) {
      if (isoWeekday(turkishDay(now())) <= 5) fetchBulletin(records);
    },
  }),
);

export const currencyRates = [enteredRate, ...bulletins];
