/*
 * Works out profit and loss and VAT for a date range, in lira alone, on each request from the
 * stored records. The profit path puts sales, cost, other income and expenses together in one set
 * of numbers, and the VAT path sets tax on sales and income against tax on purchases and expenses.
 * Both handlers run their calculation once for the range and again for each month of it, and turn
 * numbers into text only in the answer. What stands in another currency is left out of the sums
 * and counted beside them.
 */
import {
  calcTradeTotals,
  type DateRangeQuery,
  dateRangeQuerySchema,
  type IncomeExpenseKind,
  type TradeSide,
  withholdingFraction,
} from '@/domain';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { shareInStock, uninvoicedExpenses } from '../trade-files/trade-files';
import {
  accruals,
  costOfGoods,
  countForeignAccruals,
  currency,
  invoicesOf,
  isReturn,
  isStocked,
  monthsOf,
  nameOfLine,
  netAmount,
  signOf,
} from './accruals';
import { incomeAndExpenses } from './income-expense';

const text = (amount: number) => amount.toFixed(2);

/** What no stock keeps, such as services, is an expense on the day of its invoice. */
const unstockedPurchases = 'Stoğa girmeyen alışlar';

/**
 * Other currencies drop out here, so the sums built on this list never mix them.
 */
const invoicesInLira = (records: CompanyRecords, side: TradeSide, range: DateRangeQuery) =>
  invoicesOf(records, side, range).filter((invoice) => invoice.currency === currency);

/**
 * Returns plain numbers, so that a handler can format them or hide them. The caller picks the
 * range, which is how the same sums serve the whole period and a single month.
 */
function profitOf(records: CompanyRecords, range: DateRangeQuery) {
  const sales = invoicesInLira(records, 'SALES', range);
  // Sales and returns are summed apart because the report shows both. Returns are subtracted
  // later, when revenue is formed.
  const salesOf = (returned: boolean) =>
    total(sales.filter((one) => isReturn(one) === returned).map(({ lines }) => netAmount(lines)));
  const [invoices, returns] = [salesOf(false), salesOf(true)];
  // Goes over invoices and returns together, so the sign has to come from signOf for each
  // document.
  const cost = total(sales.map((sale) => signOf(sale) * costOfGoods(records, sale)));

  const entries = accruals(records, range);
  const amountsOf = (kind: IncomeExpenseKind) => entries.filter((entry) => entry.kind === kind);
  const income = total(amountsOf('INCOME').map(({ amount }) => amount));
  const expenses = new Map<string, number>();
  // Adds to what a name already holds, so lines that share a name end as one row: 100 and then 50
  // under one name give 150.
  const spend = (name: string, amount: number) =>
    expenses.set(name, total([expenses.get(name) ?? 0, amount]));
  for (const { line, amount } of amountsOf('EXPENSE')) spend(nameOfLine(records, line), amount);
  for (const purchase of invoicesInLira(records, 'PURCHASE', range)) {
    // Only the lines that aren't stocked count here. Goods in stock reach the result as cost once
    // they are sold, and would be counted twice otherwise.
    const usedUp = netAmount(purchase.lines.filter((line) => !isStocked(records, line)));
    // The part that shareInStock reports is taken off: with 200 used up and a share of 0.25, 150
    // is spent.
    spend(unstockedPurchases, signOf(purchase) * usedUp * (1 - shareInStock(records, purchase.id)));
  }

  // Purchases still without an invoice go under the same name as the invoiced ones. Both ends of
  // the range count.
  for (const { day, amount } of uninvoicedExpenses(records)) {
    if (day >= range.dateFrom && day <= range.dateTo) spend(unstockedPurchases, amount);
  }

  const revenue = total([invoices, -returns]);
  const spent = total([...expenses.values()]);
  // With invoices of 1000, returns of 200, a cost of 500, income of 50 and expenses of 120,
  // revenue is 800 and profit 230.
  const profit = total([revenue, -cost, income, -spent]);
  return { invoices, returns, revenue, cost, income, expenses, spent, profit };
}

function profitLoss({ records, query, can }: MemberContext) {
  const range = query(dateRangeQuerySchema);
  // Gross and net profit are hidden along with the cost, since revenue minus gross profit would
  // give it away. A hidden figure is null, not zero.
  const costText = (amount: number) => (can(['stock.viewCost', 'product.viewCost']) ? text(amount) : null);
  const { invoices, returns, revenue, cost, income, expenses, spent, profit } = profitOf(records, range);
  // Names whose sum comes to zero are left out of the expense lines, and the rest run from the
  // largest down.
  return {
    currency,
    revenue: { net: text(revenue), salesInvoices: text(invoices), salesReturns: text(returns) },
    costOfSales: costText(cost),
    grossProfit: costText(total([revenue, -cost])),
    otherIncome: { total: text(income) },
    expenses: {
      total: text(spent),
      lines: [...expenses]
        .filter(([, amount]) => amount !== 0)
        .sort(([, a], [, b]) => b - a)
        .map(([name, amount]) => ({ name, total: text(amount) })),
    },
    netProfit: costText(profit),
    monthly: monthsOf(range).map(({ month, ...part }) => {
      const { revenue, profit } = profitOf(records, part);
      return { month, revenue: text(revenue), netProfit: costText(profit) };
    }),
    otherCurrencyCount: countForeign(records, range),
  };
}

/**
 * Counts documents, not money. The VAT report uses this number alone, while the profit report adds
 * foreign accruals to it.
 */
const countForeignInvoices = (records: CompanyRecords, range: DateRangeQuery) =>
  (['SALES', 'PURCHASE'] as const)
    .flatMap((side) => invoicesOf(records, side, range))
    .filter((invoice) => invoice.currency !== currency).length;

/** How much of what was earned and spent stands in other currencies. */
export const countForeign = (records: CompanyRecords, range: DateRangeQuery) =>
  countForeignInvoices(records, range) + countForeignAccruals(records, range);

/** The VAT on invoices of one side. What customers withhold of it they pay to the state themselves. */
function taxOn(records: CompanyRecords, side: TradeSide, range: DateRangeQuery) {
  const documents = invoicesInLira(records, side, range).map((document) => {
    // On sales only the part that isn't withheld stays: a tax of 200 with a fraction of 0.5 leaves
    // 100. Purchases keep their full tax.
    const share = side === 'SALES' ? 1 - withholdingFraction(document.withholdingRate) : 1;
    const rates = calcTradeTotals(document.lines).taxBreakdown;
    return { document, rates: rates.map((row) => ({ ...row, tax: row.tax * share })) };
  });
  // Returns are missing from the rows by rate but count in the net tax below, so the rows need not
  // add up to it.
  const invoiced = documents.flatMap(({ document, rates }) => (isReturn(document) ? [] : rates));
  // The comparison by number matters, as a plain sort would put 10 before 8.
  const byRate = [...new Set(invoiced.map(({ rate }) => rate))].sort((a, b) => a - b);
  return {
    net: total(documents.flatMap(({ document, rates }) => rates.map(({ tax }) => signOf(document) * tax))),
    invoices: byRate.map((rate) => {
      const rows = invoiced.filter((row) => row.rate === rate);
      return {
        rate,
        base: text(total(rows.map(({ base }) => base))),
        tax: text(total(rows.map(({ tax }) => tax))),
      };
    }),
  };
}

function vatOf(records: CompanyRecords, range: DateRangeQuery) {
  const [sales, purchases] = [taxOn(records, 'SALES', range), taxOn(records, 'PURCHASE', range)];
  // A cash entry has the currency of its account, so that is what gets checked. An entry without a
  // tax amount adds nothing.
  const taxIn = (kind: IncomeExpenseKind) =>
    total(
      incomeAndExpenses(records, range)
        .filter(
          ({ type, cashAccountId }) =>
            type === kind && records.cashAccounts.get(cashAccountId).currency === currency,
        )
        .map(({ taxAmount }) => Number(taxAmount ?? 0)),
    );
  const [incomeTax, expenseTax] = [taxIn('INCOME'), taxIn('EXPENSE')];
  // Sales tax of 180 and income tax of 20 make an output of 200. Against an input of 90 and 10,
  // 100 is payable; a larger input makes the payable sum negative.
  const [output, input] = [total([sales.net, incomeTax]), total([purchases.net, expenseTax])];
  return { sales, purchases, incomeTax, expenseTax, output, input };
}

function vatReport({ records, query }: MemberContext) {
  const range = query(dateRangeQuerySchema);
  const { sales, purchases, incomeTax, expenseTax, output, input } = vatOf(records, range);
  return {
    currency,
    payable: text(total([output, -input])),
    outputVat: text(output),
    inputVat: text(input),
    sales: { netTax: text(sales.net), invoices: sales.invoices },
    purchases: { netTax: text(purchases.net), invoices: purchases.invoices },
    cash: { incomeTax: text(incomeTax), expenseTax: text(expenseTax) },
    monthly: monthsOf(range).map(({ month, ...part }) => {
      const { output, input } = vatOf(records, part);
      return { month, outputVat: text(output), inputVat: text(input) };
    }),
    otherCurrencyCount: countForeignInvoices(records, range),
  };
}

export const financeReportRoutes = [
  get('finance-reports/profit-loss', requireMember('financeReport.view'), profitLoss),
  get('finance-reports/vat', requireMember('financeReport.view'), vatReport),
];
