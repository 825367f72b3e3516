/*
 * Describes expense claims from their submission to their payment: the statuses with their labels,
 * and the schemas for making, listing, deciding and paying a claim. The requests that make or
 * change a claim carry no status; it occurs only as a filter of the list.
 */
import { centAmount, positiveCentAmount } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { dayText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** Claims are for what employees paid out of their own pocket. */
export const EXPENSE_CLAIM_STATUSES = ['SUBMITTED', 'APPROVED', 'REJECTED', 'PAID', 'CANCELLED'] as const;
export type ExpenseClaimStatus = (typeof EXPENSE_CLAIM_STATUSES)[number];

export const EXPENSE_CLAIM_STATUS_LABELS = labelled<ExpenseClaimStatus>({
  SUBMITTED: 'Onay bekliyor',
  APPROVED: 'Onaylandı, ödenecek',
  REJECTED: 'Reddedildi',
  PAID: 'Ödendi',
  CANCELLED: 'Geri çekildi',
});

/**
 * Amounts are texts and are turned into numbers for the comparison; as texts, "18" would count as
 * more than "100". A total such as "12,5" becomes NaN, for which `>=` is false, so the tax gets no
 * error of its own.
 */
export const createExpenseClaimRequestSchema = schema(() =>
  z
    .object({
      expenseDate: dayText('Tarih seçin.'),
      /** The total, VAT included. */
      amount: positiveCentAmount('Tutar sıfırdan büyük olmalı.'),
      taxAmount: centAmount().optional(),
      description: z.string().trim().min(2, 'Açıklama zorunludur.').max(500),
      categoryId: id().optional(),
      projectId: id().optional(),
      departmentId: id().optional(),
      receiptFileId: id().optional(),
    })
    // Not `<`: amounts that are no numbers have been reported at their own fields.
    .refine(({ amount, taxAmount }) => !taxAmount || !(Number(taxAmount) >= Number(amount)), {
      path: ['taxAmount'],
      error: 'KDV tutarı toplamdan küçük olmalı.',
    }),
);
export type CreateExpenseClaimRequest = z.input<typeof createExpenseClaimRequestSchema>;

/**
 * Without a box the query asks for the user's own claims, in whatever status.
 */
export const expenseClaimListQuerySchema = schema(() =>
  z.object({
    /** The user's own claims, or everybody's. */
    box: z.enum(['mine', 'all']).default('mine'),
    status: z.enum(EXPENSE_CLAIM_STATUSES).optional(),
  }),
);
export type ExpenseClaimListQuery = z.input<typeof expenseClaimListQuerySchema>;

/** For approvals and rejections alike. */
export const expenseClaimDecisionSchema = schema(() => z.object({ note: optionalText(500) }));
/**
 * Holds nothing but the note, so whether a claim is approved or rejected has to be told apart by
 * the caller.
 */
export type ExpenseClaimDecision = z.input<typeof expenseClaimDecisionSchema>;

/**
 * The request has no amount, so it can't ask for a part of the claim to be paid. Only the paying
 * account is required.
 */
export const payExpenseClaimRequestSchema = schema(() =>
  z.object({
    /** The account that pays. */
    cashAccountId: id(),
    categoryId: id().optional(),
    transactionDate: dayText().optional(),
  }),
);
export type PayExpenseClaimRequest = z.input<typeof payExpenseClaimRequestSchema>;
