/*
 * Holds the shape of an expense claim and the calls that read and change it. Reads and writes
 * share the key "finance:expenses:", and submitting names the same key for a claim that may be
 * sent later. Paying reaches further, as it also moves money.
 */
import { apiPath, createQueries, createWrites, sendOrQueue } from '@/data';
import {
  type CreateExpenseClaimRequest,
  createExpenseClaimRequestSchema,
  type DecimalString,
  type ExpenseClaimDecision,
  type ExpenseClaimStatus,
} from '@/domain';
import { joinTexts, money } from '@/ui';

export type ExpenseClaim = {
  id: string;
  description: string;
  status: ExpenseClaimStatus;
  /** VAT included. */
  amount: DecimalString;
  currency: string;
  requestedByName: string;
  expenseDate: string;
  categoryName?: string;
  decidedByName?: string;
  decisionNote?: string;
  hasReceipt: boolean;
  /** What the signed-in user may do with it. */
  canDecide: boolean;
  canPay: boolean;
  canCancel: boolean;
};

/** The user's own claims, or everybody's. */
export type ExpenseBox = 'mine' | 'all';

const { get } = createQueries('finance:expenses:');
const { post } = createWrites('finance:expenses:');

/**
 * Callers append to the result with a plain template, so the id goes through apiPath just once.
 */
const pathOf = (id: string) => apiPath`expense-claims/${id}`;

export const expenseClaims = {
  // With staleMs 0 a list that was read before does not count as up to date.
  list: (box: ExpenseBox) => get<ExpenseClaim[]>('expense-claims', { query: { box }, staleMs: 0 }),
  /** Opens without a sign-in. */
  receiptUrl: (id: string) => get<{ url: string }>(`${pathOf(id)}/receipt-url`, { secret: true }),
  /** Without a connection the claim waits on the device. */
  submit: (body: CreateExpenseClaimRequest) =>
    sendOrQueue({
      label: joinTexts('Masraf', body.description, money(body.amount)),
      path: 'expense-claims',
      body,
      schema: createExpenseClaimRequestSchema,
      changes: ['finance:expenses:'],
    }),
  // The verdict is the last part of the path; the body carries at most the note.
  decide: (id: string, verdict: 'approve' | 'reject', body: ExpenseClaimDecision) =>
    post(apiPath`expense-claims/${id}/${verdict}`, body),
  // Names the wider "finance:" because the balance of a cash account changes along with the claim.
  pay: (id: string, cashAccountId: string) =>
    post(`${pathOf(id)}/pay`, { cashAccountId }, { changes: ['finance:'] }),
  cancel: (id: string) => post(`${pathOf(id)}/cancel`, {}),
};
