/*
 * Gathers what was booked in a period into one answer: cash, cheques, trade documents, current
 * accounts and stock. One test for the days is made from the query and handed to the section
 * functions, which filter their own records by it. The route lets members in without a certain
 * permission; dailyActivity then adds the sections that the caller may see. Amounts are summed by
 * currency or by account and not converted.
 */
import {
  CHEQUE_NOTE_ACTIONS,
  CHEQUE_NOTE_TRANSITIONS,
  type DailyActivityQuery,
  dailyActivityQuerySchema,
} from '@/domain';
import { sum } from '@/lib';
import { groupedBy } from '../grouped-by';
import { isRevaluation } from '../inventory/stock-balances';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import type { Stored } from '../store';
import { type TradeDocument, totalsOf, wasPosted } from '../trade/documents';
import { permissionTo } from '../trade/permissions';
import { withoutUndone } from '../undoing';
import { netOf } from './cash';
import type { Cheque, ChequeEvent } from './cheques';

type IsWithin = (day: string) => boolean;

function cash({ cashAccounts, cashTransactions }: CompanyRecords, isWithin: IsWithin, dateFrom: string) {
  return cashAccounts.all().map(({ id, name, kind, currency }) => {
    // Holds the entries of the account for all dates, as the opening balance needs those before
    // the period.
    const entries = cashTransactions.with('cashAccountId', id);
    // Undone bookings leave the list and the totals of the period, so an entry and its undoing do
    // not swell both sides.
    const transactions = withoutUndone(entries.filter(({ transactionDate }) => isWithin(transactionDate)));
    // Strictly before the first day, so that day's entries count in the period and not twice. An
    // opening of 100 with 50 in and 30 out closes at 120.
    const opening = netOf(entries.filter(({ transactionDate }) => transactionDate < dateFrom));
    // The net of the outgoing side is negative, which is why totalOut drops the sign.
    const totalOf = (side: 'IN' | 'OUT') => netOf(transactions.filter(({ direction }) => direction === side));
    return {
      accountId: id,
      name,
      kind,
      currency,
      opening: opening.toFixed(2),
      totalIn: totalOf('IN').toFixed(2),
      totalOut: Math.abs(totalOf('OUT')).toFixed(2),
      closing: total([opening, netOf(transactions)]).toFixed(2),
      transactions,
    };
  });
}

const documentRow = (records: CompanyRecords, document: Stored<TradeDocument>) => ({
  id: document.id,
  documentNumber: document.documentNumber,
  currentAccountName: records.currentAccounts.get(document.currentAccountId).name,
  kind: document.kind,
  status: document.status,
  grandTotal: totalsOf(document).grandTotal.toFixed(2),
  currency: document.currency,
});

/**
 * Groups by kind and then by currency, so amounts in different currencies are not added up. Two
 * sales invoices in TRY and one in EUR give two lines, with counts 2 and 1.
 */
const documentSums = (documents: readonly ReturnType<typeof documentRow>[]) =>
  groupedBy(documents, ({ kind }) => kind).flatMap(([kind, ofKind]) =>
    groupedBy(ofKind, ({ currency }) => currency).map(([currency, group]) => ({
      kind,
      currency,
      count: group.length,
      total: total(group.map(({ grandTotal }) => Number(grandTotal))).toFixed(2),
    })),
  );

/**
 * The currency is that of the entry's account. Reversals count as entries of their own here: a
 * debit of 100 and its reversing credit give count 2 with 100.00 on both sides.
 */
function accountSums({ accountTransactions, currentAccounts }: CompanyRecords, isWithin: IsWithin) {
  const entries = accountTransactions.all().filter(({ date }) => isWithin(date));
  const currencyOf = ({ currentAccountId }: (typeof entries)[number]) =>
    currentAccounts.get(currentAccountId).currency;
  return groupedBy(entries, currencyOf).map(([currency, group]) => {
    const totalOf = (side: 'DEBIT' | 'CREDIT') =>
      total(group.map(({ direction, amount }) => (direction === side ? Number(amount) : 0))).toFixed(2);
    return { currency, count: group.length, debit: totalOf('DEBIT'), credit: totalOf('CREDIT') };
  });
}

/**
 * Revaluations are left out, as are movements that were undone. `count` is the number of movements
 * and `quantity` the sum over their lines: one movement with lines of 2 and 3 gives count 1 and
 * quantity 5.
 */
function stockSums({ stockMovements }: CompanyRecords, isWithin: IsWithin) {
  const movements = withoutUndone(
    stockMovements.all().filter((movement) => isWithin(movement.documentDate) && !isRevaluation(movement)),
  );
  return groupedBy(movements, ({ type }) => type).map(([type, group]) => ({
    type,
    count: group.length,
    quantity: String(sum(group.flatMap(({ lines }) => lines.map(({ quantity }) => Number(quantity))))),
  }));
}

/** What an event did with its paper; the first one brought it in or gave it out. */
function actionOf({ direction }: Cheque, { toStatus }: ChequeEvent) {
  // These are the two statuses that enterCheque gives, where no action has led to the paper's
  // state, so they are answered before the transitions are searched.
  if (toStatus === 'PORTFOLIO') return 'RECEIVE';
  if (toStatus === 'ISSUED') return 'ISSUE';
  // An event stores the new status but not the action, so the action is worked out backwards. The
  // direction must match too, and the result is undefined if no transition fits.
  return CHEQUE_NOTE_ACTIONS.find((action) => {
    const transition = CHEQUE_NOTE_TRANSITIONS[action];
    return transition.direction === direction && transition.to === toStatus;
  });
}

const chequeOperations = (records: CompanyRecords, isWithin: IsWithin) =>
  records.chequeEvents
    .all()
    .filter(({ eventDate }) => isWithin(eventDate))
    .map((event) => {
      // Day and action come from the event, the rest from the paper as it is now. A paper that
      // moved twice in the period appears twice with the same id.
      const cheque = records.cheques.get(event.chequeId);
      const { id, portfolioNumber, kind, direction, amount, currency, currentAccountId } = cheque;
      return {
        id,
        portfolioNumber,
        kind,
        direction,
        eventDate: event.eventDate,
        action: actionOf(cheque, event),
        currentAccountName: records.currentAccounts.get(currentAccountId).name,
        amount,
        currency,
      };
    });

/** What happened from one day to another, as far as the caller may know of it. */
function dailyActivity({ records, can }: MemberContext, { dateFrom, dateTo }: DailyActivityQuery) {
  // Both ends belong to the period, so the same day for both asks for that one day.
  const isWithin: IsWithin = (day) => day >= dateFrom && day <= dateTo;
  // The permission depends on the kind of document, so a caller may get some kinds and not others;
  // the sums are built from this list and show no more than it does.
  const documentList = records.tradeDocuments
    .all()
    .filter(
      (document) =>
        isWithin(document.documentDate) && wasPosted(document) && can(permissionTo('view', document.kind)),
    )
    .map((document) => documentRow(records, document));
  // Spreading false adds nothing, so a section that the caller may not see is missing from the
  // answer and not merely empty.
  return {
    ...(can('cash.view') && {
      cash: cash(records, isWithin, dateFrom),
      cheques: chequeOperations(records, isWithin),
    }),
    ...(can(['sales.view', 'purchase.view']) && { documents: documentSums(documentList), documentList }),
    ...(can('currentAccount.view') && { currentAccounts: accountSums(records, isWithin) }),
    ...(can('stock.movementView') && { stock: stockSums(records, isWithin) }),
  };
}

/**
 * Any permission demanded here would shut out callers who may see just one of the sections.
 */
export const dailyActivityRoutes = [
  get('operations-reports/daily-activity', requireMember(), (context) =>
    dailyActivity(context, context.query(dailyActivityQuerySchema)),
  ),
];
