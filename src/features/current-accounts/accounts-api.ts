import {
  apiPath,
  type CurrentAccountListItem,
  createQueries,
  createWrites,
  type ListFilters,
  sendOrQueue,
} from '@/data';
import {
  type BulkPaymentTermRequest,
  type BulkStatusUpdateRequest,
  type CreateCurrentAccountRequest,
  type CurrentAccountKind,
  type CurrentAccountListQuery,
  createCurrentAccountRequestSchema,
  type DecimalString,
  type DuplicateAccountQuery,
  type SendStatementRequest,
  type SetCustomFieldValueRequest,
  type UpdateCurrentAccountRequest,
} from '@/domain';

/** The currencies that an account is kept in. */
export const ACCOUNT_CURRENCIES = { TRY: 'TRY', USD: 'USD', EUR: 'EUR', GBP: 'GBP' } as const;

export type CurrentAccount = CurrentAccountListItem & {
  kind: CurrentAccountKind;
  currency: keyof typeof ACCOUNT_CURRENCIES;
  legalName?: string;
  taxIdentifier?: string;
  taxOffice?: string;
  groupId?: string;
  groupName?: string;
  paymentTermId?: string;
  paymentTermName?: string;
  branchId?: string;
  branchName?: string;
  /** A user. */
  salesRepId?: string;
  salesRepName?: string;
  riskLimit?: DecimalString;
  /** Without one the account buys at the first. */
  priceLevel?: number;
  email?: string;
  website?: string;
  iban?: string;
  tags: { id: string; name: string }[];
  customFields: SetCustomFieldValueRequest[];
  version: number;
};

/** The amounts are absent for users who may not see balances. */
export type AccountInsights = {
  balance?: DecimalString;
  currency: string;
  overdueAmount?: DecimalString;
  overdueCount?: number;
  maxOverdueDays?: number;
  /** The balance in percent of the risk limit. */
  riskUsage?: number;
  riskLimit?: DecimalString;
  lastSale?: { id: string; amount: DecimalString; currency: string; date: string };
  lastPayment?: { amount: DecimalString; currency: string; date: string };
  yearSales?: DecimalString;
  openOrderCount?: number;
};

export type AccountTimelineEvent = {
  id: string;
  kind: string;
  title: string;
  amount?: DecimalString;
  currency?: string;
  detail?: string;
  at: string;
  /** The trade document of an event of the kind "DOCUMENT". */
  refId?: string;
};

export type DuplicateMatch = { code: string; name: string; reason: string };

const { get, list } = createQueries('finance:accounts:');
const { post, patch } = createWrites('finance:accounts:');

export const accounts = {
  list: (query: ListFilters<CurrentAccountListQuery>) =>
    list<CurrentAccountListItem>('current-accounts', { query: { pageSize: 20, ...query } }),
  get: (id: string) => get<CurrentAccount>(apiPath`current-accounts/${id}`),
  /** The code that the next account gets. */
  nextCode: () => get<{ code: string }>('current-accounts/next-code', { staleMs: 0 }),
  /** Without a connection the account is kept on the device, and made later. */
  create: (body: CreateCurrentAccountRequest) =>
    sendOrQueue<CurrentAccount>({
      label: `Yeni cari · ${body.name}`,
      path: 'current-accounts',
      body,
      schema: createCurrentAccountRequestSchema,
      changes: ['finance:accounts:', 'branches:', 'setup:status:'],
    }),
  update: (id: string, body: UpdateCurrentAccountRequest) =>
    // All areas show whom their records are about.
    patch<CurrentAccount>(apiPath`current-accounts/${id}`, body, { changes: [''] }),
  setStatus: (body: BulkStatusUpdateRequest) =>
    post('current-accounts/bulk/status', body, { idempotent: true }),
  /** Sets the values listed; the others stay as they are. It is refused when one of the fields is gone. */
  setCustomFields: (id: string, body: SetCustomFieldValueRequest[]) =>
    post(apiPath`current-accounts/${id}/custom-fields`, body, {
      idempotent: true,
      about: null,
      changes: ['settings:custom-fields:'],
    }),

  insights: (id: string) => get<AccountInsights>(apiPath`current-account-tools/${id}/insights`),
  timeline: (id: string) =>
    createQueries('finance:accounts:timeline:').get<AccountTimelineEvent[]>(
      apiPath`current-account-tools/${id}/timeline`,
      { query: { limit: 80 } },
    ),
  duplicates: (query: DuplicateAccountQuery) =>
    get<DuplicateMatch[]>('current-account-tools/duplicates', { query }),
  sendStatement: (id: string, body: SendStatementRequest) =>
    post<{ sentTo: string }>(apiPath`current-account-tools/${id}/send-statement`, body, { about: null }),

  setPaymentTerm: (body: BulkPaymentTermRequest) =>
    post('current-account-tools/bulk/payment-term', body, { idempotent: true }),
};
