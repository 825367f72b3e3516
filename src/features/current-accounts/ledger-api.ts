import { apiPath, createQueries, createWrites, type Query } from '@/data';
import type {
  CreateExportRequest,
  CreateManualAdjustmentRequest,
  CreateReconciliationRequest,
  CurrentAccountTransactionDirection,
  CurrentAccountTransactionType,
  DecimalString,
  ExportJobStatus,
  NamedRecord,
  ReconciliationStatus,
  SetOpeningBalanceRequest,
} from '@/domain';

export type AccountTransaction = {
  id: string;
  type: CurrentAccountTransactionType;
  direction: CurrentAccountTransactionDirection;
  amount: DecimalString;
  description: string;
  /** The account's balance after this entry. */
  balanceAfter: DecimalString;
  createdByName: string;
  createdAt: string;
  isReversed: boolean;
  /** Absent for an entry made by hand, which alone is taken back here. */
  belongsTo?: NamedRecord;
};

export type Reconciliation = {
  id: string;
  periodStart: string;
  periodEnd: string;
  status: ReconciliationStatus;
  totalDebit: DecimalString;
  totalCredit: DecimalString;
  statementBalance: DecimalString;
  note?: string;
};

/** A document that the service makes in its own time. */
export type ExportJob = { id: string; status: ExportJobStatus; errorMessage?: string };

const { get, list } = createQueries('finance:accounts:');
const { post } = createWrites('finance:');

export const transactions = {
  /** The newest first, or only those of one type. */
  list: (accountId: string, type?: CurrentAccountTransactionType) =>
    list<AccountTransaction>(apiPath`current-accounts/${accountId}/transactions`, {
      query: { type, pageSize: 20 },
    }),
  /** Whether an opening balance stands. The account had others before it, if they were reversed. */
  hasOpening: (accountId: string): Query<boolean> => ({
    key: `finance:accounts:has-opening:${accountId}`,
    async fetch(options) {
      const types = ['OPENING_DEBIT', 'OPENING_CREDIT'] as const;
      const standing = types.map(async (type) => {
        const { items } = await transactions.list(accountId, type).fetchPage(1, options);
        // A service that doesn't know the filter answers with entries of every type.
        return items.some((entry) => entry.type === type && !entry.isReversed);
      });
      return (await Promise.all(standing)).includes(true);
    },
  }),
  setOpening: (accountId: string, body: SetOpeningBalanceRequest) =>
    post(apiPath`current-accounts/${accountId}/transactions/opening-balance`, body),
  adjust: (accountId: string, body: CreateManualAdjustmentRequest) =>
    post(apiPath`current-accounts/${accountId}/transactions/manual-adjustment`, body),
  reverse: (accountId: string, id: string) =>
    post(apiPath`current-accounts/${accountId}/transactions/${id}/reverse`, {}),
};

export const exportJobs = {
  start: (body: CreateExportRequest) => post<ExportJob>('current-accounts/export', body),
  get: (id: string) => get<ExportJob>(apiPath`current-accounts/export/${id}`),
  downloadUrl: (id: string) =>
    get<{ url: string }>(apiPath`current-accounts/export/${id}/download-url`, { secret: true }),
};

export const reconciliations = {
  list: (accountId: string) =>
    createQueries('finance:accounts:reconciliations:').get<Reconciliation[]>(
      apiPath`current-accounts/${accountId}/reconciliations`,
    ),
  create: (accountId: string, body: CreateReconciliationRequest) =>
    post(apiPath`current-accounts/${accountId}/reconciliations`, body),
  cancel: (accountId: string, id: string) =>
    post(apiPath`current-accounts/${accountId}/reconciliations/${id}/cancel`, {}),
};
