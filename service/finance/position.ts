/*
 * Works out, for each foreign currency in use, what the company holds, is owed and owes, and what
 * the difference comes to in lira. The currencies come from the cash and current accounts;
 * positionIn gathers the parts of one with plain numbers, and currencyPosition drops the empty
 * ones and turns the amounts into text with two decimals.
 */
import { type CurrencyCode, OPEN_CHEQUE_NOTE_STATUSES } from '@/domain';
import { balanceOf } from '../current-accounts/ledger';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, requireMember } from '../route';
import { cashTotals } from './cash';
import { convert, rateOn } from './rates';

/** What the company has and owes in a foreign currency, and what that is worth in lira. */
function positionIn(records: CompanyRecords, currency: CurrencyCode) {
  // No row is found where no cash account has this currency; cash and bank then count as 0.
  const totals = cashTotals(records).find((row) => row.currency === currency);
  const balances = records.currentAccounts.with('currency', currency).map(({ id }) => balanceOf(records, id));
  const cheques = records.cheques
    .with('currency', currency)
    .filter(({ status }) => OPEN_CHEQUE_NOTE_STATUSES.includes(status));
  const chequeTotal = (side: (typeof cheques)[number]['direction']) =>
    total(cheques.map(({ direction, amount }) => (direction === side ? Number(amount) : 0)));

  // Each debt is kept as a positive amount and subtracted only in net. Balances of 500 and -200
  // give receivables of 500, payables of 200 and a net of 300.
  const parts = {
    cash: Number(totals?.cash ?? 0),
    bank: Number(totals?.bank ?? 0),
    receivables: total(balances.filter((balance) => balance > 0)),
    payables: -total(balances.filter((balance) => balance < 0)),
    chequesReceivable: chequeTotal('RECEIVED'),
    chequesPayable: chequeTotal('ISSUED'),
  };
  const { cash, bank, receivables, payables, chequesReceivable, chequesPayable } = parts;
  const net = total([cash, bank, receivables, -payables, chequesReceivable, -chequesPayable]);
  const rate = rateOn(records, currency)?.selling ?? null;
  const netTry = convert(records, net, { from: currency });
  return { currency, parts, net, rate, netTry };
}

function currencyPosition(records: CompanyRecords) {
  const { cashAccounts, currentAccounts } = records;
  const used = new Set([...cashAccounts.all(), ...currentAccounts.all()].map(({ currency }) => currency));
  // The parts are tested and not net, so a currency whose claims and debts cancel out still gets
  // its row.
  const positions = [...used]
    .filter((currency) => currency !== 'TRY')
    .map((currency) => positionIn(records, currency))
    .filter(({ parts }) => Object.values(parts).some((amount) => amount !== 0));
  // A currency without a rate adds 0 to the total, and missingRates names it so that the reader
  // knows what the total leaves out.
  return {
    totalNetTry: total(positions.map(({ netTry }) => netTry ?? 0)).toFixed(2),
    missingRates: positions.flatMap(({ currency, rate }) => (rate === null ? [currency] : [])),
    rows: positions.map(({ currency, parts, net, rate, netTry }) => ({
      currency,
      ...Object.fromEntries(Object.entries(parts).map(([name, amount]) => [name, amount.toFixed(2)])),
      net: net.toFixed(2),
      rate,
      netTry: netTry?.toFixed(2) ?? null,
    })),
  };
}

export const positionRoutes = [
  get('currency-rates/position', requireMember('cash.view'), ({ records }) => currencyPosition(records)),
];
