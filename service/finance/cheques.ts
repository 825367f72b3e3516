import type { z } from 'zod';
import {
  availableChequeNoteActions,
  CHEQUE_NOTE_STATUS_LABELS,
  CHEQUE_NOTE_TRANSITIONS,
  type ChequeNoteAction,
  type ChequeNoteStatus,
  type chequeNoteActionRequestSchema,
  type createChequeNoteRequestSchema,
} from '@/domain';
import { requireOpenDay } from '../company/fiscal-periods';
import { nextInTurn } from '../company/numbering';
import { bookOnAccount, isReversed, reverseEntry } from '../current-accounts/ledger';
import { conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { bookCash, usableAccount } from './cash';

type ChequeRequest = z.output<typeof createChequeNoteRequestSchema>;
type ActionRequest = z.output<typeof chequeNoteActionRequestSchema>;

export type Cheque = ChequeRequest & {
  portfolioNumber: string;
  /** That of the current account. */
  currency: string;
  status: ChequeNoteStatus;
  /** The bank that it was given to, or where its money went in or out. */
  cashAccountId?: string;
  /** The current account that it was passed on to. */
  endorsedToId?: string;
};

export type ChequeEvent = {
  chequeId: string;
  eventDate: string;
  toStatus: ChequeNoteStatus;
  note?: string;
  cashTransactionId?: string;
};

/** Takes a cheque or note in, or gives one out. With either the debt on the current account ends. */
export function enterCheque(records: CompanyRecords, request: ChequeRequest) {
  const { direction, currentAccountId, issueDate: eventDate } = request;
  const isReceived = direction === 'RECEIVED';
  const cheque = records.cheques.create({
    ...request,
    portfolioNumber: nextInTurn(records.cheques, 'CS'),
    currency: records.currentAccounts.get(currentAccountId).currency,
    status: isReceived ? 'PORTFOLIO' : 'ISSUED',
  });
  settleWith(records, cheque, currentAccountId, isReceived ? 'CREDIT' : 'DEBIT', eventDate);
  records.chequeEvents.create({ chequeId: cheque.id, eventDate, toStatus: cheque.status });
  return cheque;
}

/** Books the paper as a payment by a current account, or to it. */
function settleWith(
  records: CompanyRecords,
  { kind, portfolioNumber: documentNumber, serialNumber, amount }: Cheque,
  currentAccountId: string,
  direction: 'CREDIT' | 'DEBIT',
  date: string,
) {
  const verb = direction === 'CREDIT' ? 'Alınan' : 'Verilen';
  bookOnAccount(records, {
    currentAccountId,
    type: kind === 'CHEQUE' ? `CHECK_${direction}` : `PROMISSORY_NOTE_${direction}`,
    direction,
    amount,
    date,
    documentNumber,
    description: `${verb} ${kind === 'CHEQUE' ? 'çek' : 'senet'} ${serialNumber}`,
  });
}

/** What follows from an action beside the new status; the answer is what the paper keeps of it. */
const consequences: Record<
  ChequeNoteAction,
  (records: CompanyRecords, cheque: Stored<Cheque>, request: ActionRequest) => Partial<Cheque>
> = {
  DEPOSIT(records, { currency }, { cashAccountId = '' }) {
    const { kind, name } = usableAccount(records, cashAccountId, currency);
    if (kind !== 'BANK') throw invalid(`${name} banka hesabı değil.`);
    return { cashAccountId };
  },
  COLLECT: chooseAccount,
  PAY: chooseAccount,
  ENDORSE(records, cheque, { endorsedToId = '', date }) {
    const { name, currency } = records.currentAccounts.get(endorsedToId);
    if (currency !== cheque.currency) throw invalid(`${name} ${cheque.currency} carisi değil.`);
    settleWith(records, cheque, endorsedToId, 'DEBIT', date);
    return { endorsedToId };
  },
  BOUNCE: restoreDebts,
  PROTEST: restoreDebts,
  RETURN: restoreDebts,
  CANCEL: restoreDebts,
};

function chooseAccount(records: CompanyRecords, cheque: Cheque, request: ActionRequest) {
  const { cashAccountId = cheque.cashAccountId ?? '' } = request;
  usableAccount(records, cashAccountId, cheque.currency);
  return { cashAccountId };
}

/** What the paper has settled is owed again, by whoever gave it and to whoever it was passed on to. */
function restoreDebts(records: CompanyRecords, { portfolioNumber }: Cheque, { date }: ActionRequest) {
  for (const entry of records.accountTransactions.with('documentNumber', portfolioNumber)) {
    if (entry.type !== 'REVERSAL' && !isReversed(records, entry.id)) reverseEntry(records, entry, date);
  }
  return {};
}

/** Moves the money of a paper that is collected or paid. */
function bookPayment(records: CompanyRecords, cheque: Cheque, transactionDate: string) {
  const { direction, cashAccountId = '', currentAccountId, amount, serialNumber, kind } = cheque;
  const isReceived = direction === 'RECEIVED';
  return bookCash(records, {
    type: isReceived ? 'CHEQUE_COLLECTION' : 'CHEQUE_PAYMENT',
    direction: isReceived ? 'IN' : 'OUT',
    cashAccountId,
    currentAccountId,
    amount,
    transactionDate,
    channel: 'CHEQUE',
    description: `${serialNumber} numaralı ${kind === 'CHEQUE' ? 'çek' : 'senet'}`,
  });
}

export function moveCheque(records: CompanyRecords, cheque: Stored<Cheque>, request: ActionRequest) {
  const { id: chequeId, direction, status, kind } = cheque;
  const { action, date: eventDate, note } = request;
  if (!availableChequeNoteActions(direction, status, kind).includes(action)) {
    throw conflict(`Bu işlem artık yapılamaz; durum: ${CHEQUE_NOTE_STATUS_LABELS[status]}.`);
  }
  requireOpenDay(records, eventDate);
  const { to: toStatus } = CHEQUE_NOTE_TRANSITIONS[action];
  const changes = consequences[action](records, cheque, request);
  const moved = records.cheques.update(chequeId, { ...changes, status: toStatus });
  const isPaid = action === 'COLLECT' || action === 'PAY';
  const cashTransactionId = isPaid ? bookPayment(records, moved, eventDate).id : undefined;
  records.chequeEvents.create({ chequeId, eventDate, toStatus, note, cashTransactionId });
  return moved;
}
