import type { z } from 'zod';
import { type CashAccount, isHeldForApproval, sendOrQueue } from '@/data';
import {
  type CreateCashCounterpartyTransactionRequest,
  type CreateCashIncomeExpenseRequest,
  type CreateCashTransferRequest,
  createCashCounterpartyTransactionRequestSchema,
  createCashIncomeExpenseRequestSchema,
  createCashTransferRequestSchema,
  type DecimalString,
  moneyAmountSchema,
  roundMoney,
} from '@/domain';

export const CASH_ENTRY_LABELS = {
  COLLECTION: 'Tahsilat',
  PAYMENT: 'Ödeme',
  INCOME: 'Gelir',
  EXPENSE: 'Gider',
  TRANSFER: 'Virman',
} as const;
export type CashEntryKind = keyof typeof CASH_ENTRY_LABELS;

export type CashEntryRequest =
  CreateCashCounterpartyTransactionRequest | CreateCashIncomeExpenseRequest | CreateCashTransferRequest;

type CashEntry = {
  /** Names the till or bank account that the money goes through. */
  accountLabel: string;
  /** Names the current account; absent where none takes part. */
  counterpartyLabel?: string;
  path: string;
  schema: z.ZodType<unknown, CashEntryRequest>;
};

const counterparty = {
  path: 'cash-transactions/counterparty',
  schema: createCashCounterpartyTransactionRequestSchema,
};
const incomeExpense = {
  path: 'cash-transactions/income-expense',
  schema: createCashIncomeExpenseRequestSchema,
};

export const CASH_ENTRIES: Record<CashEntryKind, CashEntry> = {
  COLLECTION: {
    accountLabel: 'Paranın girdiği hesap',
    counterpartyLabel: 'Tahsilat yapılan cari',
    ...counterparty,
  },
  PAYMENT: {
    accountLabel: 'Paranın çıktığı hesap',
    counterpartyLabel: 'Ödeme yapılan cari',
    ...counterparty,
  },
  INCOME: { accountLabel: 'Paranın girdiği hesap', ...incomeExpense },
  EXPENSE: { accountLabel: 'Paranın çıktığı hesap', ...incomeExpense },
  TRANSFER: {
    accountLabel: 'Çıkış hesabı',
    path: 'cash-transactions/transfer',
    schema: createCashTransferRequestSchema,
  },
};

type SentEntry = {
  queued: boolean;
  /** What the service says of a payment that somebody has to approve first. */
  held?: string;
};

/**
 * Without a connection the entry waits on the device under its label. A payment that is held for approval
 * has been passed on: whoever took it for refused and entered it again would pay twice.
 */
export async function sendCashEntry(
  kind: CashEntryKind,
  entry: { label: string; body: unknown; about?: string },
): Promise<SentEntry> {
  const { path, schema } = CASH_ENTRIES[kind];
  try {
    const { queued } = await sendOrQueue({ ...entry, path, schema, changes: ['finance:'] });
    return { queued };
  } catch (error) {
    if (!isHeldForApproval(error)) throw error;
    return { queued: false, held: error.message };
  }
}

/** The amount, if it is one that can be booked: money has no parts smaller than a kuruş. */
export function bookableAmount(amount: DecimalString) {
  const isWhole =
    moneyAmountSchema.safeParse(amount).success && roundMoney(Number(amount)) === Number(amount);
  return isWhole && Number(amount) > 0 ? amount : null;
}

/** What an entry goes through unless the user has chosen otherwise: the first till, or the first bank account. */
export function firstTill(accounts: readonly CashAccount[] = [], currency?: string) {
  const fitting = accounts.filter((account) => !currency || account.currency === currency);
  return fitting.find(({ kind }) => kind === 'CASH') ?? fitting[0];
}
