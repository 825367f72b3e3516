/*
 * Works out the key figures of one account on request from its trade documents, cash transactions
 * and ledger balance, and stores nothing. Viewing the account is enough to call the route, while a
 * second permission decides whether money is shown. Counts, overdue days and the currency are
 * given either way.
 */
import { sum, turkishDay } from '@/lib';
import { isCashReversed } from '../finance/cash';
import { SETTLEMENT_TYPES } from '../finance/cash-transactions';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { totalsOf } from '../trade/documents';
import { openInvoices } from '../trade/open-invoices';
import { riskUsageOf } from './accounts';
import { balanceOf } from './ledger';

/** The key figures of an account. Who may not see balances gets no amount. */
function insights({ records, param, can }: MemberContext) {
  const account = records.currentAccounts.get(param('id'));
  const { id, currency, riskLimit } = account;
  const mayView = can('currentAccount.viewBalance');
  const overdue = openInvoices(records, 'SALES', id).filter(({ daysOverdue }) => daysOverdue > 0);

  const documents = records.tradeDocuments.with('currentAccountId', id);
  const sales = documents.filter(({ kind, status }) => kind === 'SALES_INVOICE' && status === 'POSTED');
  // The day starts with its year, so "2024-05-03" gives "2024" and a prefix test on documentDate
  // picks the sales of the current Turkish year.
  const thisYear = turkishDay(now()).slice(0, 4);
  const salesOfYear = sales.filter(({ documentDate }) => documentDate.startsWith(thisYear));
  // Last in the order that the collection gives; documentDate is not compared.
  const lastSale = sales.at(-1);
  // A reversed collection is passed over, so the one before it is shown instead.
  const lastPayment = records.cashTransactions
    .with('currentAccountId', id)
    .findLast(
      (entry) => SETTLEMENT_TYPES.COLLECTION.includes(entry.type) && !isCashReversed(records, entry.id),
    );

  const balance = balanceOf(records, id);
  // Hidden amounts become null rather than "0.00", which would read as a real balance of nothing.
  const amount = (value: number) => (mayView ? value.toFixed(2) : null);
  // The 0 in Math.max matters when nothing is overdue: without it the result would be -Infinity.
  return {
    balance: amount(balance),
    currency,
    overdueAmount: amount(sum(overdue.map(({ remaining }) => remaining))),
    overdueCount: overdue.length,
    maxOverdueDays: Math.max(0, ...overdue.map(({ daysOverdue }) => daysOverdue)),
    riskUsage: mayView ? riskUsageOf(account, balance) : null,
    riskLimit: mayView ? riskLimit : null,
    lastSale: mayView &&
      lastSale && {
        id: lastSale.id,
        amount: amount(totalsOf(lastSale).grandTotal),
        currency: lastSale.currency,
        date: lastSale.documentDate,
      },
    lastPayment: mayView &&
      lastPayment && { amount: lastPayment.amount, currency, date: lastPayment.transactionDate },
    yearSales: amount(sum(salesOfYear.map((sale) => totalsOf(sale).grandTotal))),
    openOrderCount: documents.filter(({ kind, status }) => kind === 'SALES_ORDER' && status === 'CONFIRMED')
      .length,
  };
}

export const insightRoutes = [
  get('current-account-tools/:id/insights', requireMember('currentAccount.view'), insights),
];
