/*
 * Defines the statuses, settlements and price bases of expense vouchers, the schemas for their
 * requests, and the calculation of their totals. The schema and the calculation share one rate
 * limit but treat bad input differently: the schema refuses it with a message, while
 * expenseVoucherTotals clamps the rate and counts unreadable numbers as 0, so it gives a result
 * for a half-filled form. The totals work in rounded cents throughout, and the line amounts add up
 * to the gross total on either basis.
 */
import { roundNudged, sum } from '@/lib';
import { isoDateSchema, positiveQuantitySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { coercedNumber, id, schema } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { calendarYear, positiveMoney } from './field-rules';

export const EXPENSE_VOUCHER_STATUSES = ['POSTED', 'CANCELLED'] as const;
export type ExpenseVoucherStatus = (typeof EXPENSE_VOUCHER_STATUSES)[number];

export const EXPENSE_VOUCHER_STATUS_LABELS = labelled<ExpenseVoucherStatus>({
  POSTED: 'Düzenlendi',
  CANCELLED: 'İptal',
});

export const EXPENSE_VOUCHER_SETTLEMENTS = ['CASH', 'ACCOUNT'] as const;
export type ExpenseVoucherSettlement = (typeof EXPENSE_VOUCHER_SETTLEMENTS)[number];

export const EXPENSE_VOUCHER_SETTLEMENT_LABELS = labelled<ExpenseVoucherSettlement>({
  CASH: 'Peşin ödendi (kasa/banka)',
  ACCOUNT: 'Cariye alacak yaz (sonra ödenecek)',
});

/** Whether the line prices are before withholding, or what the person is paid. */
export const EXPENSE_VOUCHER_BASES = ['GROSS', 'NET'] as const;
export type ExpenseVoucherBasis = (typeof EXPENSE_VOUCHER_BASES)[number];

export const EXPENSE_VOUCHER_BASIS_LABELS = labelled<ExpenseVoucherBasis>({
  GROSS: 'Brüt tutar giriyorum',
  NET: 'Ödenecek net tutarı giriyorum',
});

/** The withholding percentages on offer. */
export const EXPENSE_VOUCHER_RATE_PRESETS = [20, 15, 10, 5, 4, 2, 0] as const;

/**
 * Limits the rate in the schema and also in expenseVoucherTotals. There it keeps 1 - rate at 0.6
 * or more, so grossing up never divides by zero; a limit of 100 would lose that.
 */
const maxRate = 40;
const rateMessage = 'Stopaj oranı 0 ile 40 arasında olmalı.';

/**
 * A line without a product stands on its description alone, but a product line also needs a unit.
 */
export const expenseVoucherLineSchema = schema(() =>
  z
    .object({
      productId: id().nullish(),
      productVariantId: id().nullish(),
      unitId: id().nullish(),
      description: z.string().trim().min(1, 'Satır açıklaması zorunludur.').max(300),
      quantity: positiveQuantitySchema,
      unitPrice: positiveMoney('Fiyat sıfırdan büyük olmalı.'),
    })
    .refine(({ productId, unitId }) => !productId || unitId, {
      path: ['unitId'],
      error: 'Ürün satırında birim seçilmelidir.',
    }),
);

/**
 * The settlement decides which account is compulsory: CASH needs a cash account, ACCOUNT a current
 * account. A name of at least two characters is needed only when no current account is given, and
 * a null name counts as empty. The refinements report together, so a CASH voucher with neither a
 * cash account nor a usable name gets both messages. The tax number may be empty, but nine digits
 * are refused.
 */
export const createExpenseVoucherSchema = schema(() =>
  z
    .object({
      documentDate: isoDateSchema,
      currentAccountId: id().nullish(),
      /** The seller or worker. */
      personName: nullableText(150),
      personTaxId: z
        .string()
        .trim()
        .regex(/^(\d{10,11})?$/, 'T.C. kimlik / vergi no 10 ya da 11 haneli olmalı.')
        .nullish(),
      personAddress: nullableText(300),
      /** Where product lines enter the stock. */
      warehouseId: id().nullish(),
      withholdingRate: coercedNumber().min(0, rateMessage).max(maxRate, rateMessage),
      amountBasis: z.enum(EXPENSE_VOUCHER_BASES).default('GROSS'),
      settlement: z.enum(EXPENSE_VOUCHER_SETTLEMENTS),
      cashAccountId: id().nullish(),
      categoryId: id().nullish(),
      notes: nullableText(1000),
      lines: z.array(expenseVoucherLineSchema).min(1, 'En az bir satır girin.').max(100),
    })
    .refine(({ settlement, cashAccountId }) => settlement !== 'CASH' || cashAccountId, {
      path: ['cashAccountId'],
      error: 'Ödemenin yapıldığı kasa/banka hesabını seçin.',
    })
    .refine(({ settlement, currentAccountId }) => settlement !== 'ACCOUNT' || currentAccountId, {
      path: ['currentAccountId'],
      error: 'Cariye yazmak için cari hesap seçin.',
    })
    .refine(({ currentAccountId, personName }) => currentAccountId || (personName ?? '').length >= 2, {
      path: ['personName'],
      error: 'Malı satan / işi yapan kişinin adını girin.',
    }),
);
export type CreateExpenseVoucher = z.input<typeof createExpenseVoucherSchema>;

/**
 * The reason is trimmed before its length is checked, so three spaces don't count as one.
 */
export const cancelExpenseVoucherSchema = schema(() =>
  z.object({ reason: z.string().trim().min(3, 'İptal nedenini yazın.').max(300) }),
);
export type CancelExpenseVoucher = z.input<typeof cancelExpenseVoucherSchema>;

export const expenseVoucherListQuerySchema = schema(() =>
  z.object({
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    status: z.enum(EXPENSE_VOUCHER_STATUSES).optional(),
    search: optionalText(100),
  }),
);
export type ExpenseVoucherListQuery = z.input<typeof expenseVoucherListQuerySchema>;

/** Asks for the tax withheld in each month of a year. */
export const expenseVoucherWithholdingQuerySchema = schema(() => z.object({ year: calendarYear() }));
export type ExpenseVoucherWithholdingQuery = z.input<typeof expenseVoucherWithholdingQuerySchema>;

/**
 * On either basis the line amounts add up to gross, and gross less withholding is net. With no
 * lines the list is empty and the totals are 0.
 */
export type ExpenseVoucherTotals = {
  /** Gross amount of each line. */
  lineAmounts: number[];
  gross: number;
  withholding: number;
  /** What is paid. */
  net: number;
};

/**
 * Number gives NaN for a text such as "abc" or "1,5", and the fallback turns that into 0, so one
 * unfinished field can't spoil the whole sum.
 */
const numberOrZero = (value: number | string) => Number(value) || 0;
/**
 * Rounds again after adding, because sums of cents pick up binary residue: 0.1 + 0.2 gives
 * 0.30000000000000004.
 */
const sumInCents = (amounts: readonly number[]) => roundNudged(sum(amounts));

/** The totals of a voucher that is still being typed: what is no number yet counts as 0. */
export function expenseVoucherTotals(
  lines: readonly { quantity: number | string; unitPrice: number | string }[],
  withholdingRate: number | string,
  basis: ExpenseVoucherBasis = 'GROSS',
): ExpenseVoucherTotals {
  // Brings the rate into 0 to 40 and then makes it a fraction: 55 becomes 0.4, and a negative rate
  // becomes 0.
  const rate = Math.min(Math.max(numberOrZero(withholdingRate), 0), maxRate) / 100;
  // Each line is rounded before the lines are added, so the total matches the amounts shown.
  const entered = lines.map((line) =>
    roundNudged(numberOrZero(line.quantity) * numberOrZero(line.unitPrice)),
  );

  if (basis === 'GROSS') {
    const gross = sumInCents(entered);
    const withholding = roundNudged(gross * rate);
    // For lines of 25 and 75 at 20%, gross is 100, withholding 20 and net 80.
    return { lineAmounts: entered, gross, withholding, net: roundNudged(gross - withholding) };
  }

  const net = sumInCents(entered);
  // Grossed up from the total and not by adding the rounded lines: 30 at 15% gives 35.29, where
  // three lines of 11.76 would give 35.28.
  const gross = roundNudged(net / (1 - rate));
  const grossedUp = entered.map((amount) => roundNudged(amount / (1 - rate)));
  // The rounded lines may miss the gross total by some cents, which the last one takes.
  const difference = roundNudged(gross - sumInCents(grossedUp));
  // Here the last line becomes 11.76 + 0.01 = 11.77. The difference may also be negative, and with
  // no lines the callback doesn't run.
  const lineAmounts = grossedUp.map((amount, index) =>
    index === grossedUp.length - 1 ? roundNudged(amount + difference) : amount,
  );
  // Withholding is the remainder, 35.29 - 30 = 5.29, so the net stays exactly the sum that was
  // entered.
  return { lineAmounts, gross, withholding: roundNudged(gross - net), net };
}
