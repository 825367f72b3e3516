/*
 * Fills the local service with what its access screens show: devices, API keys, a spare role and
 * an audit log. Devices are registered by a direct call with the staff, while the rest waits in a
 * list of events, each with its age in days and a function that writes to the records. Times come
 * from the store's clock at the moment a function runs, not when the module loads. The audit log
 * is derived from records that already exist, so its event has to come after those that make them.
 */
import { API_KEY_PRESETS, type TrustedDeviceStatus } from '@/domain';
import type { HistoryEvent, Staff } from '../history';
import type { ServiceRecords } from '../records';
import { now, withAuthor, withTime } from '../store';
import { newPrefix } from './api-keys';
import { auditLogOf } from './audit';
import { type CompanyRole, clientIp } from './rules';

/** What is done in the shop, by a role of the company's own. */
export const shopWork: CompanyRole = {
  name: 'Mağaza Sorumlusu',
  permissionKeys: [
    'dashboard.view',
    'notification.view',
    'product.view',
    'warehouse.view',
    'warehouse.viewStock',
    'currentAccount.view',
    'currentAccount.create',
    'retail.sell',
    'task.view',
  ],
};

/**
 * The last event creates this role without giving it to anybody.
 */
const nobodysRole: CompanyRole = {
  name: 'Hafta Sonu Sevkiyat ve Montaj Ekibi Lideri',
  permissionKeys: ['dashboard.view', 'notification.view', 'vehicle.view', 'vehicle.stockView'],
};

/**
 * The order matters: a device's place in the list decides how long ago it was last seen.
 */
const devices: [owner: keyof Staff, label: string, status: TrustedDeviceStatus, lastIp: string | null][] = [
  ['owner', 'iPhone 15', 'APPROVED', clientIp],
  ['accountant', 'Muhasebe bilgisayarı · Windows 11 · Chrome', 'APPROVED', clientIp],
  ['storekeeper', 'El terminali · Zebra TC22', 'PENDING', '198.51.100.7'],
  ['salesperson', 'Samsung Galaxy A54', 'PENDING', null],
  ['salesperson', 'Eski telefon', 'REJECTED', '2001:db8::42'],
];

/**
 * Takes fractions and negative numbers too: -1.3 is 31.2 hours before the store's present time.
 */
const daysLater = (days: number) => new Date(now().getTime() + days * 86_400_000).toISOString();

/** Where the staff have signed in so far, the last one first. */
export function registerDevices({ trustedDevices }: ServiceRecords, organizationId: string, staff: Staff) {
  for (const [index, [owner, label, status, lastIp]] of devices.entries()) {
    // The first device was seen just now, the second 1.3 days ago and the fifth 5.2 days ago.
    const lastSeenAt = daysLater(-1.3 * index);
    trustedDevices.create({ organizationId, userId: staff[owner].id, label, status, lastIp, lastSeenAt });
  }
}

/**
 * The age counts back from today, but expiry and revocation count forward from the day the key was
 * made. A key made 120 days ago with an expiry of 90 ran out 30 days ago. The preset is an index
 * into the shared list of permission sets.
 */
type Key = {
  daysAgo: number;
  name: string;
  preset: 0 | 3;
  used?: boolean;
  expiry?: number;
  revoked?: number;
};

const keys: Key[] = [
  { daysAgo: 300, name: 'Eski web sitesi', preset: 0, used: true, revoked: 40 },
  { daysAgo: 120, name: 'Mali müşavir, üç aylık erişim', preset: 3, expiry: 90 },
  { daysAgo: 14, name: 'Trendyol aracı', preset: 0, used: true },
];

export const accessHistory: HistoryEvent[] = [
  ...keys.map(
    ({ daysAgo, name, preset, used, expiry, revoked }): HistoryEvent => ({
      daysAgo,
      apply({ apiKeys }) {
        // Use is set 12 days after the key is made, so a used key has to be older than that, or
        // its last use lies in the future. Expiry keeps only the date, the first ten characters of
        // the ISO time, while the other two keep the time as well.
        apiKeys.create({
          name,
          prefix: newPrefix(),
          permissions: API_KEY_PRESETS[preset].permissions,
          lastUsedAt: used ? daysLater(12) : null,
          expiresAt: expiry ? daysLater(expiry).slice(0, 10) : null,
          revokedAt: revoked ? daysLater(revoked) : null,
        });
      },
    }),
  ),
  {
    daysAgo: 0,
    apply(records) {
      records.roles.create(nobodysRole);
      // Pairs each collection with the request path that its log entries name. What other
      // collections hold gets no entry here.
      const entered = [
        ['current-accounts', records.currentAccounts.all()],
        ['products', records.products.all()],
        ['trade-documents', records.tradeDocuments.all()],
        ['cash-transactions', records.cashTransactions.all()],
        ['tasks', records.tasks.all()],
      ] as const;
      // The five collections are merged and sorted by creation, so the log is written in the order
      // things happened. ISO times in one format sort correctly as text.
      const logs = entered
        .flatMap(([path, made]) => made.map(({ createdAt, createdBy }) => ({ path, createdAt, createdBy })))
        .sort((a, b) => (a.createdAt < b.createdAt ? -1 : 1));
      for (const { path, createdAt, createdBy } of logs) {
        // Each entry is written under the record's own time and author; otherwise the whole log
        // would bear the moment and the author of this event.
        withTime(new Date(createdAt), () =>
          withAuthor(createdBy, () => records.auditLogs.create(auditLogOf('POST', path))),
        );
      }
    },
  },
];
