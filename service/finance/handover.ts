/*
 * Closes a till count in two steps: the gap between book and count is booked as income or expense,
 * then the money may move to another account. The order matters, because the booking brings the
 * till to the counted amount, and the transfer is measured against that amount.
 */
import type { z } from 'zod';
import { cashHandoverRequestSchema } from '@/domain';
import { invalid } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { post, requireMember } from '../route';
import { bookCash, cashBalance, usableAccount } from './cash';
import { transferCash } from './cash-transactions';

const described = (text: string, note?: string) => (note ? `${text}: ${note}` : text);

/** Counts a till: books what is missing or too much, and hands the money over to another account. */
export function handOver(
  records: CompanyRecords,
  cashAccountId: string,
  { countedAmount, transactionDate, note, ...handover }: z.output<typeof cashHandoverRequestSchema>,
) {
  const account = usableAccount(records, cashAccountId);
  const bookBalance = cashBalance(records, account);
  const counted = total([Number(countedAmount)]);
  // With 950 counted and 1000 in the books this is -50, which is booked as an expense of 50.00
  // going out. The amount itself is always positive; type and direction carry the sign.
  const difference = total([counted, -bookBalance]);
  if (difference !== 0) {
    const isSurplus = difference > 0;
    bookCash(records, {
      cashAccountId,
      type: isSurplus ? 'INCOME' : 'EXPENSE',
      direction: isSurplus ? 'IN' : 'OUT',
      amount: Math.abs(difference).toFixed(2),
      transactionDate,
      description: described(isSurplus ? 'Kasa sayım fazlası' : 'Kasa sayım eksiği', note),
    });
  }

  const { transferToAccountId, transferAmount } = handover;
  // Without an amount the whole count is handed over. Without a target account nothing is, even if
  // an amount was given.
  const transferred = transferToAccountId ? total([Number(transferAmount ?? counted)]) : 0;
  if (transferred > counted) throw invalid('Devredilen tutar sayılan tutardan fazla olamaz.');
  if (transferToAccountId && transferred > 0) {
    if (transferToAccountId === cashAccountId) throw invalid('Kasa kendisine devredilemez.');
    transferCash(records, {
      fromCashAccountId: cashAccountId,
      toCashAccountId: transferToAccountId,
      amount: transferred.toFixed(2),
      transactionDate,
      description: described('Kasa devri', note),
    });
  }
  // The balance after is worked out from the count, not read again: 950 counted and 900 handed
  // over leave 50.00.
  return {
    bookBalance: bookBalance.toFixed(2),
    countedAmount: counted.toFixed(2),
    difference: difference.toFixed(2),
    balanceAfter: total([counted, -transferred]).toFixed(2),
  };
}

export const handoverRoutes = [
  post('cash-accounts/:id/handover', requireMember('cash.transact'), ({ records, param, body }) =>
    handOver(records, param('id'), body(cashHandoverRequestSchema)),
  ),
];
