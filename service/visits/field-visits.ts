/*
 * Lets field staff plan visits, list them and report how they went. A visit starts as PLANNED, may
 * pass through CHECKED_IN and ends as COMPLETED; one marked MISSED can still be checked in or
 * completed. Each report reads its body first, then passes `ownVisit`, which checks the owner and
 * the status, and only then writes.
 */
import type { z } from 'zod';
import {
  clampOccurredAt,
  type FieldVisitOutcome,
  type FieldVisitStatus,
  fieldVisitCheckInSchema,
  fieldVisitCompleteSchema,
  fieldVisitListQuerySchema,
  fieldVisitMissedSchema,
  fieldVisitRequestSchema,
} from '@/domain';
import { conflict, forbidden } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';

export type FieldVisit = z.output<typeof fieldVisitRequestSchema> & {
  /** The user who goes. */
  assignedTo: string;
  status: FieldVisitStatus;
  /**
   * Stays unset when a visit is completed without a check-in.
   */
  checkedInAt?: string;
  position?: { lat: number; lng: number; accuracyM?: number };
  completedAt?: string;
  outcome?: FieldVisitOutcome;
  /**
   * Shared by `complete` and `markMissed`, so there is one note for either ending.
   */
  resultNote?: string;
};

/** Where the customer is visited: at the address that goods are sent to. */
function addressOf({ accountAddresses }: CompanyRecords, accountId: string): string | null {
  const addresses = accountAddresses.with('currentAccountId', accountId);
  // Without a default for shipping the first address serves; without any, the result is null.
  const address = addresses.find(({ isDefaultShipping }) => isDefaultShipping) ?? addresses[0];
  if (!address) return null;
  const { line1, district, city } = address;
  // Empty parts are dropped so that a missing district leaves no stray comma.
  return [line1, district, city].filter(Boolean).join(', ');
}

function view(visit: Stored<FieldVisit>, { records, service }: MemberContext) {
  const { id, name, phone } = records.currentAccounts.get(visit.currentAccountId);
  return {
    ...visit,
    currentAccountName: name,
    address: addressOf(records, id),
    phone,
    assignedToName: service.nameOf(visit.assignedTo),
  };
}

/** The visits of the days asked for, in the order of the route. Those of others are for who leads them. */
function list(context: MemberContext) {
  const { records, user, can, query } = context;
  // Both days are included, so the same day in `from` and `to` asks for just that day. Days are
  // compared as text, which gives the right order for the year-month-day form.
  const { from, to, assignedTo = 'all' } = query(fieldVisitListQuerySchema);
  return records.fieldVisits
    .all()
    .filter(
      (visit) =>
        visit.plannedDate >= from &&
        visit.plannedDate <= to &&
        (assignedTo === 'all' || visit.assignedTo === assignedTo) &&
        (visit.assignedTo === user.id || can('crm.viewAll')),
    )
    .map((visit) => view(visit, context));
}

/** The caller's own visit, as long as it stands at one of these. */
function ownVisit({ records, user, param }: MemberContext, ...statuses: FieldVisitStatus[]) {
  const visit = records.fieldVisits.get(param('id'));
  // This holds even for those who may view all visits: seeing is not reporting. It comes before
  // the status check, so others learn nothing of the status.
  if (visit.assignedTo !== user.id) throw forbidden();
  if (!statuses.includes(visit.status)) throw conflict('Bu ziyaretin durumu buna uygun değil.');
  return visit;
}

const happenedAt = (reported?: string) => clampOccurredAt(reported, now()).toISOString();

/**
 * A second check-in is refused, since CHECKED_IN is not among the statuses allowed here.
 */
function checkIn(context: MemberContext) {
  const { occurredAt, ...position } = context.body(fieldVisitCheckInSchema);
  const { id } = ownVisit(context, 'PLANNED', 'MISSED');
  const checkedInAt = happenedAt(occurredAt);
  return context.records.fieldVisits.update(id, { status: 'CHECKED_IN', checkedInAt, position });
}

/**
 * A check-in is not required, but a visit that is already COMPLETED or CANCELLED is refused.
 */
function complete(context: MemberContext) {
  const { occurredAt, outcome, note } = context.body(fieldVisitCompleteSchema);
  const { id } = ownVisit(context, 'PLANNED', 'MISSED', 'CHECKED_IN');
  const completedAt = happenedAt(occurredAt);
  return context.records.fieldVisits.update(id, {
    status: 'COMPLETED',
    completedAt,
    outcome,
    resultNote: note,
  });
}

/**
 * Only from PLANNED: once checked in, a visit can't be marked as missed.
 */
function markMissed(context: MemberContext) {
  const { note } = context.body(fieldVisitMissedSchema);
  const { id } = ownVisit(context, 'PLANNED');
  return context.records.fieldVisits.update(id, { status: 'MISSED', resultNote: note });
}

function plan({ records, user, body }: MemberContext) {
  const request = body(fieldVisitRequestSchema);
  // The result isn't used; a lookup that throws stops the request before a visit is stored.
  records.currentAccounts.get(request.currentAccountId);
  return records.fieldVisits.create({ assignedTo: user.id, ...request, status: 'PLANNED' });
}

const member = requireMember('crm.view');

export const visitRoutes = [
  get('field-visits', member, list),
  post('field-visits', member, plan),
  post('field-visits/:id/check-in', member, checkIn),
  post('field-visits/:id/complete', member, complete),
  post('field-visits/:id/missed', member, markMissed),
];
