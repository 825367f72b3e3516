/*
 * Fills the owner's notifications with a believable past. Some events are drawn from the company's
 * own records, such as overdue invoices and low stock, and others are fixed texts joined to names
 * of customers and products. Each carries its age in days, which is turned into a time only at the
 * end, when all are sorted and created from the oldest to the newest.
 */
import type { HistoryEvent } from '../history';
import { shortageOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';
import { withTime } from '../store';
import { openInvoices } from '../trade/open-invoices';
import type { Notification } from './notifications';

/**
 * The age may be a fraction of a day; it serves for sorting and dating and isn't stored.
 */
type Event = Pick<Notification, 'type' | 'title' | 'body'> & { daysAgo: number };

/**
 * The news comes on the first day overdue: an invoice five days late was told of four days ago,
 * and one a day late just now.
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
 * Nothing here says when stock ran low, so the products are set a day apart, the first of them
 * now.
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

/** What is told of customers, one after another. */
const aboutCustomers = [
  ['payment_link.paid', 'Online ödeme alındı', 'ödeme linkinden kartla ödedi.'],
  ['automation.invoice_due_soon', 'Faturanın vadesi yaklaşıyor', 'faturasının vadesine 3 gün kaldı.'],
  ['payment_subscription.run', 'Düzenli tahsilat linki gönderildi', 'için dönemin ödeme linki gönderildi.'],
  ['automation.opportunity_won', 'Fırsat kazanıldı', 'teklifi kabul etti.'],
  ['recurring_invoice.created', 'Tekrarlayan fatura oluşturuldu', 'için aylık bakım faturası kesildi.'],
] as const;

/** What is told of the goods that the workshop makes and sends out. */
const aboutProducts = [
  ['task.assigned', 'Size yeni bir görev atandı', 'için etiket fiyatını onaylayın.'],
  ['task.completed', 'Açtığınız görev tamamlandı', 'sevkiyata hazır.'],
  ['reminder.due', 'Hatırlatıcı', 'numunesini müşteriye gösterin.'],
] as const;

const once: Omit<Event, 'daysAgo'>[] = [
  { type: 'leave.decided', title: 'İzin talebiniz onaylandı', body: '5 gün yıllık izin' },
  {
    type: 'contract.ending',
    title: 'Sözleşme bitiyor',
    body: 'Atölye kira sözleşmesi 30 gün sonra bitiyor.',
  },
  {
    type: 'smart_alert.unusual_expense',
    title: 'Olağan dışı gider',
    body: 'Elektrik gideri her zamankinin 3 katı.',
  },
  { type: 'current_account_export_completed', title: 'Cari listeniz hazır' },
];

/** A busy week, told evenly from its beginning to now. The long steps mix the kinds of news. */
function lastWeek(records: CompanyRecords): Event[] {
  // At most 16 customers with five events each, 10 products with three, and the four single ones:
  // 114 events.
  const customers = records.currentAccounts.with('type', 'CUSTOMER').slice(0, 16);
  const products = records.products.all().filter(({ type }) => type === 'STOCKED');
  const tellOf = (name: string, news: typeof aboutCustomers | typeof aboutProducts) =>
    news.map(([type, title, what]) => ({ type, title, body: `${name} ${what}` }));
  const told = [
    ...customers.flatMap(({ name }) => tellOf(name, aboutCustomers)),
    ...products.slice(0, 10).flatMap(({ name }) => tellOf(name, aboutProducts)),
    ...once,
  ];
  // Stepping by 37 gives each event a place of its own as long as the count is no multiple of 37.
  // With 114 events, the first four fall at about 0, 2.3, 4.5 and 6.8 days ago. The remainder
  // stays below the count, so the age stays below seven days.
  return told.map((event, index) => ({
    ...event,
    daysAgo: (7 * ((index * 37) % told.length)) / told.length,
  }));
}

const imports: Event[] = [
  { type: 'inventory_import_completed', title: 'Stok içe aktarma tamamlandı', daysAgo: 90 },
  { type: 'current_account_import_completed', title: 'Cari içe aktarma tamamlandı', daysAgo: 90 },
];

/** Tells the user what has happened in the company; what is older than a week has been read. */
export const tellHistory: HistoryEvent = {
  daysAgo: 0,
  apply(records, { owner }, { notifications }) {
    const { id: userId } = owner;
    const events = [...imports, ...overdueInvoices(records), ...shortages(records), ...lastWeek(records)];
    // The list was newly built above, so sorting it in place leaves the shared imports as they
    // are.
    for (const { daysAgo, ...event } of events.sort((a, b) => b.daysAgo - a.daysAgo)) {
      // A day has 86,400,000 milliseconds. An event older than seven days counts as read at the
      // moment it happened; one of exactly seven is still unread.
      const time = new Date(Date.now() - daysAgo * 86_400_000);
      withTime(time, () =>
        notifications.create({ ...event, userId, readAt: daysAgo > 7 ? time.toISOString() : null }),
      );
    }
  },
};
