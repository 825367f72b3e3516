/*
 * Answers one request with a company's key figures: open invoices and orders, stock, account
 * balances, cash and unread notifications. The route at the end checks permissions and calls one
 * helper for each section, and a helper reads the company's records without changing them. Most
 * sections are left out or null when the caller lacks the permission, but the current accounts
 * section is always built and hides its own figures. Money is summed as numbers and becomes text
 * with two decimals at the end.
 */
import { addDays, isoWeekday, sum, turkishDay } from '@/lib';
import { balanceOf } from '../current-accounts/ledger';
import { cashTotals } from '../finance/cash';
import { countedEntries } from '../finance/cash-transactions';
import { shortageOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { openInvoicesInLira } from '../trade/open-invoices';
import { notificationsOf } from '../users/notifications';

/** The summary is in lira. Balances in other currencies are left out. */
const currency = 'TRY';
/**
 * Turns a sum into text, so it belongs after the adding: 1234.5 becomes "1234.50".
 */
const amount = (value: number) => value.toFixed(2);

/**
 * Splits open invoices by daysOverdue so that none counts twice. A value of 1 is overdue, while 0
 * (due today) down to -7 falls in the coming seven days, and -8 appears in the total alone.
 */
function invoiceSums(records: CompanyRecords, side: 'SALES' | 'PURCHASE') {
  const open = openInvoicesInLira(records, side);
  const overdue = open.filter(({ daysOverdue }) => daysOverdue > 0);
  return {
    total: amount(sum(open.map(({ remaining }) => remaining))),
    overdueCount: overdue.length,
    overdueTotal: amount(sum(overdue.map(({ remaining }) => remaining))),
    dueIn7DaysCount: open.filter(({ daysOverdue }) => daysOverdue <= 0 && daysOverdue >= -7).length,
  };
}

function sales(records: CompanyRecords) {
  const { total, overdueCount, overdueTotal } = invoiceSums(records, 'SALES');
  const openOrders = records.tradeDocuments
    .all()
    .filter(({ kind, status }) => kind === 'SALES_ORDER' && status === 'CONFIRMED').length;
  return { receivableTotal: total, overdueCount, overdueTotal, openOrders };
}

function purchases(records: CompanyRecords) {
  const { total, dueIn7DaysCount } = invoiceSums(records, 'PURCHASE');
  return { payableTotal: total, dueIn7DaysCount };
}

function inventory(records: CompanyRecords) {
  const active = records.products.all().filter(({ status }) => status === 'ACTIVE');
  // Each product is judged once, and both stock counts below read that one result.
  const shortages = active.map((product) => shortageOf(records, product));
  return {
    activeProducts: active.length,
    lowStockCount: shortages.filter(({ isLow }) => isLow).length,
    outOfStockCount: shortages.filter(({ isOut }) => isOut).length,
    warehouses: records.warehouses.all().filter(({ isActive }) => isActive).length,
  };
}

function currentAccounts(records: CompanyRecords, can: MemberContext['can']) {
  const accounts = records.currentAccounts.all();
  // Balances are worked out for accounts in other currencies too, because the risk limit check
  // below needs them; the lira filter comes afterwards.
  const balances = accounts.map((account) => ({ account, balance: balanceOf(records, account.id) }));
  const inLira = balances
    .filter(({ account }) => account.currency === currency)
    .map(({ balance }) => balance);
  // An account of type BOTH counts as customer and as supplier, so the two counts may add up to
  // more than the number of accounts.
  const count = (type: 'CUSTOMER' | 'SUPPLIER') =>
    accounts.filter((account) => account.type === type || account.type === 'BOTH').length;

  const mayView = can('currentAccount.viewBalance');
  // The last ten in the collection's order. slice makes a new array, so the reverse() further down
  // does not disturb the stored order.
  const recent = can('currentAccount.viewStatement') ? records.accountTransactions.all().slice(-10) : [];
  // Without the right to see balances the three sums are null, while accountsOverRiskLimit is 0. A
  // debit is a positive balance and a credit a negative one, shown without its sign: balances of
  // 300 and -120 give net 180.00, debit 300.00 and credit 120.00.
  return {
    netBalance: mayView ? amount(sum(inLira)) : null,
    totalDebit: mayView ? amount(sum(inLira.filter((balance) => balance > 0))) : null,
    totalCredit: mayView ? amount(-sum(inLira.filter((balance) => balance < 0))) : null,
    accountsOverRiskLimit: balances.filter(
      ({ account, balance }) => mayView && account.riskLimit && balance > Number(account.riskLimit),
    ).length,
    totalCustomers: count('CUSTOMER'),
    totalSuppliers: count('SUPPLIER'),
    recentTransactions: recent.reverse().map((transaction) => {
      const account = records.currentAccounts.get(transaction.currentAccountId);
      return {
        id: transaction.id,
        accountId: account.id,
        accountName: account.name,
        description: transaction.description,
        direction: transaction.direction,
        amount: transaction.amount,
        currency: account.currency,
        createdAt: transaction.createdAt,
      };
    }),
  };
}

const weeks = 12;

/** What came in and went out in each of the last weeks, which begin on Monday. */
function weeklyFlow(records: CompanyRecords) {
  const today = turkishDay(now());
  // Steps back to Monday, as isoWeekday counts from 1: on a Wednesday (3) it goes back 2 days, on
  // a Monday 0.
  const thisMonday = addDays(today, 1 - isoWeekday(today));
  const moved = countedEntries(
    records,
    records.cashTransactions
      .all()
      .filter(
        ({ type, cashAccountId }) =>
          type !== 'OPENING' &&
          type !== 'REVERSAL' &&
          records.cashAccounts.get(cashAccountId).currency === currency,
      ),
  );
  return Array.from({ length: weeks }, (_, index) => {
    // Weeks run from oldest to current: index 0 starts 77 days before this Monday, index 11 on
    // this Monday itself.
    const from = addDays(thisMonday, 7 * (index + 1 - weeks));
    // The end day is excluded, so a Monday belongs to the week it opens and not also to the one
    // before.
    const week = moved.filter(({ transactionDate: day }) => day >= from && day < addDays(from, 7));
    const total = (side: 'IN' | 'OUT') =>
      amount(sum(week.filter(({ direction }) => direction === side).map((one) => Number(one.amount))));
    return { inflow: total('IN'), outflow: total('OUT') };
  });
}

function money(records: CompanyRecords) {
  const totals = cashTotals(records).find((row) => row.currency === currency);
  // Without a lira row in the totals, both parts fall back to zero amounts instead of failing.
  const { cash = '0.00', bank = '0.00' } = totals ?? {};
  return {
    currency,
    netTotal: amount(Number(cash) + Number(bank)),
    cashTotal: cash,
    bankTotal: bank,
    weeklyFlow: weeklyFlow(records),
  };
}

export const dashboardRoutes = [
  get('dashboard/summary', requireMember('dashboard.view'), ({ records, can, service, user }) => {
    // Spreading false adds nothing, so a side the caller may not view is missing from the object.
    const trade = {
      currency,
      ...(can('sales.view') && { sales: sales(records) }),
      ...(can('purchase.view') && { purchases: purchases(records) }),
    };
    const unread = notificationsOf({ service, user }).filter(({ readAt }) => readAt === null);
    return {
      tradeSummary: can(['sales.view', 'purchase.view']) ? trade : undefined,
      inventorySummary: can('product.view') ? inventory(records) : null,
      currentAccountSummary: currentAccounts(records, can),
      financeSummary: can('cash.view') ? money(records) : null,
      notificationSummary: { unreadCount: unread.length, latestTitle: unread[0]?.title ?? null },
    };
  }),
];
