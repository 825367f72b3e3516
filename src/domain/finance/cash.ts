/*
 * Rules for the requests that open, change and move money between tills and bank accounts, with
 * the types and labels of the resulting entries. Each schema checks one body by itself: first its
 * fields, then, where two fields depend on each other, a `refine` that reports on one of them.
 * Whether an id exists or a balance suffices is not looked up here. The exported request types
 * describe a body before parsing, so they do not show what defaults and clean-up add.
 */
import { ibanSchema, isoDateSchema, moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { emptyToAbsent, emptyToNull, id, schema } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { currencyCodeSchema } from '../core/currencies';
import { positiveMoney } from './field-rules';
import { paymentChannelSchema } from './trade-documents';

/** A till or a bank account. */
export const cashAccountKindSchema = schema(() => z.enum(['CASH', 'BANK']));
export type CashAccountKind = z.infer<typeof cashAccountKindSchema>;

/**
 * Wider than what a request can ask for by `type`: those bodies offer only COLLECTION and PAYMENT,
 * or INCOME and EXPENSE. The list query accepts all of them as a filter.
 */
export const CASH_TRANSACTION_TYPES = [
  'OPENING',
  'COLLECTION',
  'PAYMENT',
  'TRANSFER_IN',
  'TRANSFER_OUT',
  'INCOME',
  'EXPENSE',
  'REVERSAL',
  'CHEQUE_COLLECTION',
  'CHEQUE_PAYMENT',
  'LOAN_DISBURSEMENT',
  'LOAN_PAYMENT',
] as const;
/**
 * Derived from the list, so a new type is added there and reaches this union and the schema below
 * together.
 */
export type CashTransactionType = (typeof CASH_TRANSACTION_TYPES)[number];
export const cashTransactionTypeSchema = schema(() => z.enum(CASH_TRANSACTION_TYPES));

export const CASH_TRANSACTION_TYPE_LABELS = labelled<CashTransactionType>({
  OPENING: 'Açılış bakiyesi',
  COLLECTION: 'Tahsilat',
  PAYMENT: 'Ödeme',
  TRANSFER_IN: 'Virman (giriş)',
  TRANSFER_OUT: 'Virman (çıkış)',
  INCOME: 'Diğer gelir',
  EXPENSE: 'Masraf',
  REVERSAL: 'Ters kayıt',
  CHEQUE_COLLECTION: 'Çek/senet tahsili',
  CHEQUE_PAYMENT: 'Çek/senet ödemesi',
  LOAN_DISBURSEMENT: 'Kredi kullanımı',
  LOAN_PAYMENT: 'Kredi taksiti',
});

/**
 * `satisfies` checks the names against `CashTransactionType` and still keeps the narrow literal
 * types. An annotation would widen each element to the whole union. Renaming a type in the main
 * list makes this fail to compile.
 */
export const CHEQUE_CASH_TRANSACTION_TYPES = [
  'CHEQUE_COLLECTION',
  'CHEQUE_PAYMENT',
] as const satisfies readonly CashTransactionType[];

export const LOAN_CASH_TRANSACTION_TYPES = [
  'LOAN_DISBURSEMENT',
  'LOAN_PAYMENT',
] as const satisfies readonly CashTransactionType[];

/** Kept compact and in capitals. An emptied field clears it. */
const iban = () =>
  emptyToNull(ibanSchema.overwrite((text) => text.replace(/\s/g, '').toUpperCase()).nullish());

/**
 * The `refine` sees the fields after their clean-up, so a till with a blank bank name and an empty
 * IBAN passes, as both count as not given. With either one filled in, a till is refused and the
 * message goes to `iban`, even if only the bank name is there.
 */
export const createCashAccountRequestSchema = schema(() =>
  z
    .object({
      kind: cashAccountKindSchema,
      name: z.string().trim().min(2, 'Hesap adı en az 2 karakter olmalıdır.').max(120),
      currency: currencyCodeSchema.default('TRY'),
      bankName: nullableText(120),
      iban: iban(),
      openingBalance: moneyAmountSchema.optional(),
    })
    .refine((account) => account.kind === 'BANK' || (!account.iban && !account.bankName), {
      path: ['iban'],
      error: 'IBAN ve banka adı yalnızca banka hesapları içindir.',
    }),
);
/**
 * `currency` may be left out here, as the schema fills in 'TRY'; the parsed result always has one.
 */
export type CreateCashAccountRequest = z.input<typeof createCashAccountRequestSchema>;

/** What an account began with, once the first such entry was taken back. */
export const setCashOpeningRequestSchema = schema(() =>
  z.object({ amount: positiveMoney(), transactionDate: isoDateSchema }),
);
export type SetCashOpeningRequest = z.input<typeof setCashOpeningRequestSchema>;

/**
 * `kind`, `currency` and `openingBalance` are not part of a change. `name` and `isActive` must be
 * sent each time, so this is not a partial update like that of the branch card.
 */
export const updateCashAccountRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2).max(120),
    bankName: nullableText(120),
    iban: iban(),
    isActive: z.boolean(),
  }),
);
export type UpdateCashAccountRequest = z.input<typeof updateCashAccountRequestSchema>;

/** A collection from, or a payment to, a current account. */
export const createCashCounterpartyTransactionRequestSchema = schema(() =>
  z.object({
    type: z.enum(['COLLECTION', 'PAYMENT']),
    cashAccountId: id(),
    currentAccountId: id(),
    amount: positiveMoney(),
    transactionDate: isoDateSchema,
    description: optionalText(500),
    /** The trade document that this settles. */
    tradeDocumentId: id().optional(),
    channel: paymentChannelSchema.optional(),
  }),
);
export type CreateCashCounterpartyTransactionRequest = z.input<
  typeof createCashCounterpartyTransactionRequestSchema
>;

/**
 * Rows are checked by the same rule as a single entry. One bad row refuses the whole list, and the
 * path of the issue begins with `rows` and the index of that row.
 */
export const createCashCounterpartyBulkRequestSchema = schema(() =>
  z.object({
    rows: z
      .array(createCashCounterpartyTransactionRequestSchema)
      .min(1, 'En az bir satır girilmelidir.')
      .max(100),
  }),
);
export type CreateCashCounterpartyBulkRequest = z.input<typeof createCashCounterpartyBulkRequestSchema>;

/** The count of a till at hand-over, with the amount that moves on to another account. */
export const cashHandoverRequestSchema = schema(() =>
  z
    .object({
      countedAmount: moneyAmountSchema,
      transactionDate: isoDateSchema,
      transferToAccountId: id().optional(),
      transferAmount: moneyAmountSchema.optional(),
      note: optionalText(300),
    })
    .refine(
      (handover) => handover.transferAmount === undefined || handover.transferToAccountId !== undefined,
      {
        path: ['transferToAccountId'],
        error: 'Devir tutarı için hedef hesap seçilmelidir.',
      },
    ),
);
/**
 * The type cannot show that `transferAmount` needs `transferToAccountId`; only parsing checks it.
 * The test is for undefined and not for zero, so an amount of '0' without a target is refused as
 * well.
 */
export type CashHandoverRequest = z.input<typeof cashHandoverRequestSchema>;

/**
 * VAT is contained in the total, so it has to be smaller: 20 of 120 passes, 120 of 120 does not,
 * as nothing would be left as the net amount. `Number` makes '120.00' equal to '120', which a
 * comparison as text would not. An empty project or department counts as not sent, which suits a
 * form with nothing picked.
 */
export const createCashIncomeExpenseRequestSchema = schema(() =>
  z
    .object({
      type: z.enum(['INCOME', 'EXPENSE']),
      cashAccountId: id(),
      /** The total, VAT included. */
      amount: positiveMoney(),
      transactionDate: isoDateSchema,
      description: z.string().trim().min(2, 'Açıklama zorunludur.').max(500),
      categoryId: id().optional(),
      /** The VAT inside `amount`. */
      taxAmount: moneyAmountSchema.optional(),
      attachmentFileId: id().optional(),
      projectId: emptyToAbsent(id().optional()),
      departmentId: emptyToAbsent(id().optional()),
    })
    .refine((entry) => entry.taxAmount === undefined || Number(entry.taxAmount) < Number(entry.amount), {
      path: ['taxAmount'],
      error: 'KDV tutarı toplam tutardan küçük olmalıdır.',
    }),
);
export type CreateCashIncomeExpenseRequest = z.input<typeof createCashIncomeExpenseRequestSchema>;

/**
 * A transfer has one positive amount and two accounts, and the direction follows from which
 * account stands in which field. The message goes to the target, so that is the field to correct
 * when both are the same.
 */
export const createCashTransferRequestSchema = schema(() =>
  z
    .object({
      fromCashAccountId: id(),
      toCashAccountId: id(),
      amount: positiveMoney(),
      transactionDate: isoDateSchema,
      description: optionalText(500),
    })
    .refine((transfer) => transfer.fromCashAccountId !== transfer.toCashAccountId, {
      path: ['toCashAccountId'],
      error: 'Kaynak ve hedef hesap aynı olamaz.',
    }),
);
export type CreateCashTransferRequest = z.input<typeof createCashTransferRequestSchema>;

/**
 * The reason is trimmed before it is measured, so spaces cannot make up the three characters: ' ab
 * ' counts as two and is refused.
 */
export const reverseCashTransactionRequestSchema = schema(() =>
  z.object({
    reason: z.string().trim().min(3, 'Ters kayıt nedeni en az 3 karakter olmalıdır.').max(300),
  }),
);
export type ReverseCashTransactionRequest = z.input<typeof reverseCashTransactionRequestSchema>;

/**
 * Spreading `shape` places the paging fields beside the filters in one flat query. A filter with
 * the same name as a paging field would replace it silently, since the later key wins. Each filter
 * may be left out on its own, so a period can be open at either end.
 */
export const cashTransactionListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    type: cashTransactionTypeSchema.optional(),
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
  }),
);
export type CashTransactionListQuery = z.input<typeof cashTransactionListQuerySchema>;
