/*
 * Turns expense vouchers into booking lines in which costs are positive and debts negative.
 * voucherLines splits the gross into stocked goods and other expense and sets the withholding
 * against them; voucherBookables takes the vouchers settled on account and adds the line that
 * brings the sum to zero. The lines are worked out when lines() is called, not when the list is
 * built.
 */
import { expenseVoucherTotals } from '@/domain';
import { turkishDay } from '@/lib';
import type { ExpenseVoucher } from '../expense-vouchers/vouchers';
import { isStocked } from '../finance/accruals';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import type { Booking } from './entries';
import type { Bookable } from './integration';
import { mappedAccount, partyAccount } from './settings';

/** What a purchase without an invoice was for, and the tax that the company keeps back from it. */
export function voucherLines(records: CompanyRecords, voucher: ExpenseVoucher): Booking['lines'] {
  const { lines, withholdingRate, amountBasis } = voucher;
  const { lineAmounts, gross, withholding } = expenseVoucherTotals(lines, withholdingRate, amountBasis);
  // An amount's index finds the line that says whether it is stocked, so lineAmounts has to keep
  // the order of lines.
  const goods = total(lineAmounts.filter((_, index) => isStocked(records, lines[index] ?? {})));
  return [
    { account: mappedAccount(records, 'merchandise'), amount: goods },
    { account: mappedAccount(records, 'otherExpense'), amount: total([gross, -goods]) },
    { account: mappedAccount(records, 'withholdingPayable'), amount: -withholding },
  ];
}

/** The vouchers that are still owed to somebody; those paid at once are booked with their payment. */
export const voucherBookables = (records: CompanyRecords): Bookable[] =>
  records.expenseVouchers.with('settlement', 'ACCOUNT').map((voucher) => {
    const { id, number, documentDate, personName, status, updatedAt, currentAccountId } = voucher;
    return {
      id,
      reference: number,
      entryDate: documentDate,
      description: `Gider pusulası ${number} · ${personName}`,
      cancelledOn: status === 'CANCELLED' ? turkishDay(new Date(updatedAt)) : undefined,
      lines() {
        const lines = voucherLines(records, voucher);
        // With a gross of 1000, of which 600 is stocked, and 100 withheld, the lines are 600, 400
        // and -100, so the party gets -900.
        const owed = total(lines.map(({ amount }) => -amount));
        return [{ account: partyAccount(records, currentAccountId ?? ''), amount: owed }, ...lines];
      },
    };
  });
