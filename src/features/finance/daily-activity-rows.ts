/*
 * Turns the sections of a daily activity result into plain rows for a report. Each exported
 * function takes one section, formats its money, dates and labels, and leaves navigation as an
 * `href` instead of a handler. Nothing here fetches or keeps state, so the same input gives the
 * same rows. Sections with nothing in them mostly become a single muted line, and codes without a
 * label are shown as they came.
 */
import type { Href } from 'expo-router';
import type { DailyActivityResult } from '@/data';
import {
  CASH_TRANSACTION_TYPE_LABELS,
  CHEQUE_NOTE_ACTION_LABELS,
  CHEQUE_NOTE_KIND_LABELS,
  STOCK_MOVEMENT_TYPE_LABELS,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
} from '@/domain';
import { date, joinTexts, money, qty, type ReportRowProps } from '@/ui';

export type ActivityRow = Omit<ReportRowProps, 'onPress'> & {
  id: string;
  /** The record that the row is about. */
  href?: Href;
};

/**
 * Strips null and undefined from a section, so the caller has to decide what a missing section
 * means before it asks for rows.
 */
type Part<Name extends keyof DailyActivityResult> = NonNullable<DailyActivityResult[Name]>;

/** The service may know of a value that this version has no name for. */
const labelOf = (labels: Readonly<Record<string, string>>, value: string) => labels[value] ?? value;

/**
 * The text of the placeholder doubles as its id, which is enough because it is then the sole row
 * of its list.
 */
const rowsOr = (nothing: string, rows: ActivityRow[]): ActivityRow[] =>
  rows.length > 0 ? rows : [{ id: nothing, title: nothing, tone: 'muted' }];

export const cashRows = (accounts: Part<'cash'>) =>
  rowsOr(
    'Hareket yok.',
    accounts.map(({ accountId, name, kind, currency, opening, totalIn, totalOut, closing }) => ({
      id: accountId,
      title: `${name} (${kind === 'CASH' ? 'kasa' : 'banka'})`,
      amount: ['Kalan', money(closing, currency)],
      values: [
        ['Devreden', money(opening, currency)],
        ['Giriş', money(totalIn, currency)],
        ['Çıkış', money(totalOut, currency)],
      ],
      href: `/finance/cash/${accountId}`,
    })),
  );

/**
 * Accounts without transactions add nothing here, and there is no placeholder: the result may be
 * an empty array.
 */
export const transactionRows = (accounts: Part<'cash'>): ActivityRow[] =>
  accounts.flatMap(({ name, currency, transactions }) =>
    transactions.map(({ id, documentNumber, type, transactionDate, description, direction, amount }) => {
      const isIn = direction === 'IN';
      return {
        id,
        title: joinTexts(documentNumber, labelOf(CASH_TRANSACTION_TYPE_LABELS, type)),
        subtitle: joinTexts(date(transactionDate), name, description),
        amount: (isIn ? '+' : '−') + money(amount, currency),
        tone: isIn ? 'success' : 'error',
        indent: 1,
      };
    }),
  );

/**
 * Widened to string keys so that looking up an unknown kind gives undefined, which the callers
 * below replace with the raw kind.
 */
const documentKinds: Readonly<Record<string, { label: string; plural: string }>> = TRADE_DOCUMENT_KIND_META;

/**
 * Totals come first, then the single documents, indented beneath them. Without a `documentList`
 * just the totals are returned.
 */
export const documentRows = (sums: Part<'documents'>, documents: Part<'documentList'> = []) => [
  ...rowsOr(
    'Kesinleşmiş belge yok.',
    sums.map(({ kind, currency, count, total }) => ({
      id: `${kind} ${currency}`,
      title: `${documentKinds[kind]?.plural ?? kind} (${count})`,
      amount: money(total, currency),
      strong: true,
    })),
  ),
  ...documents.map(
    ({ id, documentNumber, currentAccountName, kind, status, grandTotal, currency }): ActivityRow => ({
      id,
      title: joinTexts(documentNumber, currentAccountName),
      subtitle: joinTexts(documentKinds[kind]?.label ?? kind, labelOf(TRADE_DOCUMENT_STATUS_LABELS, status)),
      amount: money(grandTotal, currency),
      indent: 1,
      href: `/finance/trade/${id}`,
    }),
  ),
];

export const accountRows = (sums: Part<'currentAccounts'>) =>
  rowsOr(
    'Hareket yok.',
    sums.map(({ currency, count, debit, credit }) => ({
      id: currency,
      title: `${currency} · ${count} hareket`,
      values: [
        ['Borç', money(debit, currency)],
        ['Alacak', money(credit, currency)],
      ],
    })),
  );

export const stockRows = (sums: Part<'stock'>) =>
  rowsOr(
    'Hareket yok.',
    sums.map(({ type, count, quantity }) => ({
      id: type,
      title: labelOf(STOCK_MOVEMENT_TYPE_LABELS, type),
      values: [
        ['Belge', String(count)],
        ['Miktar (temel birim)', qty(quantity)],
      ],
    })),
  );

/**
 * The two entries stand after the spread so that they win over labels of the same key.
 */
const chequeActions = { ...CHEQUE_NOTE_ACTION_LABELS, RECEIVE: 'Alındı', ISSUE: 'Verildi' };

export const chequeRows = (operations: Part<'cheques'>) =>
  rowsOr(
    'İşlem yok.',
    operations.map((operation) => {
      const { id, portfolioNumber, kind, direction, eventDate, action, currentAccountName } = operation;
      const side = direction === 'RECEIVED' ? 'alınan' : 'verilen';
      return {
        // A paper may have come and gone within the days.
        id: `${id} ${eventDate} ${action}`,
        title: joinTexts(portfolioNumber, CHEQUE_NOTE_KIND_LABELS[kind], side),
        subtitle: joinTexts(date(eventDate), labelOf(chequeActions, action), currentAccountName),
        amount: money(operation.amount, operation.currency),
        href: `/finance/cheques/${id}`,
      };
    }),
  );
