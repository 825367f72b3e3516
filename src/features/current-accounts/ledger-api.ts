import { apiClient, apiPath, type PagedResult } from '@/data';
import type {
  CreateExportRequest,
  CreateManualAdjustmentRequest,
  CreateReconciliationRequest,
  CurrentAccountTransactionDirection,
  CurrentAccountTransactionType,
  DecimalString,
  ExportJobStatus,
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
};

export type Reconciliation = {
  id: string;
  periodStart: string;
  periodEnd: string;
  status: ReconciliationStatus;
  totalDebit: DecimalString;
  totalCredit: DecimalString;
  statementBalance: DecimalString;
  note?: string | null;
};

/** A document that the service makes in its own time. */
export type ExportJob = { id: string; status: ExportJobStatus; errorMessage?: string | null };

const readPage = (accountId: string, page: number, pageSize: number) =>
  apiClient.get<PagedResult<AccountTransaction>>(apiPath`current-accounts/${accountId}/transactions`, {
    query: { page, pageSize },
  });

const hasOpening = ({ items }: PagedResult<AccountTransaction>) =>
  items.some(({ type, isReversed }) => type.startsWith('OPENING') && !isReversed);

export const transactions = {
  /** The newest first. */
  list: (accountId: string, page: number) => readPage(accountId, page, 20),
  /** Whether an opening balance stands. As a rule it is the oldest entry, so the last pages come first. */
  async hasOpening(accountId: string): Promise<boolean> {
    const newest = await readPage(accountId, 1, 200);
    if (hasOpening(newest)) return true;
    for (let page = newest.meta.totalPages; page > 1; page -= 1) {
      if (hasOpening(await readPage(accountId, page, 200))) return true;
    }
    return false;
  },
  setOpening: (accountId: string, body: SetOpeningBalanceRequest) =>
    apiClient.post(apiPath`current-accounts/${accountId}/transactions/opening-balance`, body),
  adjust: (accountId: string, body: CreateManualAdjustmentRequest) =>
    apiClient.post(apiPath`current-accounts/${accountId}/transactions/manual-adjustment`, body),
  reverse: (accountId: string, id: string) =>
    apiClient.post(apiPath`current-accounts/${accountId}/transactions/${id}/reverse`, {}),
};

export const exportJobs = {
  start: (body: CreateExportRequest) => apiClient.post<ExportJob>('current-accounts/export', body),
  get: (id: string) => apiClient.get<ExportJob>(apiPath`current-accounts/export/${id}`),
  downloadUrl: (id: string) =>
    apiClient.get<{ url: string }>(apiPath`current-accounts/export/${id}/download-url`, { secret: true }),
};

export const reconciliations = {
  list: (accountId: string) =>
    apiClient.get<Reconciliation[]>(apiPath`current-accounts/${accountId}/reconciliations`),
  create: (accountId: string, body: CreateReconciliationRequest) =>
    apiClient.post(apiPath`current-accounts/${accountId}/reconciliations`, body),
  cancel: (accountId: string, id: string) =>
    apiClient.post(apiPath`current-accounts/${accountId}/reconciliations/${id}/cancel`, {}),
};
