/*
 * Issues, cancels, lists, reports and prints expense vouchers. issueVoucher stores the voucher,
 * then books its net amount as a cash payment or an account credit, then takes stocked goods in.
 * The money is booked under the voucher's number and the goods under its id, and cancelVoucher
 * finds what it must reverse by these two keys. No total is stored: totalsOf works it out from the
 * lines for the bookings, the views, the monthly figures and the PDF alike.
 */
import type { z } from 'zod';
import {
  cancelExpenseVoucherSchema,
  createExpenseVoucherSchema,
  type ExpenseVoucherStatus,
  expenseVoucherListQuerySchema,
  expenseVoucherTotals,
  expenseVoucherWithholdingQuerySchema,
} from '@/domain';
import { dottedDay, sum } from '@/lib';
import { cancellation, countedDays } from '../company/fiscal-periods';
import { nextInTurn } from '../company/numbering';
import { bookOnAccount, isReversed, reverseEntry } from '../current-accounts/ledger';
import { bookCash, isCashReversed, usableAccount } from '../finance/cash';
import { reverseCash } from '../finance/cash-transactions';
import { conflict, FileAnswer, forbidden, invalid } from '../http';
import { moveStock, reverseMovementsOf } from '../inventory/stock';
import { COST_DIGITS, total } from '../money';
import { textPdf } from '../pdf';
import type { CompanyRecords } from '../records';
import { get, post, requireMember } from '../route';
import { matching, type Stored } from '../store';
import { undoingOf } from '../undoing';

type VoucherRequest = z.output<typeof createExpenseVoucherSchema>;

export type ExpenseVoucher = VoucherRequest & {
  /**
   * Also the document number of the cash and account entries, so it must not change once the
   * voucher is issued.
   */
  number: string;
  /**
   * Kept on the voucher itself, so a later change to the account's name does not alter it.
   */
  personName: string;
  status: ExpenseVoucherStatus;
  cancelReason?: string;
  reversedOn?: string;
};

const totalsOf = ({ lines, withholdingRate, amountBasis }: VoucherRequest) =>
  expenseVoucherTotals(lines, withholdingRate, amountBasis);

/** Pays the net amount, or notes it as a debt to the person. */
function settleVoucher(records: CompanyRecords, voucher: ExpenseVoucher) {
  const { number, personName, documentDate, settlement, currentAccountId, cashAccountId, categoryId } =
    voucher;
  // Only the net is paid or owed; what is withheld does not go to the person.
  const amount = totalsOf(voucher).net.toFixed(2);
  const description = `Gider pusulası ${number} · ${personName}`;
  if (settlement === 'CASH') {
    const { name, currency } = usableAccount(records, cashAccountId ?? '');
    // The voucher's amounts are in TRY and are not converted, so an account in another currency is
    // refused in both ways of settling.
    if (currency !== 'TRY') throw invalid(`${name} TRY hesabı değil.`);
    const payment = { type: 'EXPENSE', direction: 'OUT', amount, description } as const;
    bookCash(
      records,
      {
        ...payment,
        cashAccountId: cashAccountId ?? '',
        transactionDate: documentDate,
        categoryId: categoryId ?? undefined,
      },
      number,
    );
    // A voucher paid in cash leaves no debt, so nothing is booked on a current account.
    return;
  }
  const account = records.currentAccounts.get(currentAccountId ?? '');
  if (account.currency !== 'TRY') throw invalid(`${account.name} TRY carisi değil.`);
  // A credit, because the company owes the person this amount.
  bookOnAccount(records, {
    currentAccountId: account.id,
    type: 'PURCHASE_INVOICE_CREDIT',
    direction: 'CREDIT',
    amount,
    description,
    date: documentDate,
    documentNumber: number,
  });
}

/** Takes the goods in at what they cost before withholding. */
function receiveGoods(records: CompanyRecords, voucher: Stored<ExpenseVoucher>) {
  const { id, number, documentDate, warehouseId } = voucher;
  const { lineAmounts } = totalsOf(voucher);
  const lines = voucher.lines.flatMap(({ productId, productVariantId, quantity }, index) => {
    // Services and products that are not stocked bring nothing in. Going through voucher.lines
    // itself keeps index in step with lineAmounts.
    if (!productId || records.products.get(productId).type !== 'STOCKED') return [];
    // A warehouse is asked for only once a stocked product turns up; a voucher for work alone
    // needs none.
    if (!warehouseId) throw invalid('Ürünlerin gireceği depoyu seçin.');
    // The cost of one piece comes from the amount of the line: 3700 for 2 pieces gives 1850. It
    // has COST_DIGITS decimals, so the division is not cut to the two that the amounts have.
    const unitCost = ((lineAmounts[index] ?? 0) / Number(quantity)).toFixed(COST_DIGITS);
    const goods = { productId, productVariantId: productVariantId ?? undefined, quantity, unitCost };
    return [{ ...goods, warehouseId, direction: 'IN' as const }];
  });
  // Without goods no stock movement is made at all, rather than an empty one.
  if (lines.length === 0) return;
  moveStock(records, {
    type: 'PURCHASE_INVOICE_IN',
    documentDate,
    description: `Gider pusulası ${number}`,
    referenceType: 'EXPENSE_VOUCHER',
    referenceId: id,
    lines,
  });
}

export function issueVoucher(records: CompanyRecords, request: VoucherRequest) {
  // An account is optional here. It serves to fill in the person's name when the request has none.
  const account = records.currentAccounts.find(request.currentAccountId ?? '');
  const voucher = records.expenseVouchers.create({
    ...request,
    number: nextInTurn(records.expenseVouchers, 'GP'),
    personName: request.personName || account?.name || '',
    status: 'POSTED',
  });
  // Both steps need the stored voucher: the payment or debt takes its number, the goods take its
  // id.
  settleVoucher(records, voucher);
  receiveGoods(records, voucher);
  return voucher;
}

/** Takes back the payment or the debt, and the goods. */
export function cancelVoucher(
  records: CompanyRecords,
  { id, number, status, documentDate }: Stored<ExpenseVoucher>,
  cancelReason: string,
) {
  if (status === 'CANCELLED') throw conflict('Bu pusula zaten iptal edilmiş.');
  // Payments that have already been reversed are passed over, so the money does not come back
  // twice. The same holds for the account entries below.
  for (const payment of records.cashTransactions.with('documentNumber', number)) {
    if (!isCashReversed(records, payment.id)) reverseCash(records, payment, cancelReason);
  }
  for (const entry of records.accountTransactions.with('documentNumber', number)) {
    if (!isReversed(records, entry.id)) reverseEntry(records, entry);
  }
  // The goods are found by the voucher's id, not by its number as the money is.
  reverseMovementsOf(records, id, cancelReason);
  records.expenseVouchers.update(id, { ...cancellation(records, documentDate), cancelReason });
}

function voucherView(records: CompanyRecords, voucher: Stored<ExpenseVoucher>) {
  const { lineAmounts, gross, withholding, net } = totalsOf(voucher);
  return {
    ...voucher,
    grossTotal: gross.toFixed(2),
    withholdingTotal: withholding.toFixed(2),
    netTotal: net.toFixed(2),
    cashAccountName: records.cashAccounts.find(voucher.cashAccountId ?? '')?.name,
    currentAccountName: records.currentAccounts.find(voucher.currentAccountId ?? '')?.name,
    undoing: undoingOf(records, voucher),
    lines: voucher.lines.map((line, index) => {
      // The price is worked back from the amount of the line, so the two agree whatever
      // amountBasis the voucher was entered with: 1000.00 for 3 pieces shows 333.3333.
      const amount = lineAmounts[index] ?? 0;
      return {
        productCode: records.products.find(line.productId ?? '')?.code,
        description: line.description,
        quantity: line.quantity,
        unitPrice: (amount / Number(line.quantity)).toFixed(4),
        amount: amount.toFixed(2),
      };
    }),
  };
}

/** What was withheld in each month of a year. */
function withholdingOf({ expenseVouchers }: CompanyRecords, year: number) {
  // countedDays decides on which days a voucher counts and with what sign. The sign goes into the
  // count as well as the amounts, so a day with -1 takes the whole voucher out of that month
  // again.
  const posted = expenseVouchers.all().flatMap((voucher) => {
    const { gross, withholding, net } = totalsOf(voucher);
    return countedDays(voucher, voucher.status === 'POSTED').map(({ day, sign }) => ({
      month: day.slice(0, 7),
      count: sign,
      gross: sign * gross,
      withholding: sign * withholding,
      net: sign * net,
    }));
  });
  // A prefix such as "2025-03" picks one month and "2025-" the whole year, so the yearly totals
  // are added up from the entries themselves and not from the rounded months.
  const figures = (prefix: string) => {
    const counted = posted.filter(({ month }) => month.startsWith(prefix));
    return {
      count: sum(counted.map(({ count }) => count)),
      gross: total(counted.map(({ gross }) => gross)).toFixed(2),
      withholding: total(counted.map(({ withholding }) => withholding)).toFixed(2),
      net: total(counted.map(({ net }) => net)).toFixed(2),
    };
  };
  // Months are padded to two digits to match the start of a day. All twelve are listed, those
  // without vouchers with zeros.
  const months = Array.from({ length: 12 }, (_, index) => `${year}-${String(index + 1).padStart(2, '0')}`);
  return { months: months.map((month) => ({ month, ...figures(month) })), totals: figures(`${year}-`) };
}

function print(records: CompanyRecords, buyerName: string, voucher: Stored<ExpenseVoucher>) {
  const { number, documentDate, personName, personTaxId, withholdingRate } = voucher;
  const { lines, grossTotal, withholdingTotal, netTotal } = voucherView(records, voucher);
  // The label fills 70 characters and the amount 16, which makes the 86 of the dashed line. padEnd
  // does not shorten, so descriptions are cut to 50; with the " × " that leaves 17 for the
  // quantity.
  const row = (label: string, amount: string) => label.padEnd(70) + amount.padStart(16);
  return textPdf([
    buyerName,
    '',
    `GİDER PUSULASI ${number} · ${dottedDay(documentDate)}`,
    `Malı satan / işi yapan: ${personName}${personTaxId ? ` (${personTaxId})` : ''}`,
    '',
    ...lines.map(({ description, quantity, amount }) =>
      row(`${description.slice(0, 50)} × ${Number(quantity)}`, amount),
    ),
    '-'.repeat(86),
    row('Brüt', grossTotal),
    row(`Gelir vergisi stopajı %${withholdingRate}`, withholdingTotal),
    row('Ödenen net', netTotal),
  ]);
}

const path = 'expense-vouchers';

export const voucherRoutes = [
  get(path, requireMember('purchase.view'), ({ records, query }) =>
    matching(
      records.expenseVouchers.all().map((voucher) => voucherView(records, voucher)),
      query(expenseVoucherListQuerySchema),
      {
        // The list is filtered after the views are built, so these functions receive finished
        // views. Both date filters include the day given.
        search: ({ number, personName }) => [number, personName],
        filters: {
          dateFrom: ({ documentDate }, from) => documentDate >= from,
          dateTo: ({ documentDate }, to) => documentDate <= to,
        },
      },
    ),
  ),
  get(`${path}/withholding`, requireMember('purchase.view'), ({ records, query }) =>
    withholdingOf(records, query(expenseVoucherWithholdingQuerySchema).year),
  ),
  post(path, requireMember('purchase.post'), ({ records, body, can }) => {
    const request = body(createExpenseVoucherSchema);
    // Paying in cash takes money out of an account, so it needs the right to cash transactions on
    // top of the right to post purchases. Checked before the voucher is issued, so a refusal
    // leaves nothing behind.
    if (request.settlement === 'CASH' && !can('cash.transact')) throw forbidden();
    return voucherView(records, issueVoucher(records, request));
  }),
  post(`${path}/:id/cancel`, requireMember('purchase.post'), ({ records, param, body }) =>
    cancelVoucher(records, records.expenseVouchers.get(param('id')), body(cancelExpenseVoucherSchema).reason),
  ),
  get(`${path}/:id/pdf`, requireMember('purchase.view'), ({ records, company, param }) => {
    const voucher = records.expenseVouchers.get(param('id'));
    return new FileAnswer({
      name: `${voucher.number}.pdf`,
      mimeType: 'application/pdf',
      bytes: print(records, company.name, voucher),
    });
  }),
];
