/*
 * Defines the chart of accounts and the journal: account codes and classes, entry types and
 * statuses, and the requests that create, list and cancel entries or close a year. A journal entry
 * is checked from the inside out. Each line first gets "0" for a side left out and must then hold
 * an amount on exactly one side; the entry needs at least two lines, and its totals must match.
 * The balance check is exported on its own, so that it can also run on lines that have not been
 * through the schema.
 */
import { sum } from '@/lib';
import { type DecimalString, isoDateSchema, moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { cancelReason, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { defaultedText } from './field-rules';

/** A three-digit main account and up to four sub-levels, such as "120.AB.03". */
export const LEDGER_CODE_PATTERN = /^\d{3}(\.[0-9A-Z]{1,20}){0,4}$/;

export type LedgerSide = 'ASSET' | 'LIABILITY' | 'EQUITY' | 'INCOME_STATEMENT' | 'COST' | 'MEMO';
export type LedgerClass = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9;

/** The classes of the uniform chart of accounts, by the first digit of an account's code. */
export const LEDGER_CLASSES: Record<LedgerClass, { label: string; side: LedgerSide }> = {
  1: { label: 'Dönen Varlıklar', side: 'ASSET' },
  2: { label: 'Duran Varlıklar', side: 'ASSET' },
  3: { label: 'Kısa Vadeli Yabancı Kaynaklar', side: 'LIABILITY' },
  4: { label: 'Uzun Vadeli Yabancı Kaynaklar', side: 'LIABILITY' },
  5: { label: 'Özkaynaklar', side: 'EQUITY' },
  6: { label: 'Gelir Tablosu Hesapları', side: 'INCOME_STATEMENT' },
  7: { label: 'Maliyet Hesapları', side: 'COST' },
  8: { label: 'Serbest Hesaplar', side: 'MEMO' },
  9: { label: 'Nazım Hesaplar', side: 'MEMO' },
};

/**
 * The entry schema and the list filter share the enum built from this list, so a new type is
 * accepted by both.
 */
export const JOURNAL_ENTRY_TYPES = ['OPENING', 'GENERAL', 'RECEIPT', 'PAYMENT', 'CLOSING'] as const;
export type JournalEntryType = (typeof JOURNAL_ENTRY_TYPES)[number];
export const journalEntryTypeSchema = schema(() => z.enum(JOURNAL_ENTRY_TYPES));

export const JOURNAL_ENTRY_TYPE_LABELS = labelled<JournalEntryType>({
  OPENING: 'Açılış fişi',
  GENERAL: 'Mahsup fişi',
  RECEIPT: 'Tahsil fişi',
  PAYMENT: 'Tediye fişi',
  CLOSING: 'Kapanış fişi',
});

/**
 * An entry request has no status field; of the schemas here, the list filter alone takes one.
 */
export const JOURNAL_ENTRY_STATUSES = ['DRAFT', 'POSTED', 'CANCELLED'] as const;
export type JournalEntryStatus = (typeof JOURNAL_ENTRY_STATUSES)[number];

export const JOURNAL_ENTRY_STATUS_LABELS = labelled<JournalEntryStatus>({
  DRAFT: 'Taslak',
  POSTED: 'Kesinleşti',
  CANCELLED: 'İptal',
});

export const JOURNAL_DOCUMENT_TYPES = ['invoice', 'receipt', 'check', 'voucher', 'other'] as const;
export type JournalDocumentType = (typeof JOURNAL_DOCUMENT_TYPES)[number];

export const JOURNAL_DOCUMENT_TYPE_LABELS = labelled<JournalDocumentType>({
  invoice: 'Fatura',
  receipt: 'Makbuz',
  check: 'Çek',
  voucher: 'Senet',
  other: 'Diğer',
});

/**
 * The code is trimmed and upper-cased before the pattern sees it, so " 120.ab.03 " is accepted and
 * comes out as "120.AB.03". The upper-casing does not follow Turkish rules: "i" becomes "I", not
 * "İ", and so fits A-Z.
 */
export const createLedgerAccountRequestSchema = schema(() =>
  z.object({
    code: z
      .string()
      .trim()
      .toUpperCase()
      .regex(
        LEDGER_CODE_PATTERN,
        'Hesap kodu 3 haneli ana hesap ve noktayla ayrılmış alt kırılımlardan oluşmalıdır (ör. 100.01).',
      ),
    name: z.string().trim().min(2, 'Hesap adı en az 2 karakter olmalıdır.').max(200),
  }),
);
export type CreateLedgerAccountRequest = z.input<typeof createLedgerAccountRequestSchema>;

/**
 * The code is absent and would be dropped if sent, so a rename cannot move an account to another
 * place in the chart.
 */
export const updateLedgerAccountRequestSchema = schema(() =>
  z.object({ name: z.string().trim().min(2).max(200), isActive: z.boolean() }),
);
export type UpdateLedgerAccountRequest = z.input<typeof updateLedgerAccountRequestSchema>;

/**
 * Covers amounts as text and as numbers, since both are converted before they are added.
 */
type JournalAmounts = { debit: DecimalString | number; credit: DecimalString | number };

/** Whether debit and credit are equal in whole cents, each line rounded on its own. */
export function isBalanced(lines: readonly JournalAmounts[]): boolean {
  // Rounding to cents before adding keeps binary fractions out of the sum: 0.10 + 0.20 becomes 10
  // + 20 = 30, whereas the plain sum would miss 0.30 by a tiny fraction.
  const cents = (side: keyof JournalAmounts) =>
    sum(lines.map((line) => Math.round(Number(line[side]) * 100)));
  // An unreadable amount turns its sum into NaN, which is not equal even to itself, so such lines
  // never balance. No lines at all do balance; the minimum of two is enforced by the entry schema.
  return cents('debit') === cents('credit');
}

/**
 * The refinement compares two yes-or-no answers: they differ only when exactly one side is above
 * zero. A line with 10 on both sides fails, and so does a line with neither, because both defaults
 * are "0".
 */
export const journalLineInputSchema = schema(() =>
  z
    .object({
      ledgerAccountId: id(),
      description: defaultedText(500),
      debit: moneyAmountSchema.default('0'),
      credit: moneyAmountSchema.default('0'),
      documentType: z.enum(JOURNAL_DOCUMENT_TYPES).optional(),
      documentNumber: optionalText(60),
      documentDate: isoDateSchema.optional(),
    })
    .refine((line) => Number(line.debit) > 0 !== Number(line.credit) > 0, {
      path: ['debit'],
      error: 'Her satırda yalnızca borç veya yalnızca alacak tutarı olmalıdır.',
    }),
);
export type JournalLineInput = z.input<typeof journalLineInputSchema>;

/** Creates an entry and updates one alike. */
export const createJournalEntryRequestSchema = schema(() =>
  z
    .object({
      type: journalEntryTypeSchema.default('GENERAL'),
      entryDate: isoDateSchema,
      description: z.string().trim().min(2, 'Fiş açıklaması zorunludur.').max(500),
      lines: z.array(journalLineInputSchema).min(2, 'Fişte en az iki satır olmalıdır.').max(500),
    })
    .refine((entry) => isBalanced(entry.lines), {
      path: ['lines'],
      error: 'Borç ve alacak toplamları eşit olmalıdır.',
    }),
);
/**
 * The type before parsing, so the entry type and the empty side of a line may be left out.
 */
export type CreateJournalEntryRequest = z.input<typeof createJournalEntryRequestSchema>;

export const cancelJournalEntryRequestSchema = schema(() => z.object({ reason: cancelReason() }));
export type CancelJournalEntryRequest = z.input<typeof cancelJournalEntryRequestSchema>;

/**
 * Only the fields of the pagination schema are copied; a refinement on that schema as a whole
 * would not come along.
 */
export const journalEntryListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    type: journalEntryTypeSchema.optional(),
    status: z.enum(JOURNAL_ENTRY_STATUSES).optional(),
    origin: z.enum(['MANUAL', 'INTEGRATION']).optional(),
    search: optionalText(100),
  }),
);
export type JournalEntryListQuery = z.input<typeof journalEntryListQuerySchema>;

/** Closes a year and opens the next one. */
export const periodClosingRequestSchema = schema(() => z.object({ year: wholeNumber().min(2000).max(2100) }));
export type PeriodClosingRequest = z.input<typeof periodClosingRequestSchema>;
