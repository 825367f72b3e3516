/*
 * Holds the vocabulary of current-account movements and the request shapes for an opening balance
 * and a manual adjustment. The tuple of types is the single source: the union type and the enum
 * schema derive from it, and the label table is typed by that union. The list and statement
 * queries reuse the direction and type schemas for their filters, so a change to the values here
 * also changes what those filters accept.
 */
import { moneyAmountSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { schema } from '../core/common/schema';
import { requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** A debit moves the balance towards the account owing the company, a credit the other way. */
export const currentAccountTransactionDirectionSchema = schema(() => z.enum(['DEBIT', 'CREDIT']));
export type CurrentAccountTransactionDirection = z.infer<typeof currentAccountTransactionDirectionSchema>;

/** A REVERSAL stands on the side opposite to the transaction that it reverses. */
export const CURRENT_ACCOUNT_TRANSACTION_TYPES = [
  'OPENING_DEBIT',
  'OPENING_CREDIT',
  'MANUAL_DEBIT_ADJUSTMENT',
  'MANUAL_CREDIT_ADJUSTMENT',
  'REVERSAL',
  'SALES_INVOICE_DEBIT',
  'SALES_RETURN_CREDIT',
  'PURCHASE_INVOICE_CREDIT',
  'PURCHASE_RETURN_DEBIT',
  'COLLECTION_CREDIT',
  'PAYMENT_DEBIT',
  'CHECK_DEBIT',
  'CHECK_CREDIT',
  'PROMISSORY_NOTE_DEBIT',
  'PROMISSORY_NOTE_CREDIT',
] as const;
export type CurrentAccountTransactionType = (typeof CURRENT_ACCOUNT_TRANSACTION_TYPES)[number];
export const currentAccountTransactionTypeSchema = schema(() => z.enum(CURRENT_ACCOUNT_TRANSACTION_TYPES));

/**
 * The side in brackets, Borç for debit and Alacak for credit, stands only where both sides share
 * one name, as with OPENING_DEBIT and OPENING_CREDIT. REVERSAL names no side, because that depends
 * on the transaction it reverses.
 */
export const CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS = labelled<CurrentAccountTransactionType>({
  OPENING_DEBIT: 'Açılış (Borç)',
  OPENING_CREDIT: 'Açılış (Alacak)',
  MANUAL_DEBIT_ADJUSTMENT: 'Manuel Mahsup (Borç)',
  MANUAL_CREDIT_ADJUSTMENT: 'Manuel Mahsup (Alacak)',
  REVERSAL: 'Ters Kayıt',
  SALES_INVOICE_DEBIT: 'Satış Faturası',
  SALES_RETURN_CREDIT: 'Satış İadesi',
  PURCHASE_INVOICE_CREDIT: 'Alış Faturası',
  PURCHASE_RETURN_DEBIT: 'Alış İadesi',
  COLLECTION_CREDIT: 'Tahsilat',
  PAYMENT_DEBIT: 'Ödeme',
  CHECK_DEBIT: 'Çek (Borç)',
  CHECK_CREDIT: 'Çek (Alacak)',
  PROMISSORY_NOTE_DEBIT: 'Senet (Borç)',
  PROMISSORY_NOTE_CREDIT: 'Senet (Alacak)',
});

/**
 * The default description fills in only when the field is left out; a text that is sent is trimmed
 * and kept.
 */
export const setOpeningBalanceRequestSchema = schema(() =>
  z.object({
    amount: moneyAmountSchema,
    direction: currentAccountTransactionDirectionSchema,
    description: z.string().trim().max(500).default('Açılış bakiyesi'),
  }),
);
export type SetOpeningBalanceRequest = z.input<typeof setOpeningBalanceRequestSchema>;

/**
 * No default here, unlike the opening balance: the caller has to describe every adjustment.
 */
export const createManualAdjustmentRequestSchema = schema(() =>
  z.object({
    amount: moneyAmountSchema,
    direction: currentAccountTransactionDirectionSchema,
    description: requiredText(500),
  }),
);
export type CreateManualAdjustmentRequest = z.input<typeof createManualAdjustmentRequestSchema>;
