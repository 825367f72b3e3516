/*
 * Serves cheques and promissory notes: a searchable list with a card for each paper, a summary of
 * the open ones, a grouped report, and a route that moves a paper on. List, card and report share
 * one row shape, made by chequeRow, which adds account names and the days to the due date to the
 * stored paper. The summary turns its amounts into lira, while the report keeps currencies apart.
 * Reading asks for 'cash.view' and acting for 'cash.transact'; moveCheque decides whether an
 * action is still allowed.
 */
import {
  availableChequeNoteActions,
  CHEQUE_NOTE_STATUS_LABELS,
  CHEQUE_NOTE_STATUSES,
  type ChequeReportGroup,
  chequeNoteActionRequestSchema,
  chequeNoteListQuerySchema,
  chequeReportQuerySchema,
  OPEN_CHEQUE_NOTE_STATUSES,
} from '@/domain';
import { daysBetween, turkishDay } from '@/lib';
import { total } from '../money';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { type Cheque, moveCheque } from './cheques';
import { convert } from './rates';

/**
 * Takes just the status, so stored papers and finished rows both fit. The summary, the 'OPEN'
 * filter and the list order share this test and so agree on what is open.
 */
const isOpen = ({ status }: Pick<Cheque, 'status'>) => OPEN_CHEQUE_NOTE_STATUSES.includes(status);

const nameOf = (record: { id: string; name: string } | undefined) =>
  record ? { id: record.id, name: record.name } : null;

/**
 * Each paper has a current account, hence `get`; the bank and the endorsee may be missing, hence
 * `find`, whose miss nameOf turns into null. daysToDue is counted from the current Turkish day at
 * the time of the call and is negative once the due date has passed.
 */
const chequeRow = (cheque: Stored<Cheque>, { records }: Pick<MemberContext, 'records'>) => ({
  ...cheque,
  currentAccount: nameOf(records.currentAccounts.get(cheque.currentAccountId)),
  cashAccount: nameOf(records.cashAccounts.find(cheque.cashAccountId ?? '')),
  endorsedTo: nameOf(records.currentAccounts.find(cheque.endorsedToId ?? '')),
  daysToDue: daysBetween(turkishDay(now()), cheque.dueDate),
});

type ChequeRow = ReturnType<typeof chequeRow>;

/**
 * The actions come from the same function that moveCheque checks against, so both go by direction,
 * status and kind. In the events createdBy gives way to a name, and cashTransaction is null where
 * no money moved. `map` has made a new array, so `reverse` leaves the store's own order alone.
 */
function chequeCard(cheque: Stored<Cheque>, context: MemberContext) {
  const { records, service } = context;
  const { id, direction, status, kind } = cheque;
  return {
    ...chequeRow(cheque, context),
    availableActions: availableChequeNoteActions(direction, status, kind),
    events: records.chequeEvents
      .with('chequeId', id)
      .map(({ cashTransactionId = '', createdBy, ...event }) => ({
        ...event,
        cashTransaction: records.cashTransactions.find(cashTransactionId) ?? null,
        createdByName: service.nameOf(createdBy),
      }))
      .reverse(),
  };
}

/** What is open in one direction, in lira. */
function openPapers({ records }: MemberContext, direction: Cheque['direction']) {
  const open = records.cheques.with('direction', direction).filter(isOpen);
  // A paper due today is not yet overdue, as the comparison is strict. Overdue papers are a part
  // of the open ones and count in both totals.
  const overdue = open.filter(({ dueDate }) => dueDate < turkishDay(now()));
  // A paper for which convert finds no rate adds 0 to the total but still stands in the count.
  const inLira = (cheques: readonly Cheque[]) =>
    total(
      cheques.map(({ amount, currency }) => convert(records, Number(amount), { from: currency }) ?? 0),
    ).toFixed(2);
  return {
    openTotal: inLira(open),
    openCount: open.length,
    overdueTotal: inLira(overdue),
    overdueCount: overdue.length,
  };
}

/**
 * One total for each currency, in the order in which the currencies first appear, with nothing
 * converted. Papers of 100.00 TRY, 50.00 EUR and 25.50 TRY give TRY with count 2 and 125.50, then
 * EUR with count 1 and 50.00.
 */
const totalsOf = (cheques: readonly Cheque[]) =>
  [...new Set(cheques.map(({ currency }) => currency))].map((currency) => {
    const amounts = cheques.flatMap((one) => (one.currency === currency ? Number(one.amount) : []));
    return { currency, count: amounts.length, amount: total(amounts).toFixed(2) };
  });

/**
 * A bare date is read as midnight UTC, so the month must be named in UTC too: in a zone west of
 * it, 1 March would be labelled February.
 */
const monthName = new Intl.DateTimeFormat('tr-TR', { month: 'long', year: 'numeric', timeZone: 'UTC' });

/** By what the report groups: `key` gives the groups their order. */
const groupings: Record<ChequeReportGroup, (cheque: ChequeRow) => { key: string; label: string }> = {
  // The key is the place in CHEQUE_NOTE_STATUSES, so the groups follow that list and not the
  // alphabet of the labels.
  STATUS: ({ status }) => ({
    key: String(CHEQUE_NOTE_STATUSES.indexOf(status)),
    label: CHEQUE_NOTE_STATUS_LABELS[status],
  }),
  // byName is declared further down; that works because these functions first run when a report is
  // asked for, after the module has loaded.
  ACCOUNT: ({ currentAccount }) => byName(currentAccount?.name, ''),
  ENDORSEE: ({ endorsedTo }) => byName(endorsedTo?.name, 'Ciro edilmemiş'),
  // Papers due on 2025-03-05 and 2025-03-28 share the key '2025-03', and thus one label.
  DUE_MONTH: ({ dueDate }) => ({ key: dueDate.slice(0, 7), label: monthName.format(new Date(dueDate)) }),
  BANK: ({ bankName }) => byName(bankName, 'Banka belirtilmemiş'),
};

/** What has no name stands last. */
const byName = (name: string | null | undefined, missing: string) => ({
  key: name ?? '~',
  label: name ?? missing,
});

function report({ records, query }: MemberContext) {
  // Dates are compared as plain strings, and '~' sorts after the digits, so without dueTo no date
  // is too late.
  const { groupBy, dueFrom = '', dueTo = '~', ...filters } = query(chequeReportQuerySchema);
  // A filter that was not given falls back to the paper's own value and so matches it. The sort by
  // due date comes before the grouping, which keeps that order inside each group.
  const found = records.cheques
    .all()
    .filter(
      ({ direction, kind, status, dueDate }) =>
        (filters.direction ?? direction) === direction &&
        (filters.kind ?? kind) === kind &&
        (filters.status ?? status) === status &&
        dueDate >= dueFrom &&
        dueDate <= dueTo,
    )
    .sort((a, b) => a.dueDate.localeCompare(b.dueDate))
    .map((cheque) => chequeRow(cheque, { records }));
  const groups = new Map<string, { label: string; items: ChequeRow[] }>();
  for (const cheque of found) {
    const { key, label } = groupings[groupBy](cheque);
    const group = groups.get(key);
    if (group) group.items.push(cheque);
    else groups.set(key, { label, items: [cheque] });
  }
  // The numeric comparison puts status key '2' before '10', which a plain text sort would turn
  // round.
  return {
    totals: totalsOf(found),
    groups: [...groups]
      .sort(([a], [b]) => a.localeCompare(b, 'tr', { numeric: true }))
      .map(([key, { label, items }]) => ({
        key,
        label,
        items,
        count: items.length,
        totals: totalsOf(items),
      })),
  };
}

export const chequeRoutes = [
  ...resource('cheque-notes', {
    collection: ({ cheques }) => cheques,
    view: chequeRow,
    card: chequeCard,
    can: { read: 'cash.view' },
    query: chequeNoteListQuerySchema,
    // Search sees the row that chequeRow made, so a paper can also be found by the name of its
    // current account.
    search: ({ portfolioNumber, serialNumber, currentAccount, drawerName }) => [
      portfolioNumber,
      serialNumber,
      currentAccount?.name,
      drawerName,
    ],
    filters: {
      // 'OPEN' stands for the whole set of open statuses; other values must equal the status
      // itself.
      status: (cheque, status) => (status === 'OPEN' ? isOpen(cheque) : cheque.status === status),
      // Today belongs to the coming papers: 0 to 7 days pass 'due7', the remaining choice reaches
      // to 30, and -1 is overdue.
      due: ({ daysToDue }, due) =>
        due === 'all' ||
        (due === 'overdue' ? daysToDue < 0 : daysToDue >= 0 && daysToDue <= (due === 'due7' ? 7 : 30)),
    },
    // What is still to come stands first, by the day on which it is due.
    sortBy: (cheque) => `${isOpen(cheque) ? 0 : 1} ${cheque.dueDate}`,
  }),
  get('cheque-notes/summary', requireMember('cash.view'), (context) => ({
    received: openPapers(context, 'RECEIVED'),
    issued: openPapers(context, 'ISSUED'),
  })),
  get('cheque-notes/report', requireMember('cash.view'), report),
  post('cheque-notes/:id/actions', requireMember('cash.transact'), ({ records, param, body }) =>
    moveCheque(records, records.cheques.get(param('id')), body(chequeNoteActionRequestSchema)),
  ),
];
