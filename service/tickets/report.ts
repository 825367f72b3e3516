/*
 * Works out the service report of a period. Two sets of tickets feed it: those received within the
 * period give the counts by fault, operation and status, and those delivered within it give the
 * revenue and the average days. A ticket may be in one set, in both or in neither, and the
 * technicians' rows draw on both.
 */
import { SERVICE_OPERATIONS, SERVICE_STATUSES, serviceReportQuerySchema } from '@/domain';
import { daysBetween, roundHalfUp, sum } from '@/lib';
import { groupedBy } from '../grouped-by';
import { total } from '../money';
import { get, type MemberContext, requireMember } from '../route';
import { deliveredOn, isOpen, receivedOn, totalOf, warrantyOn } from './tickets';

/** The tickets that were received in a period, and those that were delivered in it. */
function report({ records, service, query }: MemberContext) {
  const { dateFrom, dateTo } = query(serviceReportQuerySchema);
  // Both ends belong to the period. Days are compared as text, which needs a form like 2000-01-01,
  // where text order is date order.
  const isWithin = (day = '') => day >= dateFrom && day <= dateTo;
  const all = records.serviceTickets.all();
  const tickets = all.filter((ticket) => isWithin(receivedOn(ticket)));
  const delivered = all.filter((ticket) => isWithin(deliveredOn(records, ticket)));
  const revenueOf = (some: typeof all) => total(some.map((ticket) => totalOf(records, ticket))).toFixed(2);
  // Days from intake to handover. Repairs that took 9 and 18 days average (9 + 18) / 2 = 13.5.
  const days = delivered.map((ticket) =>
    daysBetween(receivedOn(ticket), deliveredOn(records, ticket) ?? receivedOn(ticket)),
  );
  // The added undefined gives tickets without an operation a row of their own, reported as null.
  // Rows with a count of 0 are dropped below.
  const byOperation = [...SERVICE_OPERATIONS, undefined].map((operation) => ({
    operation: operation ?? null,
    count: tickets.filter((ticket) => ticket.operation === operation).length,
  }));
  const byStatus = SERVICE_STATUSES.map((status) => ({
    status,
    count: tickets.filter((ticket) => ticket.status === status).length,
  }));
  // Open and the status counts show how the received tickets stand now, not how they stood when
  // the period ended. Warranty is judged on the day of intake.
  return {
    received: tickets.length,
    delivered: delivered.length,
    open: tickets.filter(isOpen).length,
    inWarranty: tickets.filter(
      (ticket) => warrantyOn(receivedOn(ticket), ticket.warrantyEndDate) === 'IN_WARRANTY',
    ).length,
    averageDays: days.length > 0 ? roundHalfUp(sum(days) / days.length, 1) : null,
    revenue: revenueOf(delivered),
    byFaultType: groupedBy(tickets, ({ faultTypeId }) => faultTypeId ?? null).map(([id, some]) => ({
      id,
      name: records.faultTypes.find(id ?? '')?.name ?? 'Belirtilmemiş',
      count: some.length,
    })),
    byOperation: byOperation.filter(({ count }) => count > 0),
    byTechnician: groupedBy(
      [...new Set([...tickets, ...delivered])],
      ({ technicianId }) => technicianId ?? null,
    ).map(([id, some]) => {
      // The set above keeps a ticket that was both received and delivered from being counted
      // twice. Looking it up with includes works because both lists hold the same objects.
      const handedOver = some.filter((ticket) => delivered.includes(ticket));
      return {
        id,
        name: service.nameOf(id) || 'Atanmamış',
        delivered: handedOver.length,
        count: some.filter((ticket) => tickets.includes(ticket)).length,
        revenue: revenueOf(handedOver),
      };
    }),
    byStatus: byStatus.filter(({ count }) => count > 0),
  };
}

export const serviceReportRoutes = [get('service/report', requireMember('service.view'), report)];
