/*
 * Gathers what many collections hold about one account into a single list, newest first. A table
 * maps each kind to a function that picks the account's records and shapes them alike; some of
 * these functions also drop what the caller may not see. The handler runs them all, marks each
 * event with its kind, sorts, cuts to the limit and strips the amounts last. Nothing is stored, so
 * the list is built anew for each request.
 */
import { z } from 'zod';
import {
  CASH_TRANSACTION_TYPE_LABELS,
  CHEQUE_NOTE_KIND_LABELS,
  CHEQUE_NOTE_STATUS_LABELS,
  CRM_ACTIVITY_TYPE_LABELS,
  SERVICE_STATUS_LABELS,
  SHIPMENT_STATUS_LABELS,
  TASK_STATUS_LABELS,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
} from '@/domain';
import { maySee as maySeeOpportunity } from '../crm/opportunities';
import { get, type MemberContext, requireMember } from '../route';
import type { Stored } from '../store';
import { maySee as maySeeTask } from '../tasks/tasks';
import { totalsOf } from '../trade/documents';
import type { CurrentAccount } from './accounts';
import { mayRead } from './notes-and-files';

/**
 * The shape that all kinds are brought to. `at` has to be a date that Date.parse can read, because
 * the sort subtracts the parsed times. The kind is not part of it: the handler adds it from the
 * table's key.
 */
type TimelineEvent = {
  id: string;
  title: string;
  amount?: string;
  currency?: string;
  detail?: string | null;
  at: string;
  /** The trade document that it tells of. */
  refId?: string;
};

/** What each kind of record tells of an account, to whoever may see the records themselves. */
const kinds: Record<string, (account: Stored<CurrentAccount>, context: MemberContext) => TimelineEvent[]> = {
  // A document names its own currency, whereas cash and cheques below are labelled with the
  // account's.
  DOCUMENT: ({ id }, { records }) =>
    records.tradeDocuments.with('currentAccountId', id).map((document) => ({
      id: document.id,
      title: `${TRADE_DOCUMENT_KIND_META[document.kind].label} ${document.documentNumber}`,
      amount: totalsOf(document).grandTotal.toFixed(2),
      currency: document.currency,
      detail: TRADE_DOCUMENT_STATUS_LABELS[document.status],
      at: document.createdAt,
      refId: document.id,
    })),
  CASH: ({ id, currency }, { records }) =>
    records.cashTransactions.with('currentAccountId', id).map((transaction) => ({
      id: transaction.id,
      title: CASH_TRANSACTION_TYPE_LABELS[transaction.type],
      amount: transaction.amount,
      currency,
      detail: transaction.description,
      at: transaction.createdAt,
    })),
  CHEQUE: ({ id, currency }, { records }) =>
    records.cheques.with('currentAccountId', id).map((cheque) => ({
      id: cheque.id,
      title: `${CHEQUE_NOTE_KIND_LABELS[cheque.kind]} ${cheque.serialNumber}`,
      amount: cheque.amount,
      currency,
      detail: CHEQUE_NOTE_STATUS_LABELS[cheque.status],
      at: cheque.createdAt,
    })),
  // Each note is judged by itself, so a caller may see some notes of an account and miss others.
  NOTE: ({ id }, context) =>
    context.records.accountNotes
      .with('currentAccountId', id)
      .filter((note) => mayRead(note, context))
      .map((note) => ({ id: note.id, title: 'Not', detail: note.content, at: note.createdAt })),
  MESSAGE: ({ id }, { records }) =>
    records.sentMessages.with('currentAccountId', id).map((message) => ({
      id: message.id,
      title: `Mesaj: ${message.recipient}`,
      detail: message.body,
      at: message.createdAt,
    })),
  // Goes through all activities instead of looking them up by account, because an activity may
  // belong to the account only by way of its opportunity.
  ACTIVITY: ({ id }, context) =>
    context.records.crmActivities.all().flatMap((activity) => {
      const opportunity = context.records.crmOpportunities.find(activity.opportunityId ?? '');
      // The activity's own account wins, and the opportunity's counts only where there is none. An
      // activity of account A under an opportunity of account B shows for A alone.
      const isAbout = (activity.currentAccountId ?? opportunity?.currentAccountId) === id;
      // The CRM permission is not enough: an opportunity hidden from the caller hides its
      // activities too.
      const isShown = context.can('crm.view') && (!opportunity || maySeeOpportunity(opportunity, context));
      if (!isAbout || !isShown) return [];
      const title = `${CRM_ACTIVITY_TYPE_LABELS[activity.type]}: ${activity.subject}`;
      return [{ id: activity.id, title, detail: activity.notes, at: activity.activityAt }];
    }),
  TASK: ({ id }, context) =>
    context.records.tasks
      .with('currentAccountId', id)
      .filter((task) => context.can('task.view') && maySeeTask(task, context))
      .map((task) => ({
        id: task.id,
        title: `Görev: ${task.title}`,
        detail: TASK_STATUS_LABELS[task.status],
        at: task.createdAt,
      })),
  // Without the permission this kind is an empty list instead of an error, so the rest of the
  // timeline still loads.
  SERVICE: ({ id }, { records, can }) =>
    (can('service.view') ? records.serviceTickets.with('currentAccountId', id) : []).map((ticket) => ({
      id: ticket.id,
      title: `Servis ${ticket.ticketNumber}`,
      detail: `${ticket.deviceName} · ${SERVICE_STATUS_LABELS[ticket.status]}`,
      at: ticket.createdAt,
    })),
  SHIPMENT: ({ id }, { records, can }) =>
    (can('sales.view') ? records.shipments.with('currentAccountId', id) : []).map((shipment) => ({
      id: shipment.id,
      title: `Kargo ${shipment.shipmentNumber}`,
      detail: SHIPMENT_STATUS_LABELS[shipment.status],
      at: shipment.createdAt,
    })),
};

/** Everything that has happened with an account. Who may not see balances gets no amount. */
function timeline(context: MemberContext) {
  const { records, param, query, can } = context;
  // Query values arrive as text, hence the coercion. A request without a limit gets 80 events.
  const { limit } = query(z.object({ limit: z.coerce.number<string>().default(80) }));
  const account = records.currentAccounts.get(param('id'));
  // Sorting has to come before the cut, or the limit would favour the kinds listed first. With a
  // limit of 2 and events from Monday, Friday and Wednesday, Friday and Wednesday stay, whatever
  // their kinds.
  return Object.entries(kinds)
    .flatMap(([kind, eventsOf]) => eventsOf(account, context).map((event) => ({ ...event, kind })))
    .sort((a, b) => Date.parse(b.at) - Date.parse(a.at))
    .slice(0, limit)
    .map(({ amount, ...event }) => ({
      ...event,
      amount: can('currentAccount.viewBalance') ? amount : undefined,
    }));
}

export const timelineRoutes = [
  get('current-account-tools/:id/timeline', requireMember('currentAccount.view'), timeline),
];
