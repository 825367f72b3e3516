import { AppError, createFiscalPeriodRequestSchema } from '@/domain';
import { addDays, isCalendarDay, turkishDay } from '@/lib';
import { companyAge, type HistoryEvent } from '../history';
import { invalidField } from '../http';
import type { CompanyRecords } from '../records';
import { get, patch, post, requireMember } from '../route';
import { now } from '../store';

export type FiscalPeriod = { name: string; startDate: string; endDate: string; status: 'OPEN' | 'CLOSED' };

/** Why a closed period takes nothing more. */
export function closedPeriodText({ fiscalPeriods }: CompanyRecords, day: string) {
  const closed = fiscalPeriods
    .with('status', 'CLOSED')
    .find(({ startDate, endDate }) => startDate <= day && day <= endDate);
  return closed && `${closed.name} mali dönemi kapalı.`;
}

/** The same for a year whose books have ended with what stood in them. */
function closedYearText({ journalEntries }: CompanyRecords, day: string) {
  const closing = journalEntries
    .with('type', 'CLOSING')
    .find(({ status, entryDate }) => status === 'POSTED' && entryDate.endsWith('-12-31') && entryDate >= day);
  return closing && `${closing.entryDate.slice(0, 4)} yılı kapatıldı; önce kapanış fişlerini iptal edin.`;
}

/** Why nothing more can be booked on a day, if so. */
export const closedDayText = (records: CompanyRecords, day: string) =>
  closedPeriodText(records, day) ?? closedYearText(records, day);

/** Refuses what would be booked on a closed day. */
export function requireOpenDay(records: CompanyRecords, day: string, reasonOf = closedDayText) {
  const reason = reasonOf(records, day);
  if (reason) throw new AppError('FISCAL_PERIOD_CLOSED', reason, 422);
}

type Cancelled = {
  /** Set where its date was closed by then: it stays there, and is undone on this day. */
  reversedOn?: string;
};

/** What a cancelled record keeps. */
export const cancellation = (records: CompanyRecords, documentDate: string) => ({
  status: 'CANCELLED' as const,
  reversedOn: closedDayText(records, documentDate) && turkishDay(now()),
});

/** The days on which a record counts in reports: on its own and, where that is undone later, on that one against it. */
export const countedDays = (
  { documentDate, reversedOn }: Cancelled & { documentDate: string },
  stands: boolean,
) => [
  ...(stands || reversedOn ? [{ day: documentDate, sign: 1 }] : []),
  ...(reversedOn ? [{ day: reversedOn, sign: -1 }] : []),
];

export const fiscalPeriodRoutes = [
  get('fiscal-periods', requireMember('fiscalPeriod.view'), ({ records }) =>
    records.fiscalPeriods.all().sort((a, b) => (a.startDate > b.startDate ? -1 : 1)),
  ),
  post('fiscal-periods', requireMember('fiscalPeriod.create'), ({ records, body }) => {
    const period = body(createFiscalPeriodRequestSchema);
    const { startDate, endDate } = period;
    if (!isCalendarDay(startDate)) throw invalidField('startDate', 'Geçerli bir başlangıç tarihi girin.');
    if (!isCalendarDay(endDate)) throw invalidField('endDate', 'Geçerli bir bitiş tarihi girin.');
    if (endDate < startDate) throw invalidField('endDate', 'Bitiş tarihi başlangıçtan önce olamaz.');
    const other = records.fiscalPeriods
      .all()
      .find((one) => one.startDate <= endDate && startDate <= one.endDate);
    if (other) throw invalidField('startDate', `Tarihler ${other.name} dönemiyle çakışıyor.`);
    return records.fiscalPeriods.create({ ...period, status: 'OPEN' });
  }),
  patch('fiscal-periods/:id/close', requireMember('fiscalPeriod.close'), ({ records, param }) =>
    records.fiscalPeriods.update(param('id'), { status: 'CLOSED' }),
  ),
];

/** The year before the first records is closed by now. */
export const openFiscalPeriods: HistoryEvent = {
  daysAgo: 0,
  apply({ fiscalPeriods }) {
    const today = turkishDay(now());
    const lastClosed = Number(addDays(today, -companyAge - 10).slice(0, 4)) - 1;
    for (let year = lastClosed; year <= Number(today.slice(0, 4)); year += 1) {
      fiscalPeriods.create({
        name: String(year),
        startDate: `${year}-01-01`,
        endDate: `${year}-12-31`,
        status: year === lastClosed ? 'CLOSED' : 'OPEN',
      });
    }
  },
};
