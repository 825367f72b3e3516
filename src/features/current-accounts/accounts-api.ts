import {
  apiClient,
  apiPath,
  type CreateOptions,
  type CurrentAccountListItem,
  type PagedResult,
} from '@/data';
import type {
  BulkPaymentTermRequest,
  CreateMessageCampaignRequest,
  CurrentAccountKind,
  CurrentAccountListQuery,
  DecimalString,
  DuplicateAccountQuery,
  MessageCampaignPreviewRequest,
  SendStatementRequest,
  SetCustomFieldValueRequest,
} from '@/domain';

/**
 * How the query keys of all that is read of current accounts begin. They lie within "finance:",
 * since a collection, a payment or an invoice changes them as well.
 */
export const ACCOUNTS = 'finance:account';

export type CurrentAccount = CurrentAccountListItem & {
  kind: CurrentAccountKind;
  legalName?: string | null;
  taxIdentifier?: string | null;
  taxOffice?: string | null;
  groupId?: string | null;
  groupName?: string | null;
  paymentTermId?: string | null;
  paymentTermName?: string | null;
  branchId?: string | null;
  branchName?: string | null;
  /** A user. */
  salesRepId?: string | null;
  salesRepName?: string | null;
  riskLimit?: DecimalString | null;
  /** Without one the account buys at the first. */
  priceLevel?: number | null;
  email?: string | null;
  website?: string | null;
  iban?: string | null;
  tags: { id: string; name: string }[];
  customFields: SetCustomFieldValueRequest[];
  version: number;
};

/** The amounts are null for users who may not see balances. */
export type AccountInsights = {
  balance?: DecimalString | null;
  currency: string;
  overdueAmount?: DecimalString | null;
  overdueCount?: number;
  maxOverdueDays?: number;
  /** The balance in percent of the risk limit. */
  riskUsage?: number | null;
  riskLimit?: DecimalString | null;
  lastSale?: { id: string; amount: DecimalString; currency: string; date: string } | null;
  lastPayment?: { amount: DecimalString; currency: string; date: string } | null;
  yearSales?: DecimalString | null;
  openOrderCount?: number;
};

export type AccountTimelineEvent = {
  id: string;
  kind: string;
  title: string;
  amount?: DecimalString | null;
  currency?: string | null;
  detail?: string | null;
  at: string;
  /** The trade document of an event of the kind "DOCUMENT". */
  refId?: string | null;
};

export type DuplicateMatch = { code: string; name: string; reason: string };
export type CampaignPreview = { recipients: number; skipped: number };

export const accounts = {
  list: (query: CurrentAccountListQuery, signal?: AbortSignal) =>
    apiClient.get<PagedResult<CurrentAccountListItem>>('current-accounts', { query, signal }),
  get: (id: string) => apiClient.get<CurrentAccount>(apiPath`current-accounts/${id}`),

  insights: (id: string) => apiClient.get<AccountInsights>(apiPath`current-account-tools/${id}/insights`),
  timeline: (id: string) =>
    apiClient.get<AccountTimelineEvent[]>(apiPath`current-account-tools/${id}/timeline`, {
      query: { limit: 80 },
    }),
  duplicates: (query: DuplicateAccountQuery) =>
    apiClient.get<DuplicateMatch[]>('current-account-tools/duplicates', { query }),
  sendStatement: (id: string, body: SendStatementRequest, options?: CreateOptions) =>
    apiClient.post<{ sentTo: string }>(apiPath`current-account-tools/${id}/send-statement`, body, options),

  setPaymentTerm: (body: BulkPaymentTermRequest) =>
    apiClient.post('current-account-tools/bulk/payment-term', body),
  previewCampaign: (body: MessageCampaignPreviewRequest) =>
    apiClient.post<CampaignPreview>('message-campaigns/preview', body),
  sendCampaign: (body: CreateMessageCampaignRequest, options?: CreateOptions) =>
    apiClient.post('message-campaigns', body, options),
};
