/*
 * Keeps a points account for each customer without storing what was earned. Earnings are worked
 * out from posted documents on each request, and redemptions are the stored part, each tied by
 * creditId to a ledger credit. Redeeming reads the balance first, then books the credit, then
 * records the redemption. Reversing that credit in the ledger therefore gives the points back with
 * no further step.
 */
import { type LoyaltyType, loyaltyPointsFor, loyaltyRedeemRequestSchema } from '@/domain';
import { sum } from '@/lib';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { totalsOf } from '../trade/documents';
import type { AccountRecord } from './account-records';
import { bookOnAccount, isReversed } from './ledger';

/** Points that an account has turned into credit. Those that it earns follow from its invoices. */
export type LoyaltyRedemption = AccountRecord & { points: number; note?: string; creditId: string };

type Movement = { id: string; type: LoyaltyType; points: number; note?: string; createdAt: string };

function earnings({ loyalty, tradeDocuments }: CompanyRecords, accountId: string): Movement[] {
  // Earnings disappear while the programme is off and return when it is on again, as they are
  // derived and never saved.
  if (!loyalty.enabled) return [];
  return tradeDocuments.with('currentAccountId', accountId).flatMap((document): Movement[] => {
    const { id, kind, status, currency, documentNumber: note, createdAt } = document;
    if (status !== 'POSTED' || currency !== 'TRY') return [];
    // Uses the settings of today, so changing them also changes the points of older documents.
    const points = loyaltyPointsFor(totalsOf(document).grandTotal, loyalty);
    if (kind === 'SALES_INVOICE') return [{ id, type: 'EARN', points, note, createdAt }];
    return kind === 'SALES_RETURN' ? [{ id, type: 'REVERSE', points: -points, note, createdAt }] : [];
  });
}

function loyaltyOf(records: CompanyRecords, accountId: string) {
  const earned = earnings(records, accountId);
  const redeemed = records.loyaltyRedemptions
    .with('currentAccountId', accountId)
    // The points come back with a credit that was taken back.
    .filter(({ creditId }) => !isReversed(records, creditId))
    .map(
      ({ points, creditId: _, ...redemption }): Movement => ({
        ...redemption,
        type: 'REDEEM',
        points: -points,
      }),
    );
  const total = (movements: readonly Movement[]) => sum(movements.map(({ points }) => points));
  // Returns and redemptions already carry a minus sign, so adding is enough: 1200 earned, 200
  // returned and 500 redeemed give 1000 + -500 = 500. The reply turns redeemed back into a
  // positive 500.
  const balance = total(earned) + total(redeemed);
  return {
    settings: records.loyalty,
    balance,
    earned: total(earned),
    redeemed: -total(redeemed),
    value: (balance * records.loyalty.pointValue).toFixed(2),
    transactions: [...earned, ...redeemed].sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1)),
  };
}

/** Turns points into a credit on the account. */
export function redeemPoints(
  records: CompanyRecords,
  currentAccountId: string,
  { points, note }: { points: number; note?: string },
) {
  // The checks come before anything is written, so a refused request leaves neither a credit nor a
  // redemption.
  const { settings, balance } = loyaltyOf(records, currentAccountId);
  if (!settings.enabled) throw invalid('Sadakat programı kapalı.');
  if (points < settings.minRedeemPoints)
    throw invalid(`En az ${settings.minRedeemPoints} puan kullanılabilir.`);
  if (points > balance) throw invalid(`Carinin ${balance} puanı var.`);
  // Booked first because the redemption needs the id of the credit. At a point value of 0.05, say,
  // 500 points become a credit of "25.00".
  const { id: creditId } = bookOnAccount(records, {
    currentAccountId,
    type: 'MANUAL_CREDIT_ADJUSTMENT',
    direction: 'CREDIT',
    amount: (points * settings.pointValue).toFixed(2),
    description: `Sadakat puanı kullanımı: ${points} puan`,
  });
  return records.loyaltyRedemptions.create({ currentAccountId, points, note, creditId });
}

const accountId = ({ records, param }: MemberContext) => records.currentAccounts.get(param('id')).id;

export const loyaltyRoutes = [
  get('loyalty/accounts/:id', requireMember('currentAccount.view'), (context) =>
    loyaltyOf(context.records, accountId(context)),
  ),
  post('loyalty/accounts/:id/redeem', requireMember('currentAccount.update'), (context) =>
    redeemPoints(context.records, accountId(context), context.body(loyaltyRedeemRequestSchema)),
  ),
];
