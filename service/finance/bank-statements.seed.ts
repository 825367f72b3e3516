/*
 * Makes up a bank statement for one cash account out of the entries already booked there, plus a
 * few lines that the books lack. Older lines arrive matched and recent ones open, which leaves
 * work for matching by hand or automatically. The closing balance counts the unbooked lines too,
 * so bank and books differ by exactly those: 18750.00 - 16.77 - 412.30 = 18320.93, as long as
 * nothing later is booked.
 */
import { addDays, daysBetween, turkishDay, turkishUpperCase } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { total } from '../money';
import { now } from '../store';
import type { BankStatementLine } from './bank-statements';
import { netOf } from './cash';

type OwnLine = Pick<BankStatementLine, 'description' | 'direction' | 'amount'> & { daysAgo: number };

/** What the bank knows of and nobody has booked yet. */
const unknownToUs: OwnLine[] = [
  { daysAgo: 9, description: 'EFT MASRAFI', direction: 'OUT', amount: '16.77' },
  { daysAgo: 6, description: 'GELEN FAST YELKEN DENİZCİLİK KAPORA', direction: 'IN', amount: '18750.00' },
  { daysAgo: 4, description: 'POS KOMİSYONU', direction: 'OUT', amount: '412.30' },
];

/** The days whose lines nobody has matched yet. */
const openDays = 34;

/** The bank's own account of the year, as it was imported yesterday. */
export const importedStatement: HistoryEvent = {
  daysAgo: 1,
  // Copies the entries that exist when it runs, so the events that book them have to be applied
  // earlier.
  apply(records) {
    const { id: cashAccountId } = findByName(records.cashAccounts, 'Ticari Hesap');
    const today = turkishDay(now());
    const date = addDays(today, -1);
    const entries = records.cashTransactions
      .with('cashAccountId', cashAccountId)
      .filter(({ transactionDate }) => transactionDate <= date);
    // An opening balance gets no line, but it stays in `entries` because the closing balance below
    // needs it.
    const covered = entries.filter(({ type }) => type !== 'OPENING');
    for (const { id, transactionDate: lineDate, direction, amount, ...entry } of covered) {
      const account = records.currentAccounts.find(entry.currentAccountId ?? '');
      // Names the other party where there is one, as a bank would, and otherwise takes over the
      // entry's own text.
      const description = account
        ? `${direction === 'IN' ? 'Gelen' : 'Giden'} EFT ${account.name}`
        : entry.description;
      const isOpen = daysBetween(lineDate, date) < openDays;
      // Only a matched line gets a `cashTransactionId`, since that id is what marks an entry as
      // covered. The reference keeps just the digits of the document number, so AB-0012 would give
      // D0012.
      records.bankStatementLines.create({
        cashAccountId,
        lineDate,
        direction,
        amount,
        description: turkishUpperCase(description),
        reference: `D${entry.documentNumber.replace(/\D/g, '')}`,
        ...(isOpen ? { status: 'UNMATCHED' } : { status: 'MATCHED', cashTransactionId: id }),
      });
    }
    for (const { daysAgo, ...line } of unknownToUs) {
      // Counted from today, not from the statement's day, so `daysAgo` must be at least 1 to fall
      // within the statement.
      const lineDate = addDays(today, -daysAgo);
      records.bankStatementLines.create({
        ...line,
        cashAccountId,
        lineDate,
        reference: null,
        status: 'UNMATCHED',
      });
    }
    const unbooked = unknownToUs.map(
      ({ direction, amount }) => Number(amount) * (direction === 'IN' ? 1 : -1),
    );
    // Amounts carry no sign, so the unbooked ones get theirs from the direction before they are
    // added.
    const balance = total([netOf(entries), ...unbooked]).toFixed(2);
    records.bankStatements.create({ cashAccountId, date, balance });
  },
};
