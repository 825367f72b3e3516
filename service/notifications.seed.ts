/*
 * Derives a user's past notifications from the state of the company: finished imports, overdue
 * sales invoices and products that are low on stock. Each source yields events with an age in
 * days; tellHistory merges them, sorts them by age and creates each one at its own moment in the
 * past.
 */
import type { Notification } from './notifications';
import type { CompanyRecords, ServiceRecords } from './records';
import { shortageOf } from './stock';
import { at } from './store';
import { openInvoices } from './trade-documents';

/**
 * daysAgo serves only for ordering and dating, and is stripped before the notification is stored.
 */
type Event = Pick<Notification, 'type' | 'title' | 'body'> & { daysAgo: number };

/**
 * An invoice one day overdue gives daysAgo 0, so the notice falls on the first day after the due
 * date.
 */
const overdueInvoices = (records: CompanyRecords): Event[] =>
  openInvoices(records, 'SALES')
    .filter(({ daysOverdue }) => daysOverdue > 0)
    .map(({ document, daysOverdue }) => ({
      type: 'smart_alert.overdue_collections',
      title: 'Faturanın vadesi geçti',
      body: `${records.currentAccounts.get(document.currentAccountId).name} · ${document.documentNumber}`,
      daysAgo: daysOverdue - 1,
    }));

/**
 * Stock records here do not say when a product ran low, so the position spreads the notices: the
 * first is from today, the second from yesterday.
 */
const shortages = (records: CompanyRecords): Event[] =>
  records.products
    .all()
    .filter((product) => shortageOf(records, product).isLow)
    .map(({ name }, index) => ({
      type: 'automation.low_stock',
      title: 'Kritik stok',
      body: `${name} kritik seviyenin altına düştü.`,
      daysAgo: index,
    }));

const imports: Event[] = [
  { type: 'inventory_import_completed', title: 'Stok içe aktarma tamamlandı', daysAgo: 90 },
  { type: 'current_account_import_completed', title: 'Cari içe aktarma tamamlandı', daysAgo: 90 },
];

/** Tells the user what has happened in the company; what is older than a week has been read. */
export function tellHistory({ notifications }: ServiceRecords, userId: string, records: CompanyRecords) {
  // The spread makes a new array, so the sort below leaves `imports` untouched for the next user.
  const events = [...imports, ...overdueInvoices(records), ...shortages(records)];
  // The oldest is created first, because notificationsOf reverses the creation order to show the
  // latest first.
  for (const { daysAgo, ...event } of events.sort((a, b) => b.daysAgo - a.daysAgo)) {
    // 86,400,000 is a day in milliseconds. A notice exactly 7 days old stays unread; from 8 days
    // on it counts as read at the moment it was created.
    const time = new Date(Date.now() - daysAgo * 86_400_000);
    at(time, () =>
      notifications.create({ ...event, userId, readAt: daysAgo > 7 ? time.toISOString() : null }),
    );
  }
}
