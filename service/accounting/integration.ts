import type { z } from 'zod';
import { type AccountingSource, AppError, integrateRequestSchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { post, requireMember } from '../route';
import { postableAccount } from './accounts';
import { type Booking, bookEntry } from './entries';
import { cashBookables, chequeBookables } from './money-bookings';
import { tradeBookables } from './trade-bookings';
import { voucherBookables } from './voucher-bookings';

/** A commercial record that the books know nothing of yet. */
export type Bookable = Pick<Booking, 'entryDate' | 'description'> & {
  id: string;
  /** What people know the record by. */
  reference: string;
  cancelledOn?: string;
  /** What it means to the books; nothing, for a record that moves no accounts. */
  lines: () => Booking['lines'];
};

const bookables: Record<AccountingSource, (records: CompanyRecords) => Bookable[]> = {
  SALES: (records) => tradeBookables(records, 'SALES'),
  PURCHASE: (records) => [...tradeBookables(records, 'PURCHASE'), ...voucherBookables(records)],
  CASH: cashBookables,
  CHEQUE: chequeBookables,
};

/** The entry that was made of a record, unless somebody has cancelled it since. */
const entryOf = ({ journalEntries }: CompanyRecords, sourceId: string) =>
  journalEntries.with('sourceId', sourceId).find(({ status }) => status !== 'CANCELLED');

/** Books a record, or the opposite of its entry once it is cancelled; neither of them twice. */
function transfer(
  records: CompanyRecords,
  sourceType: AccountingSource,
  { id, entryDate, description, cancelledOn, lines }: Bookable,
): 'created' | 'skipped' | undefined {
  const entry = entryOf(records, id);
  if (!cancelledOn) {
    if (entry) return 'skipped';
    const booked = lines().filter(({ amount }) => amount !== 0);
    if (booked.length === 0) return undefined;
    bookEntry(records, { entryDate, description, lines: booked, sourceType, sourceId: id });
    return 'created';
  }
  if (!entry) return undefined;
  if (entryOf(records, entry.id)) return 'skipped';
  bookEntry(records, {
    entryDate: cancelledOn,
    description: `Ters kayıt: ${description}`,
    lines: entry.lines.map(({ ledgerAccountId: _, accountCode, debit, credit, ...line }) => ({
      ...line,
      account: postableAccount(records, accountCode),
      amount: Number(credit) - Number(debit),
    })),
    sourceType,
    sourceId: entry.id,
  });
  return 'created';
}

/** Turns what happened in a period into entries. What can't be booked is named, and holds nothing up. */
function integrate(
  records: CompanyRecords,
  { dateFrom, dateTo, sources }: z.output<typeof integrateRequestSchema>,
) {
  const counts = { created: 0, skipped: 0 };
  /** What the records are known by that can't be booked, by the reason. */
  const refused = new Map<string, string[]>();
  const isWithin = (day = '') => day >= dateFrom && day <= dateTo;
  const found = sources
    .flatMap((source) => bookables[source](records).map((bookable) => ({ source, bookable })))
    .filter(({ bookable: { entryDate, cancelledOn } }) => isWithin(entryDate) || isWithin(cancelledOn))
    .sort((a, b) => a.bookable.entryDate.localeCompare(b.bookable.entryDate));
  for (const { source, bookable } of found) {
    try {
      const outcome = transfer(records, source, bookable);
      if (outcome) counts[outcome] += 1;
    } catch (error) {
      if (!(error instanceof AppError)) throw error;
      refused.set(error.message, [...(refused.get(error.message) ?? []), bookable.reference]);
    }
  }
  const errors = [...refused].map(([message, [first = '', ...others]]) => ({
    reference: others.length > 0 ? `${first} ve ${others.length} kayıt daha` : first,
    message,
  }));
  return { ...counts, errors };
}

export const integrationRoutes = [
  post('accounting/integrate', requireMember('accounting.manage'), ({ records, body }) =>
    integrate(records, body(integrateRequestSchema)),
  ),
];
