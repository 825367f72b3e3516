/*
 * Derives the balance sheet and the income statement from posted journal lines on each request;
 * nothing is stored. Both start from mainBalances, where a debit is above 0, and turn the sign of
 * the accounts that normally stand in credit, so that they show as positive figures. Sums are made
 * on the plain numbers, and lira is applied only to what is answered.
 */
import {
  accountingRangeQuerySchema,
  balanceSheetQuerySchema,
  LEDGER_CLASSES,
  type LedgerClass,
} from '@/domain';
import { sum } from '@/lib';
import type { CompanyRecords } from '../records';
import { get, requireMember } from '../route';
import { accountByCode } from './accounts';
import { balanceOf, lira, type PostedLine, postedLines, totalsByCode } from './balances';
import { ACCOUNT_GROUPS } from './chart';

type Balance = { code: string; name: string; amount: number };

/** The main accounts with a balance: above 0 in debit, below 0 in credit. */
function mainBalances(records: CompanyRecords, counts: (line: PostedLine) => boolean): Balance[] {
  // Only codes of three characters are kept, so sub-accounts are not added a second time beside
  // their main account. This needs totals in which the main account already includes them.
  // Accounts that come to 0 are dropped.
  return [...totalsByCode(postedLines(records.journalEntries).filter(counts))]
    .map(([code, totals]) => ({ code, amount: balanceOf(totals) }))
    .filter(({ code, amount }) => code.length === 3 && amount !== 0)
    .sort((a, b) => (a.code < b.code ? -1 : 1))
    .map((balance) => ({ ...balance, name: accountByCode(records, balance.code).name }));
}

const amountsOf = (accounts: readonly Balance[]) => sum(accounts.map(({ amount }) => amount));
const inLira = (account: Balance) => ({ ...account, amount: lira(account.amount) });
/**
 * The length of the prefix sets the level: "1" picks a class, "10" a group and "100" a main
 * account.
 */
const startsWith =
  (...prefixes: readonly string[]) =>
  ({ code }: Balance) =>
    prefixes.some((prefix) => code.startsWith(prefix));

const ofClass = (accounts: readonly Balance[], ledgerClass: LedgerClass) => {
  const held = accounts.filter(startsWith(String(ledgerClass)));
  // The accounts arrive sorted by code, so the set yields the groups in that order too.
  const groups = [...new Set(held.map(({ code }) => code.slice(0, 2)))];
  return {
    classCode: String(ledgerClass),
    name: LEDGER_CLASSES[ledgerClass].label,
    amount: lira(amountsOf(held)),
    groups: groups.map((code) => {
      const inGroup = held.filter(startsWith(code));
      return {
        code,
        name: ACCOUNT_GROUPS[code] ?? code,
        amount: lira(amountsOf(inGroup)),
        accounts: inGroup.map(inLira),
      };
    }),
  };
};

function balanceSheet(records: CompanyRecords, date: string) {
  // Closing entries of the day itself are left out, those of earlier days count. A sheet drawn up
  // on the closing day thus shows the books as they stood before closing.
  const balances = mainBalances(
    records,
    ({ entry }) => entry.entryDate < date || (entry.entryDate === date && entry.type !== 'CLOSING'),
  );
  const assets = balances.filter(startsWith('1', '2'));
  // The year's result stands in the equity from day to day, and not only once the year is closed.
  const result = -amountsOf(balances.filter(startsWith('6', '7')));
  // Income of 1000 in credit and expenses of 700 in debit add up to -300, which makes a result of
  // 300 on account 590. A loss goes to 591 with a negative amount and so lowers the equity.
  const { code, name } = accountByCode(records, result < 0 ? '591' : '590');
  const held = balances
    .filter(startsWith('3', '4', '5'))
    .map((account) => ({ ...account, amount: -account.amount }));
  // The account may already hold a balance, which is added to the result: 200 held and 300 earned
  // show as 500.
  const ofResult = { code, name, amount: result + amountsOf(held.filter(startsWith(code))) };
  // The held account is taken out before the merged one goes in, or its balance would count twice.
  // A result of 0 with nothing held leaves no row.
  const liabilities = [...held.filter((account) => account.code !== code), ofResult]
    .filter(({ amount }) => amount !== 0)
    .sort((a, b) => (a.code < b.code ? -1 : 1));
  // A class without any accounts is left out of the answer.
  const classesOf = (accounts: Balance[], ...classes: LedgerClass[]) =>
    classes.map((each) => ofClass(accounts, each)).filter(({ groups }) => groups.length > 0);
  return {
    date,
    isBalanced: amountsOf(assets) === amountsOf(liabilities),
    assets: classesOf(assets, 1, 2),
    liabilities: classesOf(liabilities, 3, 4, 5),
    totalAssets: lira(amountsOf(assets)),
    totalLiabilities: lira(amountsOf(liabilities)),
  };
}

/** The parts of an income statement by the groups of accounts that make them up; one without any is the result so far. */
const INCOME_STATEMENT: readonly { key: string; label: string; groups?: readonly string[] }[] = [
  { key: 'grossSales', label: 'Brüt satışlar', groups: ['60'] },
  { key: 'salesDeductions', label: 'Satış indirimleri', groups: ['61'] },
  { key: 'netSales', label: 'Net satışlar' },
  { key: 'costOfSales', label: 'Satışların maliyeti', groups: ['62', '70', '71', '72', '73', '74', '79'] },
  { key: 'grossProfit', label: 'Brüt satış kârı / zararı' },
  { key: 'operatingExpenses', label: 'Faaliyet giderleri', groups: ['63', '75', '76', '77'] },
  { key: 'operatingProfit', label: 'Faaliyet kârı / zararı' },
  { key: 'otherIncome', label: 'Diğer olağan gelir ve kârlar', groups: ['64'] },
  { key: 'otherExpenses', label: 'Diğer olağan gider ve zararlar', groups: ['65'] },
  { key: 'financeExpenses', label: 'Finansman giderleri', groups: ['66', '78'] },
  { key: 'ordinaryProfit', label: 'Olağan kâr / zarar' },
  { key: 'extraordinaryIncome', label: 'Olağan dışı gelir ve kârlar', groups: ['67'] },
  { key: 'extraordinaryExpenses', label: 'Olağan dışı gider ve zararlar', groups: ['68'] },
  { key: 'periodProfit', label: 'Dönem kârı / zararı' },
  { key: 'taxProvision', label: 'Vergi ve diğer yasal yükümlülük karşılıkları', groups: ['69'] },
  { key: 'netProfit', label: 'Dönem net kârı / zararı' },
];

type Range = { dateFrom: string; dateTo: string };

function incomeStatement(records: CompanyRecords, { dateFrom, dateTo }: Range) {
  // Closing entries are left out because one that clears the income and expense accounts would
  // cancel the very figures to be shown. With the sign turned, income is above 0 and expenses are
  // below 0, so adding is enough to reach a profit.
  const balances = mainBalances(
    records,
    ({ entry: { type, entryDate } }) => type !== 'CLOSING' && entryDate >= dateFrom && entryDate <= dateTo,
  ).map((account) => ({ ...account, amount: -account.amount }));
  // This runs on through the rows, so their order in INCOME_STATEMENT is part of the calculation.
  // Sales of 1000 and deductions of -100 make net sales 900; costs of -600 then leave a gross
  // profit of 300. Each group from 60 to 79 belongs to one row, so no account is missed or counted
  // twice.
  let result = 0;
  return {
    lines: INCOME_STATEMENT.map(({ key, label, groups }) => {
      if (!groups) return { key, label, amount: lira(result), strong: true };
      const accounts = balances.filter(startsWith(...groups));
      result += amountsOf(accounts);
      return { key, label, amount: lira(amountsOf(accounts)), strong: false, accounts: accounts.map(inLira) };
    }),
  };
}

const mayView = requireMember('accounting.view');

/** What the company owns and owes at a day, and what it earned in a period. */
export const statementRoutes = [
  get('accounting/reports/balance-sheet', mayView, ({ records, query }) =>
    balanceSheet(records, query(balanceSheetQuerySchema).date),
  ),
  get('accounting/reports/income-statement', mayView, ({ records, query }) =>
    incomeStatement(records, query(accountingRangeQuerySchema)),
  ),
];
