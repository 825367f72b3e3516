/*
 * Reads an account's bank statement and settles its lines against the cash transactions of the
 * system. The summary gives the counts and balances, and the lines come with suggestions whose id
 * can be passed to match. A line can instead be ignored, or the whole account matched in one call.
 */
import { apiPath, createQueries, createWrites } from '@/data';
import type { BankStatementLineStatus, DecimalString } from '@/domain';

export type BankReconciliationSummary = {
  /**
   * The type asks for a number under every status, so one without lines needs a 0.
   */
  counts: Record<BankStatementLineStatus, number>;
  /** Between the bank's balance and the system's; absent without a statement. */
  difference?: DecimalString;
  account: { balance: DecimalString; currency: string };
  statement?: { date: string; balance: DecimalString };
  /** Entries of the account that no line of a statement covers. */
  unreconciledTransactionCount: number;
  lastImportAt?: string;
};

export type BankStatementLine = {
  id: string;
  description: string;
  lineDate: string;
  reference?: string;
  amount: DecimalString;
  currency: string;
  direction: 'IN' | 'OUT';
  /** The cash transactions that the line may stand for. */
  suggestions: {
    id: string;
    documentNumber: string;
    transactionDate: string;
    currentAccountName?: string;
  }[];
};

const { get, list } = createQueries('finance:bank:');
/**
 * Writes use the wider "finance:", not just the bank key that the reads use.
 */
const { post } = createWrites('finance:');

export const bankStatements = {
  summary: (accountId: string) =>
    get<BankReconciliationSummary>(apiPath`bank-statements/accounts/${accountId}/summary`),
  // Read in pages of 30 lines of a single status.
  lines: (accountId: string, status: BankStatementLineStatus) =>
    list<BankStatementLine>(apiPath`bank-statements/accounts/${accountId}/lines`, {
      query: { status, pageSize: 30 },
    }),
  // Marked idempotent, unlike the two writes below; the answer tells how many were matched.
  autoMatch: (accountId: string) =>
    post<{ matched: number }>(
      apiPath`bank-statements/accounts/${accountId}/auto-match`,
      {},
      { idempotent: true },
    ),
  match: (lineId: string, cashTransactionId: string) =>
    post(apiPath`bank-statements/lines/${lineId}/match`, { cashTransactionId }),
  ignore: (lineId: string) => post(apiPath`bank-statements/lines/${lineId}/ignore`, {}),
};
