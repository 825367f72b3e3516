/*
 * Builds one row per branch with sales, purchases, money received and paid, open balances and, for
 * those who may see costs, the stock value. Each part is first made as a list of amounts with a
 * branchId, and a row then adds up the amounts whose branch is its own. The keys of parts are also
 * the column keys, so a new figure needs an entry in both. The summary comes from companyFigures,
 * which shares the conversion to lira but is not split by branch.
 */
import { OPEN_CHEQUE_NOTE_STATUSES, type TradeSide } from '@/domain';
import { sum } from '@/lib';
import { bookValueOf } from '../../cards/fixed-assets';
import { remainingPrincipal } from '../../cards/loans';
import { inPeriod, movementOf } from '../../current-accounts/ledger';
import { invoicesOf } from '../../finance/accruals';
import { type CashAccount, netOf } from '../../finance/cash';
import { settlements } from '../../finance/cash-transactions';
import { convert } from '../../finance/rates';
import { stockBalancesOn, worthOf } from '../../inventory/stock-balances';
import { lineAmounts } from '../subjects';
import { type BusinessReport, money, type ReportContext, title } from './report';

/** What happened with the accounts and in the warehouses of each branch; those of none belong to the headquarters. */
export const companyStatus: BusinessReport = (context) => {
  const { records, query, can } = context;
  const { dateFrom, dateTo } = query;
  // Converts at the rate of the period's last day. An amount for which no rate is found counts as
  // 0.
  const inLira = (amount: number, from: string) => convert(records, amount, { from, day: dateTo }) ?? 0;
  const branches = records.branches.all();
  const headquarters = branches.find(({ isHeadquarters }) => isHeadquarters);
  // With no branches there is a single row whose id is undefined. branchOf then gives undefined
  // for accounts and warehouses without a branch, so their amounts still land in it.
  const places = branches.length > 0 ? branches : [{ id: undefined, name: 'Merkez' }];
  const branchOf = (id: string | null | undefined) => id ?? headquarters?.id;
  // Invoices and payments take the branch of their current account; if the account is not found,
  // they go to the headquarters.
  const branchOfAccount = (id: string | undefined) =>
    branchOf(records.currentAccounts.find(id ?? '')?.branchId);

  const traded = (side: TradeSide) =>
    invoicesOf(records, side, query).map((document) => ({
      branchId: branchOfAccount(document.currentAccountId),
      amount: sum(lineAmounts(document).map(({ net }) => net)),
    }));
  // The currency is that of the cash account the money went through, while the branch comes from
  // the current account. Days are compared as text, with both ends included.
  const paid = (type: 'COLLECTION' | 'PAYMENT') =>
    settlements(records, type)
      .filter(({ transactionDate }) => transactionDate >= dateFrom && transactionDate <= dateTo)
      .map(({ currentAccountId, cashAccountId, amount }) => ({
        branchId: branchOfAccount(currentAccountId),
        amount: inLira(Number(amount), records.cashAccounts.get(cashAccountId).currency),
      }));
  // No dateFrom is passed and the balance starts at 0, so closing covers the transactions from the
  // beginning up to dateTo. Above 0 the account owes the company, below 0 the company owes the
  // account.
  const debts = records.currentAccounts.all().map((account) => {
    const { transactions } = inPeriod(records, account.id, { dateTo });
    const { closing } = movementOf(transactions, 0);
    return { branchId: branchOf(account.branchId), amount: inLira(closing, account.currency) };
  });
  // Governs the amounts as well as the column; without the first, the values would stay in the
  // rows under no heading.
  const maySeeCost = can(['stock.viewCost', 'product.viewCost']);
  const stock = stockBalancesOn(records, dateTo).map((balance) => ({
    branchId: branchOf(records.warehouses.get(balance.warehouseId).branchId),
    amount: worthOf(balance),
  }));

  // Receivable and payable are not set off against each other: balances of 500 and -200 in one
  // branch give 500 and 200, not 300.
  const parts = {
    sales: traded('SALES'),
    purchases: traded('PURCHASE'),
    collections: paid('COLLECTION'),
    payments: paid('PAYMENT'),
    receivable: debts.filter(({ amount }) => amount > 0),
    payable: debts.filter(({ amount }) => amount < 0).map((debt) => ({ ...debt, amount: -debt.amount })),
    ...(maySeeCost && { stock }),
  };
  return {
    columns: [
      title('name', 'Şube'),
      money('sales', 'Satış'),
      money('purchases', 'Alış'),
      money('collections', 'Tahsilat'),
      money('payments', 'Ödeme'),
      money('receivable', 'Alacak'),
      money('payable', 'Borç'),
      ...(maySeeCost ? [money('stock', 'Stok değeri')] : []),
    ],
    rows: places.map(({ id, name }) => ({
      name,
      ...Object.fromEntries(
        Object.entries(parts).map(([key, amounts]) => [
          key,
          sum(amounts.filter(({ branchId }) => branchId === id).map(({ amount }) => amount)),
        ]),
      ),
    })),
    summary: companyFigures(context, inLira),
    notes: ['Satış ve alışlar KDV hariç; döviz tutarları dönem sonu kuruyla TL olarak.'],
  };
};

/** What belongs to the company as a whole. */
function companyFigures(
  { records, query: { dateTo } }: ReportContext,
  inLira: (amount: number, currency: string) => number,
) {
  // Nets an account in its own currency up to dateTo and converts the result once, instead of
  // entry by entry.
  const cash = (kind: CashAccount['kind']) =>
    sum(
      records.cashAccounts.with('kind', kind).map(({ id, currency }) => {
        const entries = records.cashTransactions.with('cashAccountId', id);
        return inLira(netOf(entries.filter(({ transactionDate }) => transactionDate <= dateTo)), currency);
      }),
    );
  // Goes by the present status whatever dateTo is, as the hint tells the reader. The loans below
  // are likewise taken as they stand today.
  const cheques = (side: 'RECEIVED' | 'ISSUED') =>
    sum(
      records.cheques
        .with('direction', side)
        .filter(({ status }) => OPEN_CHEQUE_NOTE_STATUSES.includes(status))
        .map(({ amount, currency }) => inLira(Number(amount), currency)),
    );
  const loans = records.loans.all().map((loan) => inLira(remainingPrincipal(loan), loan.currency));
  // Chosen by their present status but valued as of dateTo.
  const assets = records.fixedAssets.with('status', 'ACTIVE');
  const figure = (label: string, value: number, hint?: string) => ({
    label,
    value,
    type: 'money' as const,
    hint,
  });
  return [
    figure('Kasa', cash('CASH')),
    figure('Banka', cash('BANK')),
    figure('Alınan çek / senet', cheques('RECEIVED'), 'bugün açık olanlar'),
    figure('Verilen çek / senet', cheques('ISSUED'), 'bugün açık olanlar'),
    figure('Kredi', sum(loans), 'bugün kalan anapara'),
    figure(
      'Demirbaş',
      sum(assets.map((asset) => bookValueOf(asset, dateTo).netBookValue)),
      'net defter değeri',
    ),
  ];
}
