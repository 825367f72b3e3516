import { apiPath, createQueries, createWrites } from '@/data';
import type {
  CreatePortalAccessRequest,
  DecimalString,
  LoyaltyRedeemRequest,
  LoyaltySettings,
  LoyaltyType,
} from '@/domain';

export type LoyaltyAccount = {
  settings: Pick<LoyaltySettings, 'enabled' | 'pointValue' | 'minRedeemPoints'>;
  /** In points, like the next two. */
  balance: number;
  earned: number;
  redeemed: number;
  /** The balance in lira. */
  value: DecimalString;
  transactions: {
    id: string;
    type: LoyaltyType;
    note?: string;
    createdAt: string;
    /** Below 0 they were taken. */
    points: number;
  }[];
};

/** A link that shows a customer the own account. Whoever holds it may look. */
export type PortalAccess = {
  id: string;
  url: string;
  canOrder: boolean;
  canPay: boolean;
  active: boolean;
  revokedAt?: string;
  expiresAt?: string;
  createdAt: string;
  createdByName: string;
  viewCount: number;
  orderCount: number;
};

const { post } = createWrites('finance:accounts:');
export const loyalty = {
  get: (accountId: string) =>
    createQueries('finance:accounts:loyalty:').get<LoyaltyAccount>(apiPath`loyalty/accounts/${accountId}`, {
      staleMs: 0,
    }),
  redeem: (accountId: string, body: LoyaltyRedeemRequest) =>
    post(apiPath`loyalty/accounts/${accountId}/redeem`, body, {
      about: loyalty.get(accountId).key,
      // The account gets a credit for them.
      changes: ['finance:'],
    }),
};

export const portal = {
  list: (currentAccountId: string) =>
    createQueries('finance:accounts:portal:').get<PortalAccess[]>('customer-portal/accesses', {
      query: { currentAccountId },
      secret: true,
    }),
  create: (body: CreatePortalAccessRequest) => post<PortalAccess>('customer-portal/accesses', body),
  revoke: (id: string) => post(apiPath`customer-portal/accesses/${id}/revoke`, {}),
};
