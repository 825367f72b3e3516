/*
 * Carries entry lines between the stored entry, the form and the request, and totals and checks
 * them on the way. Stored lines become drafts through linesFromEntry, and toLineRequest turns
 * drafts into what is sent. The checks run on the same converted amounts, so what is judged
 * balanced is what goes out.
 */
import { newLineKey, storedLines } from '@/business/lines/lines';
import { type DecimalString, isBalanced, type JournalDocumentType, type JournalEntryType } from '@/domain';
import { roundHalfUp, sum } from '@/lib';
import { money } from '@/ui';
import type { JournalLine } from './accounting-api';

/** A line as the form holds it: what isn't filled is the empty text. */
export type EntryLineDraft = {
  key: string;
  ledgerAccountId: string;
  description: string;
  debit: DecimalString;
  credit: DecimalString;
  documentType: JournalDocumentType | '';
  documentNumber: string;
  documentDate: string;
};

export type EntryValues = {
  type: JournalEntryType;
  entryDate: string;
  description: string;
  lines: readonly EntryLineDraft[];
};

/**
 * The default key is drawn anew on each call; a caller that needs a steady key passes its own.
 */
export const newEntryLine = (key = newLineKey()): EntryLineDraft => ({
  key,
  ledgerAccountId: '',
  description: '',
  debit: '',
  credit: '',
  documentType: '',
  documentNumber: '',
  documentDate: '',
});

/**
 * Number('') is 0, so an empty amount counts as zero just like '0.00'. Text that is no number
 * gives NaN, which isn't zero, so such a line isn't blank either.
 */
const isZero = (amount: DecimalString) => Number(amount) === 0;

/**
 * A stored zero becomes the empty text, so the unused side shows as an empty field: debit '150.00'
 * with credit '0.00' loads as '150.00' and ''.
 */
const lineFromEntry = (line: JournalLine): Omit<EntryLineDraft, 'key'> => ({
  ledgerAccountId: line.ledgerAccountId,
  description: line.description,
  debit: isZero(line.debit) ? '' : line.debit,
  credit: isZero(line.credit) ? '' : line.credit,
  documentType: line.documentType ?? '',
  documentNumber: line.documentNumber ?? '',
  documentDate: line.documentDate ?? '',
});

export const linesFromEntry = (lines: readonly JournalLine[]): EntryLineDraft[] =>
  storedLines(lines.map(lineFromEntry), ({ ledgerAccountId }) => ledgerAccountId);

/** Neither an account nor an amount: the entry goes without it. */
export const isBlankLine = ({ ledgerAccountId, debit, credit }: EntryLineDraft) =>
  !ledgerAccountId && isZero(debit) && isZero(credit);

/** In whole kuruş, as the books have it. What is no number stays as it is, and the contract refuses it. */
const inKurus = (amount: DecimalString) =>
  isZero(amount) || Number.isNaN(Number(amount)) ? amount || '0' : roundHalfUp(Number(amount)).toFixed(2);

export const toLineRequest = (line: EntryLineDraft) => ({
  key: line.key,
  ledgerAccountId: line.ledgerAccountId,
  description: line.description.trim(),
  debit: inKurus(line.debit),
  credit: inKurus(line.credit),
  documentType: line.documentType || undefined,
  documentNumber: line.documentNumber.trim() || undefined,
  documentDate: line.documentDate || undefined,
});

/** What the lines come to; what is no number counts as nothing. */
export function entryTotals(lines: readonly Pick<EntryLineDraft, 'debit' | 'credit'>[]) {
  // Adds in whole kuruş to keep binary fractions from piling up: 0.1 and 0.2 become 10 and 20, and
  // 30 / 100 gives 0.3, where plain addition gives 0.30000000000000004.
  const total = (side: 'debit' | 'credit') =>
    sum(lines.map((line) => Math.round((Number(line[side]) || 0) * 100))) / 100;
  const [debit, credit] = [total('debit'), total('credit')];
  // Subtracting can bring such a fraction back (0.3 - 0.1 gives 0.19999999999999998), so the
  // result is rounded again. The sign is dropped: it doesn't tell which side is short.
  return { debit, credit, difference: Math.abs(roundHalfUp(debit - credit)) };
}

export function entryErrors({ description, lines }: EntryValues): Record<string, string | false> {
  const kept = lines.filter((line) => !isBlankLine(line));
  const errors: Record<string, string | false> = {
    description: description.trim().length < 2 && 'Fiş açıklaması girin.',
  };
  // Runs over all lines, blank ones too, because the index must be the line's place in the form.
  // Over `kept`, a blank first line would move the second line's message to the first.
  for (const [index, line] of lines.entries()) {
    errors[`lines.${index}.ledgerAccountId`] =
      !isBlankLine(line) && !line.ledgerAccountId && 'Her satırda geçerli (fiş alabilen) bir hesap seçin.';
  }
  // Too few lines are reported before a missing balance, and one message hides the other.
  errors.lines =
    (kept.length < 2 && 'En az iki satır girin.') ||
    (!isBalanced(kept.map(toLineRequest)) &&
      `Borç ve alacak eşit değil (fark ${money(entryTotals(kept).difference)}).`);
  return errors;
}
