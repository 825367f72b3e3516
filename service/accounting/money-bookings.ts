/*
 * Turns cash transactions and the steps of cheques and notes into bookables, whose lines say which
 * accounts they move. Amounts are signed: above 0 is a debit, below 0 a credit. The two sources
 * are kept apart, so that money brought by a cheque is booked from its step and not a second time
 * from the cash transaction. Accounts come from the company's settings and foreign amounts are
 * converted to lira, all of it only when the lines are asked for.
 */
import {
  CHEQUE_CASH_TRANSACTION_TYPES,
  CHEQUE_NOTE_STATUS_LABELS,
  type ChequeNoteStatus,
  LOAN_CASH_TRANSACTION_TYPES,
} from '@/domain';
import { dottedDay } from '@/lib';
import { principalIn } from '../cards/loans';
import type { CashTransaction } from '../finance/cash';
import type { Cheque } from '../finance/cheques';
import { convert } from '../finance/rates';
import { groupedBy } from '../grouped-by';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import type { Booking } from './entries';
import type { Bookable } from './integration';
import { mappedAccount, moneyAccount, partyAccount } from './settings';
import { voucherLines } from './voucher-bookings';

/**
 * A missing rate throws instead of giving 0. This happens while the lines are being made, inside
 * the try block of integrate, and not while the bookables are being collected.
 */
function inLira(records: CompanyRecords, amount: string, from: string, day: string): number {
  const converted = convert(records, Number(amount), { from, day });
  if (converted === undefined) throw invalid(`${dottedDay(day)} için ${from} kuru yok.`);
  return converted;
}

const isAmong = (types: readonly string[], { type }: CashTransaction) => types.includes(type);

/** The account that money comes from or goes to. */
function counterAccount(records: CompanyRecords, transaction: CashTransaction): string {
  // The order matters: an opening balance goes to equity even if it names a current account, and
  // the direction decides only when there is no such account.
  const { type, direction, currentAccountId } = transaction;
  if (type === 'OPENING') return mappedAccount(records, 'openingEquity');
  if (currentAccountId) return partyAccount(records, currentAccountId);
  return mappedAccount(records, direction === 'IN' ? 'otherIncome' : 'otherExpense');
}

function cashLines(records: CompanyRecords, transaction: Stored<CashTransaction>): Booking['lines'] {
  // Day, amount and direction are those of this transaction, even when it reverses another; the
  // accounts are chosen by the origin below.
  const { cashAccountId, direction, amount, transactionDate: day, reversalOfId } = transaction;
  const { currency } = records.cashAccounts.get(cashAccountId);
  // What takes another transaction back moves the same accounts.
  const origin = reversalOfId ? records.cashTransactions.get(reversalOfId) : transaction;
  // Money coming in debits the till or bank, and money going out credits it.
  const sign = direction === 'IN' ? 1 : -1;
  const moved = sign * inLira(records, amount, currency, day);
  const money = { account: moneyAccount(records, cashAccountId), amount: moved };
  // The other side of a transfer is a transaction by itself, with the same number.
  if (isAmong(['TRANSFER_IN', 'TRANSFER_OUT'], origin)) return [money];

  if (isAmong(LOAN_CASH_TRANSACTION_TYPES, origin)) {
    // The bank moves by the whole amount, the loan by its principal, and the rest is finance
    // expense. Paying 1000 with a principal of 800 gives -1000, +800 and +200, which add up to 0.
    const principal = sign * inLira(records, principalIn(records, origin), currency, day);
    return [
      money,
      { account: mappedAccount(records, 'bankLoans'), amount: -principal },
      { account: mappedAccount(records, 'financeExpense'), amount: principal - moved },
    ];
  }

  // A payment that carries the number of an expense voucher takes its other side from that
  // voucher. Money going out leaves the voucher's signs as they are; money coming in, as when such
  // a payment is reversed, turns them round.
  const [voucher] = records.expenseVouchers.with('number', origin.documentNumber);
  if (voucher) {
    const lines = voucherLines(records, voucher);
    return [money, ...lines.map((line) => ({ ...line, amount: -sign * line.amount }))];
  }

  // The amount includes the tax. Paying 120 with 20 of tax gives -120 for the money, +100 for the
  // counter account and +20 for VAT. The VAT account follows the origin's direction, so a reversed
  // expense returns to input VAT and does not land in output VAT.
  const tax = sign * inLira(records, origin.taxAmount ?? '0', currency, day);
  const vat = mappedAccount(records, origin.direction === 'IN' ? 'outputVat' : 'inputVat');
  return [
    money,
    { account: counterAccount(records, origin), amount: tax - moved },
    { account: vat, amount: -tax },
  ];
}

/** What moved in tills and banks, but for what cheques and notes have brought there. */
export function cashBookables(records: CompanyRecords): Bookable[] {
  const transactions = records.cashTransactions
    .all()
    .filter((transaction) => !isAmong(CHEQUE_CASH_TRANSACTION_TYPES, transaction));
  // The two sides of a transfer share a document number and yield one line each, so they have to
  // be booked together to make a whole entry. The id and date of the first side stand for the
  // group, and that id is what later runs recognise it by.
  return groupedBy(transactions, ({ documentNumber }) => documentNumber).flatMap(([reference, sides]) =>
    sides.slice(0, 1).map(({ id, transactionDate, description }) => ({
      id,
      reference,
      entryDate: transactionDate,
      description,
      lines: () => sides.flatMap((side) => cashLines(records, side)),
    })),
  );
}

/**
 * These are keys of the settings' mapping, not account codes; `as const` keeps them narrow enough
 * for mappedAccount to accept.
 */
const paperAccounts = {
  RECEIVED: { CHEQUE: 'chequesReceived', NOTE: 'notesReceived' },
  ISSUED: { CHEQUE: 'chequesIssued', NOTE: 'notesIssued' },
} as const;

/** The account that holds the worth of a cheque or note in a status: once it has failed, that of its giver again. */
function accountIn(records: CompanyRecords, cheque: Cheque, status?: ChequeNoteStatus): string {
  const { direction, kind, currentAccountId, cashAccountId = '', endorsedToId = '' } = cheque;
  switch (status) {
    case 'PORTFOLIO':
    case 'DEPOSITED':
    case 'ISSUED':
      return mappedAccount(records, paperAccounts[direction][kind]);
    case 'COLLECTED':
    case 'PAID':
      return moneyAccount(records, cashAccountId);
    case 'ENDORSED':
      return partyAccount(records, endorsedToId);
    // This also takes the missing status before the first step, so a new cheque starts out from
    // its giver's or receiver's account.
    default:
      return partyAccount(records, currentAccountId);
  }
}

/** The steps of cheques and notes. One that moves no money between accounts, such as a deposit, comes to nothing. */
export const chequeBookables = (records: CompanyRecords): Bookable[] =>
  records.cheques.all().flatMap((cheque) => {
    const {
      id: chequeId,
      serialNumber,
      portfolioNumber,
      direction,
      kind,
      currency,
      amount,
      issueDate,
    } = cheque;
    const events = records.chequeEvents.with('chequeId', chequeId);
    return events.map(({ id, eventDate, toStatus }, index) => ({
      id,
      reference: portfolioNumber,
      entryDate: eventDate,
      description: `${serialNumber} numaralı ${kind === 'CHEQUE' ? 'çek' : 'senet'} · ${CHEQUE_NOTE_STATUS_LABELS[toStatus]}`,
      lines() {
        // The previous event tells where the worth stood, so the events have to come in the order
        // in which they happened.
        const from = accountIn(records, cheque, events[index - 1]?.toStatus);
        const to = accountIn(records, cheque, toStatus);
        if (from === to) return [];
        // Each step converts at the rate of the issue date, not of its own day, so the paper
        // account is emptied by the same lira amount that filled it. A received cheque of 1000
        // debits cheques received and credits the customer; on collection it debits the bank and
        // credits cheques received. For an issued one the signs are reversed.
        const moved = (direction === 'RECEIVED' ? 1 : -1) * inLira(records, amount, currency, issueDate);
        const document = {
          documentType: kind === 'CHEQUE' ? 'check' : 'voucher',
          documentNumber: serialNumber,
          documentDate: issueDate,
        } as const;
        return [
          { ...document, account: to, amount: moved },
          { ...document, account: from, amount: -moved },
        ];
      },
    }));
  });
