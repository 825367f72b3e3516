import { addDays, isCalendarDay, roundHalfUp, turkishLowerCase } from '@/lib';
import { moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** The most rows that one import takes. */
export const BANK_STATEMENT_MAX_ROWS = 5000;

/** The header stands among these first rows of a sheet. */
const headerSearchRows = 15;

export const bankStatementLineStatusSchema = schema(() => z.enum(['UNMATCHED', 'MATCHED', 'IGNORED']));
export type BankStatementLineStatus = z.infer<typeof bankStatementLineStatusSchema>;

export const BANK_STATEMENT_LINE_STATUS_LABELS = labelled<BankStatementLineStatus>({
  UNMATCHED: 'Eşleşmemiş',
  MATCHED: 'Eşleşti',
  IGNORED: 'Yok sayıldı',
});

/** The number of a column, from 0. */
export const statementColumnSchema = schema(() => wholeNumber().min(0).max(200));

/**
 * The columns of a statement. Banks give either one column of signed amounts, or unsigned ones
 * in a column for money out (`debit`) and one for money in (`credit`).
 */
export const statementColumnMappingSchema = schema(() =>
  z
    .object({
      date: statementColumnSchema,
      description: statementColumnSchema,
      amount: statementColumnSchema.nullish(),
      debit: statementColumnSchema.nullish(),
      credit: statementColumnSchema.nullish(),
      balance: statementColumnSchema.nullish(),
      reference: statementColumnSchema.nullish(),
    })
    .refine(({ amount, debit, credit }) => (amount ?? debit ?? credit ?? null) !== null, {
      path: ['amount'],
      error: 'Tutar sütunu ya da borç/alacak sütunları seçilmelidir.',
    }),
);
export type StatementColumnMapping = z.infer<typeof statementColumnMappingSchema>;

export type StatementLine = {
  /** "YYYY-MM-DD" */
  date: string;
  description: string;
  reference: string | null;
  /** Into the account or out of it. */
  direction: 'IN' | 'OUT';
  /** Without a sign. */
  amount: number;
  balance: number | null;
};

/** A row without a date or an amount is no movement and is skipped. */
export type StatementRowResult =
  { kind: 'skip' } | { kind: 'error'; message: string } | { kind: 'line'; line: StatementLine };

/**
 * Reads an amount as banks write it: "1.234,56", "1,234.56 TL", "(12,50)" or "12,50-". A lone
 * comma is always the decimal sign, a lone point is not when three digits follow it.
 */
export function parseStatementAmount(text: string | null | undefined): number | null {
  let rest = (text ?? '').trim();
  let negative = false;
  if (rest.startsWith('(') && rest.endsWith(')')) {
    rest = rest.slice(1, -1);
    negative = true;
  }
  rest = rest.replaceAll('\u2212', '-').replace(/[^\d.,+-]/g, '');
  if (rest.endsWith('-')) {
    rest = rest.slice(0, -1);
    negative = !negative;
  }
  if (rest.startsWith('-')) negative = !negative;
  rest = rest.replace(/^[+-]/, '');
  if (/[+-]/.test(rest) || !/\d/.test(rest)) return null;

  const value = Number(withDecimalPoint(rest));
  if (!Number.isFinite(value)) return null;
  const amount = roundHalfUp(value);
  return negative && amount !== 0 ? -amount : amount;
}

/** Drops the marks between thousands and turns the decimal sign into a point. */
function withDecimalPoint(number: string): string {
  const commas = number.split(',').length - 1;
  const points = number.split('.').length - 1;
  if (commas > 0 && points > 0) {
    return number.lastIndexOf(',') > number.lastIndexOf('.')
      ? number.replaceAll('.', '').replace(',', '.')
      : number.replaceAll(',', '');
  }
  if (commas > 0) return commas === 1 ? number.replace(',', '.') : number.replaceAll(',', '');
  return points > 1 || /\.\d{3}$/.test(number) ? number.replaceAll('.', '') : number;
}

const yearFirst = /^(?<year>\d{4})-(?<month>\d{1,2})-(?<day>\d{1,2})(?:[T\s]|$)/;
const dayFirst = /^(?<day>\d{1,2})[./-](?<month>\d{1,2})[./-](?<year>\d{4}|\d{2})(?:\s|$)/;

/** Reads a date, also one that a spreadsheet left as its day number. */
export function parseStatementDate(text: string | null | undefined): string | null {
  const trimmed = (text ?? '').trim();
  const { year, month, day } = (yearFirst.exec(trimmed) ?? dayFirst.exec(trimmed))?.groups ?? {};
  if (year && month && day) {
    const fullYear = year.length === 2 ? `20${year}` : year;
    const date = `${fullYear}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
    return fullYear >= '2000' && fullYear <= '2100' && isCalendarDay(date) ? date : null;
  }
  const dayNumber = /^\d{5}$/.test(trimmed) ? Number(trimmed) : 0;
  return dayNumber > 30_000 && dayNumber < 80_000 ? addDays('1899-12-30', dayNumber) : null;
}

/** Brings headers to plain lower-case letters: "İŞLEM  TARİHİ" becomes "islem tarihi". */
const fold = (text: string) =>
  turkishLowerCase(text)
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replaceAll('ı', 'i')
    .replace(/\s+/g, ' ')
    .trim();

/** What tells the columns apart. Folded headers hold no Turkish letter that \b would take for a gap. */
const headers = {
  date: /tarih/,
  transactionDate: /islem tarihi/,
  valueDate: /valor/,
  description: /aciklama|detay/,
  transactionName: /^islem$|islem turu|islem adi/,
  amount: /tutar|miktar/,
  debit: /borc|cikis|giden|cekilen/,
  credit: /alacak|giris|gelen|yatan/,
  balance: /bakiye/,
  reference: /dekont|referans|\bref\b|fis no|belge no|islem no|sira no/,
};

const movementHeaders = [headers.description, headers.amount, headers.debit, headers.credit, headers.balance];

/** The number of the row that holds the headers, or 0 when none looks like it. */
export function detectStatementHeaderRow(sheet: readonly (readonly string[])[]): number {
  const found = sheet.slice(0, headerSearchRows).findIndex((row) => {
    // Longer cells are sentences of the bank's letterhead.
    const cells = row.map(fold).filter((cell) => cell.length <= 40);
    return (
      cells.some((cell) => headers.date.test(cell)) &&
      cells.some((cell) => movementHeaders.some((header) => header.test(cell)))
    );
  });
  return Math.max(found, 0);
}

/** Finds the columns by their headers; null when date, description or amounts are missing. */
export function suggestStatementMapping(headerRow: readonly string[]): StatementColumnMapping | null {
  const cells = headerRow.map(fold);
  const find = (wanted: RegExp, except?: RegExp) => {
    const column = cells.findIndex((cell) => wanted.test(cell) && !except?.test(cell));
    return column === -1 ? null : column;
  };

  const date = find(headers.transactionDate) ?? find(headers.date, headers.valueDate) ?? find(headers.date);
  const description = find(headers.description) ?? find(headers.transactionName);
  const debit = find(headers.debit, headers.balance);
  const credit = find(headers.credit, headers.balance);
  const amount = debit === null && credit === null ? find(headers.amount, headers.balance) : null;
  if (date === null || description === null || (amount ?? debit ?? credit) === null) return null;

  return {
    date,
    description,
    amount,
    debit,
    credit,
    balance: find(headers.balance),
    reference: find(headers.reference, headers.date),
  };
}

/** Reads one row below the headers. `invertSign` is for banks that write money out as positive. */
export function mapStatementRow(
  row: readonly string[],
  mapping: StatementColumnMapping,
  invertSign = false,
): StatementRowResult {
  const cell = (column: number | null | undefined) =>
    typeof column === 'number' ? (row[column] ?? '').trim() : '';
  const amountIn = (column: number | null | undefined) => parseStatementAmount(cell(column));

  const value =
    typeof mapping.amount === 'number'
      ? amountIn(mapping.amount)
      : Math.abs(amountIn(mapping.credit) ?? 0) - Math.abs(amountIn(mapping.debit) ?? 0);
  const dateText = cell(mapping.date);
  if (dateText === '' || !value) return { kind: 'skip' };

  const date = parseStatementDate(dateText);
  if (date === null) return { kind: 'error', message: `Tarih okunamadı: "${dateText.slice(0, 30)}"` };

  const signed = invertSign ? -value : value;
  return {
    kind: 'line',
    line: {
      date,
      description: cell(mapping.description).slice(0, 500) || '—',
      reference: cell(mapping.reference).slice(0, 120) || null,
      direction: signed > 0 ? 'IN' : 'OUT',
      amount: roundHalfUp(Math.abs(signed)),
      balance: amountIn(mapping.balance),
    },
  };
}

const headerRowNumber = () =>
  wholeNumber()
    .min(0)
    .max(headerSearchRows - 1);

export const bankStatementPreviewRequestSchema = schema(() =>
  z.object({
    cashAccountId: id(),
    fileAssetId: id(),
    /** Found by the service unless the user chose one. */
    headerRow: headerRowNumber().optional(),
  }),
);
export type BankStatementPreviewRequest = z.input<typeof bankStatementPreviewRequestSchema>;

export const bankStatementImportRequestSchema = schema(() =>
  z.object({
    cashAccountId: id(),
    fileAssetId: id(),
    headerRow: headerRowNumber(),
    mapping: statementColumnMappingSchema,
    invertSign: z.boolean().default(false),
  }),
);
export type BankStatementImportRequest = z.input<typeof bankStatementImportRequestSchema>;

export const bankStatementLineListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: bankStatementLineStatusSchema.default('UNMATCHED'),
    search: optionalText(100),
  }),
);
export type BankStatementLineListQuery = z.input<typeof bankStatementLineListQuerySchema>;

export const matchStatementLineRequestSchema = schema(() => z.object({ cashTransactionId: id() }));
export type MatchStatementLineRequest = z.input<typeof matchStatementLineRequestSchema>;

/** Books the cash transaction that a line shows. */
export const createFromStatementLineRequestSchema = schema(() =>
  z
    .object({
      type: z.enum(['INCOME', 'EXPENSE', 'COLLECTION', 'PAYMENT']),
      description: optionalText(500),
      categoryId: id().optional(),
      taxAmount: moneyAmountSchema.optional(),
      currentAccountId: id().optional(),
      tradeDocumentId: id().optional(),
    })
    .refine(({ type, currentAccountId }) => currentAccountId || type === 'INCOME' || type === 'EXPENSE', {
      path: ['currentAccountId'],
      error: 'Cari hesap seçilmelidir.',
    }),
);
export type CreateFromStatementLineRequest = z.input<typeof createFromStatementLineRequestSchema>;

/** The cash transactions that no statement line matches yet. */
export const unreconciledTransactionsQuerySchema = paginationQuerySchema;
