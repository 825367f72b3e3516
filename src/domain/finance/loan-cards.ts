/*
 * Validates the life of a loan: taking it out, editing its card, paying an instalment, closing it
 * early and cancelling it. The repayment kinds listed here also steer how the schedule splits each
 * instalment. A new loan has its fields checked first, and three rules then tie fields together:
 * the first due date may not precede the start, the fees must stay below the principal, and a loan
 * that is paid out needs an account. Dates are compared as text, which suits the ISO form.
 */
import { isoDateSchema, moneyAmountSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { coercedNumber, coercedWholeNumber, id, schema } from '../core/common/schema';
import { cancelReason, clearableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { cardCode, clearableId, positiveMoney } from './field-rules';

/**
 * Until the last month, the schedule repays the rest of a level instalment after interest and
 * levies, an equal share of the principal, or nothing, in this order. The last month repays all
 * that is left.
 */
export const LOAN_REPAYMENTS = ['EQUAL_INSTALLMENT', 'EQUAL_PRINCIPAL', 'BULLET'] as const;
export type LoanRepayment = (typeof LOAN_REPAYMENTS)[number];

export const LOAN_REPAYMENT_LABELS = labelled<LoanRepayment>({
  EQUAL_INSTALLMENT: 'Eşit taksitli',
  EQUAL_PRINCIPAL: 'Eşit anaparalı (azalan taksit)',
  BULLET: 'Vade sonu anapara (aylık faiz)',
});

export const LOAN_STATUSES = ['ACTIVE', 'CLOSED', 'CANCELLED'] as const;
export type LoanStatus = (typeof LOAN_STATUSES)[number];

export const LOAN_STATUS_LABELS = labelled<LoanStatus>({
  ACTIVE: 'Devam ediyor',
  CLOSED: 'Kapandı',
  CANCELLED: 'İptal',
});

/** A rate in percent, with the name that its messages give it. */
const rate = (name: string, max: number) =>
  coercedNumber().min(0, `${name} oranı negatif olamaz.`).max(max, `${name} oranı en fazla ${max} olabilir.`);

/**
 * Disbursing is on by default, so a request that names neither an account nor disburse is refused
 * under cashAccountId. Fees equal to the principal are refused too, since nothing would be paid
 * out; a first due date on the start day is allowed.
 */
export const loanRequestSchema = schema(() =>
  z
    .object({
      code: cardCode(),
      name: z.string().trim().min(2, 'Kredi adı en az 2 karakter olmalıdır.').max(150),
      bankName: clearableText(120),
      /** Receives the loan and pays the instalments. */
      cashAccountId: clearableId(),
      principal: positiveMoney('Kredi tutarı sıfırdan büyük olmalıdır.'),
      /** The yearly interest. */
      annualRate: rate('Faiz', 1000),
      /** The two levies are a percentage of the interest. */
      bsmvRate: rate('BSMV', 100).default(0),
      kkdfRate: rate('KKDF', 100).default(0),
      /** Deducted when the loan is paid out. */
      fees: moneyAmountSchema.default('0'),
      termMonths: coercedWholeNumber()
        .min(1, 'Vade en az 1 ay olmalıdır.')
        .max(360, 'Vade en fazla 360 ay olabilir.'),
      repayment: z.enum(LOAN_REPAYMENTS).default('EQUAL_INSTALLMENT'),
      startDate: isoDateSchema,
      firstDueDate: isoDateSchema,
      /** Books the loan, less its fees, as money that came into the account. */
      disburse: z.boolean().default(true),
      notes: clearableText(1000),
    })
    .refine((loan) => loan.firstDueDate >= loan.startDate, {
      path: ['firstDueDate'],
      error: 'İlk taksit tarihi kullanım tarihinden önce olamaz.',
    })
    .refine((loan) => Number(loan.fees) < Number(loan.principal), {
      path: ['fees'],
      error: 'Masraflar kredi tutarından küçük olmalıdır.',
    })
    .refine((loan) => !loan.disburse || loan.cashAccountId, {
      path: ['cashAccountId'],
      error: 'Kullandırım için banka hesabı seçin.',
    }),
);
export type LoanRequest = z.input<typeof loanRequestSchema>;

/** What stays open to change once the loan runs. */
export const updateLoanRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2).max(150).optional(),
    bankName: clearableText(120),
    cashAccountId: clearableId(),
    notes: clearableText(1000),
  }),
);
/**
 * Amounts, rates, term and dates have no field here, so the figures behind the schedule cannot
 * change through this request.
 */
export type UpdateLoanRequest = z.input<typeof updateLoanRequestSchema>;

/**
 * The account is required here, although the loan's own card may go without one.
 */
export const closeLoanEarlyRequestSchema = schema(() =>
  z.object({
    cashAccountId: id(),
    paymentDate: isoDateSchema,
    penalty: moneyAmountSchema.default('0'),
  }),
);
export type CloseLoanEarlyRequest = z.input<typeof closeLoanEarlyRequestSchema>;

/**
 * Takes over the account, date and penalty fields of an early closing, so a field changed there
 * changes here too.
 */
export const payLoanInstallmentRequestSchema = schema(() =>
  z.object({ installmentId: id(), ...closeLoanEarlyRequestSchema.shape }),
);
export type PayLoanInstallmentRequest = z.input<typeof payLoanInstallmentRequestSchema>;

export const cancelLoanRequestSchema = schema(() => z.object({ reason: cancelReason() }));
export type CancelLoanRequest = z.input<typeof cancelLoanRequestSchema>;
