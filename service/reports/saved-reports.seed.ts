/*
 * Seeds saved report filters for members of the staff, some with a mail schedule and the result of
 * its last run. Each entry is split into the request, which goes through the schema the routes
 * use, and the fields a request does not supply: owner and last result.
 */
import { type SavedReportRequest, savedReportRequestSchema } from '@/domain';
import type { HistoryEvent, Staff } from '../history';
import { now } from '../store';
import type { KeptFilters } from './saved-reports';

type Kept = SavedReportRequest & { by: keyof Staff } & Pick<
    NonNullable<KeptFilters['schedule']>,
    'lastStatus' | 'lastError'
  >;

const kept: Kept[] = [
  {
    by: 'owner',
    reportId: 'customer-sales',
    name: 'Haftalık bayi satışları',
    query: { groupBy: 'ACCOUNT' },
    schedule: {
      frequency: 'WEEKLY',
      weekday: 1,
      recipients: ['satis@ornek.test', 'muhasebe@ornek.test'],
    },
    lastStatus: 'SENT',
  },
  {
    by: 'owner',
    reportId: 'stock-inventory',
    name: 'Ay sonu envanteri',
    query: { groupBy: 'CATEGORY', valuation: 'AVERAGE_COST' },
    schedule: { frequency: 'MONTHLY', monthDay: 1, hour: 7, recipients: ['eski.muhasebe@ornek.test'] },
    lastStatus: 'ERROR',
    lastError: 'eski.muhasebe@ornek.test adresine teslim edilemedi.',
  },
  {
    by: 'accountant',
    reportId: 'invoice-lines',
    name: 'Alış faturaları, kategoriye göre',
    query: { side: 'PURCHASE', groupBy: 'CATEGORY' },
    isShared: true,
  },
];

export const keepFilters: HistoryEvent = {
  daysAgo: 12,
  apply({ savedReports }, staff) {
    // by and the last result are taken out first, as they are not part of a request.
    for (const { by, lastStatus, lastError, ...request } of kept) {
      // parse throws on an entry that breaks the contract, so a bad seed stops here and is not
      // stored.
      const { schedule, ...report } = savedReportRequestSchema.parse(request);
      // Used just for entries with a schedule; the accountant's entry has none and is stored with
      // null.
      const last = { lastRunAt: now().toISOString(), lastStatus, lastError };
      savedReports.create({
        ...report,
        schedule: schedule ? { ...schedule, ...last } : null,
        ownerId: staff[by].id,
      });
    }
  },
};
