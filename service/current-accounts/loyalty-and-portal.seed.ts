/*
 * Builds seeded events that redeem loyalty points and grant portal links on accounts found by
 * name. Redemptions run through the same function as the route, so its limits hold for seeded data
 * too.
 */
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { redeemPoints } from './loyalty';
import { grantAccess } from './portal';

const redemptions = [
  { account: 'Beyaz Ev Mobilya', daysAgo: 96, points: 500 },
  { account: 'İpek Mobilya Galerisi', daysAgo: 41, points: 1000 },
].map(
  ({ account, daysAgo, points }): HistoryEvent => ({
    daysAgo,
    // Throws if the account has not earned enough by then, so its invoices have to be in the books
    // before this event.
    apply(records) {
      redeemPoints(records, findByName(records.currentAccounts, account).id, { points });
    },
  }),
);

/** How often each link has been used, and whether it was revoked. */
const links = [
  { account: 'Akasya Otelcilik A.Ş.', daysAgo: 240, validDays: 90, viewCount: 11, orderCount: 2 },
  { account: 'Akasya Otelcilik A.Ş.', daysAgo: 130, viewCount: 3, orderCount: 0, revoked: true },
  { account: 'Akasya Otelcilik A.Ş.', daysAgo: 128, viewCount: 26, orderCount: 4 },
  { account: 'Güneş Koleji', daysAgo: 30, validDays: 365, canOrder: false, viewCount: 5, orderCount: 0 },
].map(
  ({ account, daysAgo, validDays, canOrder = true, revoked, ...use }): HistoryEvent => ({
    daysAgo,
    apply(records) {
      const { id: currentAccountId } = findByName(records.currentAccounts, account);
      const { id } = grantAccess(records, { currentAccountId, canOrder, canPay: true, validDays });
      // The usage counts are written after the grant, onto the link it has just created. What is
      // left in use is viewCount and orderCount.
      records.portalAccesses.update(id, { ...use, revokedAt: revoked ? now().toISOString() : null });
    },
  }),
);

export const loyaltyAndPortalHistory: HistoryEvent[] = [...redemptions, ...links];
