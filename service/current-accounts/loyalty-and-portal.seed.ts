import { type Happening, named } from '../history.seed';
import { now } from '../store';
import { redeemPoints } from './loyalty';
import { grantAccess } from './portal';

const redemptions = [
  { account: 'Beyaz Ev Mobilya', ago: 96, points: 500 },
  { account: 'İpek Mobilya Galerisi', ago: 41, points: 1000 },
].map(
  ({ account, ago, points }): Happening => ({
    ago,
    happens(records) {
      redeemPoints(records, named(records.currentAccounts, account).id, { points });
    },
  }),
);

/** How often each link has been used, and whether it was revoked. */
const links = [
  { account: 'Akasya Otelcilik A.Ş.', ago: 240, validDays: 90, viewCount: 11, orderCount: 2 },
  { account: 'Akasya Otelcilik A.Ş.', ago: 130, viewCount: 3, orderCount: 0, revoked: true },
  { account: 'Akasya Otelcilik A.Ş.', ago: 128, viewCount: 26, orderCount: 4 },
  { account: 'Güneş Koleji', ago: 30, validDays: 365, canOrder: false, viewCount: 5, orderCount: 0 },
].map(
  ({ account, ago, validDays, canOrder = true, revoked, ...use }): Happening => ({
    ago,
    happens(records) {
      const { id: currentAccountId } = named(records.currentAccounts, account);
      const { id } = grantAccess(records, { currentAccountId, canOrder, canPay: true, validDays });
      records.portalAccesses.update(id, { ...use, revokedAt: revoked ? now().toISOString() : null });
    },
  }),
);

export const loyaltyAndPortalHistory: Happening[] = [...redemptions, ...links];
