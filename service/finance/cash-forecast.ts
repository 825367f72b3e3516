/*
 * Foretells the cash balance day by day over a number of days asked for. It starts from what the
 * active accounts in the own currency hold now, gathers the movements expected from open invoices,
 * open cheques and notes, and recurring invoices, and carries the balance from one day to the
 * next. Movements due before today are told apart as overdue and never enter the balances. Nothing
 * is stored, so each request works from the records as they are.
 */
import { cashForecastQuerySchema, OPEN_CHEQUE_NOTE_STATUSES, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { type TradeDocument, totalsOf } from '../trade/documents';
import { openInvoices } from '../trade/open-invoices';
import { runsUntil } from '../trade/recurring-invoices';
import { currency } from './accruals';
import { cashBalance } from './cash';

/**
 * The common form of all three sources, so that the sums needn't know where a movement comes from.
 * The direction, not the sign of the amount, tells on which side it counts.
 */
type Movement = {
  date: string;
  source: 'invoice' | 'cheque' | 'recurring';
  label: string;
  amount: number;
  direction: 'IN' | 'OUT';
  counterparty: string;
};

const directionOf = ({ kind }: TradeDocument) =>
  TRADE_DOCUMENT_KIND_META[kind].side === 'SALES' ? 'IN' : 'OUT';

/** The money that is expected to come and go until a day, also what should have moved before today. */
function expectedMovements(records: CompanyRecords, today: string, lastDay: string): Movement[] {
  const nameOf = (id: string) => records.currentAccounts.get(id).name;
  // An invoice without a due date is expected on the day of the document. Neither invoices nor
  // cheques are cut off at lastDay here; cashForecast does that.
  const invoices = (['SALES', 'PURCHASE'] as const).flatMap((side) =>
    openInvoices(records, side)
      .filter(({ document }) => document.currency === currency)
      .map(
        ({ document, remaining }): Movement => ({
          date: document.dueDate ?? document.documentDate,
          source: 'invoice',
          label: `${TRADE_DOCUMENT_KIND_META[document.kind].label} ${document.documentNumber}`,
          amount: remaining,
          direction: directionOf(document),
          counterparty: nameOf(document.currentAccountId),
        }),
      ),
  );
  // Cheques keep their amount as text, so it has to become a number before it is added up.
  const cheques = records.cheques
    .all()
    .filter((cheque) => cheque.currency === currency && OPEN_CHEQUE_NOTE_STATUSES.includes(cheque.status))
    .map(
      ({ dueDate, kind, direction, serialNumber, amount, currentAccountId }): Movement => ({
        date: dueDate,
        source: 'cheque',
        label: `${kind === 'CHEQUE' ? 'Çek' : 'Senet'} ${serialNumber}`,
        amount: Number(amount),
        direction: direction === 'RECEIVED' ? 'IN' : 'OUT',
        counterparty: nameOf(currentAccountId),
      }),
    );
  const recurring = records.recurringInvoices.all().flatMap((plan) => {
    const template = records.tradeDocuments.get(plan.templateDocumentId);
    // The currency is that of the template, since the amount is taken from there as well.
    if (template.currency !== currency) return [];
    // The run is the day of invoicing and the money follows dueDays later. A run within the
    // horizon can therefore fall due after lastDay, and cashForecast drops it then.
    return runsUntil(plan, lastDay).map((run): Movement => {
      const dueDate = addDays(run, plan.dueDays ?? 0);
      return {
        // What hasn't been invoiced yet isn't overdue either.
        date: dueDate < today ? today : dueDate,
        source: 'recurring',
        label: plan.name,
        amount: totalsOf(template).grandTotal,
        direction: directionOf(template),
        counterparty: nameOf(template.currentAccountId),
      };
    });
  });
  return [...invoices, ...cheques, ...recurring];
}

const flowOf = (movements: readonly Movement[]) => {
  // Movements of the other side count as 0, so both sums go over the same list.
  const sumOf = (side: Movement['direction']) =>
    total(movements.map(({ direction, amount }) => (direction === side ? amount : 0)));
  return { inflow: sumOf('IN'), outflow: sumOf('OUT') };
};

const flowTexts = ({ inflow, outflow }: ReturnType<typeof flowOf>) => ({
  inflow: inflow.toFixed(2),
  outflow: outflow.toFixed(2),
});

/** Of more movements the largest are told one by one. */
const toldEvents = 25;

function cashForecast({ records, query }: MemberContext) {
  const { days: horizonDays } = query(cashForecastQuerySchema);
  const today = turkishDay(now());
  const accounts = records.cashAccounts.all().filter(({ isActive }) => isActive);
  // Accounts in other currencies are left out of the balance, and the answer tells how many as
  // excludedForeignAccounts.
  const own = accounts.filter((account) => account.currency === currency);
  const openingBalance = total(own.map((account) => cashBalance(records, account)));

  const lastDay = addDays(today, horizonDays);
  const movements = expectedMovements(records, today, lastDay);
  // Dates compare as text in the order of the calendar. Both ends belong to the forecast: what is
  // due today is expected and not overdue.
  const expected = movements.filter(({ date }) => date >= today && date <= lastDay);
  const overdue = flowOf(movements.filter(({ date }) => date < today));

  // Each day builds on the one before, so the days have to be worked out in order. From 1,000,
  // with 1,200 going out today and 500 coming in tomorrow, the balances are −200 and 300.
  let balance = openingBalance;
  // One more than horizonDays, because today is a day of its own: 30 days give 31 rows, the last
  // of them on lastDay.
  const days = Array.from({ length: horizonDays + 1 }, (_, index) => {
    const date = addDays(today, index);
    const flow = flowOf(expected.filter((movement) => movement.date === date));
    balance = total([balance, flow.inflow, -flow.outflow]);
    return { date, balance, ...flow };
  });
  // Only a lower balance replaces the one found so far, so of several equally low days the first
  // is told.
  const lowest = days.reduce((low, day) => (day.balance < low.balance ? day : low));
  const bySource = (source: Movement['source']) =>
    flowTexts(flowOf(expected.filter((movement) => movement.source === source)));
  const all = flowOf(expected);
  // After the last day, balance holds the closing balance. The events are first sorted by amount
  // to keep the largest and then by date for reading; on the same date the larger one stays ahead.
  // The totals above cover all expected movements, not just those told as events.
  return {
    currency,
    horizonDays,
    openingBalance: openingBalance.toFixed(2),
    excludedForeignAccounts: accounts.length - own.length,
    closingBalance: balance.toFixed(2),
    totalInflow: all.inflow.toFixed(2),
    totalOutflow: all.outflow.toFixed(2),
    firstNegativeDate: days.find((day) => day.balance < 0)?.date ?? null,
    lowest: { date: lowest.date, balance: lowest.balance.toFixed(2) },
    days: days.map((day) => ({ date: day.date, balance: day.balance.toFixed(2), ...flowTexts(day) })),
    bySource: { invoice: bySource('invoice'), cheque: bySource('cheque'), recurring: bySource('recurring') },
    overdueReceivables: overdue.inflow.toFixed(2),
    overduePayables: overdue.outflow.toFixed(2),
    events: expected
      .sort((a, b) => b.amount - a.amount)
      .slice(0, toldEvents)
      .sort((a, b) => a.date.localeCompare(b.date))
      .map((movement) => ({ ...movement, amount: movement.amount.toFixed(2) })),
  };
}

export const cashForecastRoutes = [get('cash-forecast', requireMember('financeReport.view'), cashForecast)];
