import { SERVICE_OPERATIONS, SERVICE_STATUSES, serviceReportQuerySchema } from '@/domain';
import { daysBetween, roundHalfUp, sum, turkishDay } from '@/lib';
import { groupedBy } from '../grouped-by';
import { total } from '../money';
import { get, type MemberContext, requireMember } from '../route';
import { isOpen, receivedOn, totalOf, warrantyOn } from './tickets';

/** The tickets that were received in a period, and what has become of them. */
function report({ records, service, query }: MemberContext) {
  const { dateFrom, dateTo } = query(serviceReportQuerySchema);
  const tickets = records.serviceTickets.all().filter((ticket) => {
    const day = receivedOn(ticket);
    return day >= dateFrom && day <= dateTo;
  });
  type Tickets = typeof tickets;
  const deliveredOf = (some: Tickets) => some.filter(({ status }) => status === 'DELIVERED');
  const revenueOf = (some: Tickets) =>
    total(deliveredOf(some).map((ticket) => totalOf(records, ticket))).toFixed(2);

  const delivered = deliveredOf(tickets);
  const days = delivered.map((ticket) => {
    const handover = records.serviceEvents.with('ticketId', ticket.id).at(-1) ?? ticket;
    return daysBetween(receivedOn(ticket), turkishDay(new Date(handover.createdAt)));
  });
  const byOperation = [...SERVICE_OPERATIONS, undefined].map((operation) => ({
    operation: operation ?? null,
    count: tickets.filter((ticket) => ticket.operation === operation).length,
  }));
  const byStatus = SERVICE_STATUSES.map((status) => ({
    status,
    count: tickets.filter((ticket) => ticket.status === status).length,
  }));
  return {
    received: tickets.length,
    delivered: delivered.length,
    open: tickets.filter(isOpen).length,
    inWarranty: tickets.filter(
      (ticket) => warrantyOn(receivedOn(ticket), ticket.warrantyEndDate) === 'IN_WARRANTY',
    ).length,
    averageDays: days.length > 0 ? roundHalfUp(sum(days) / days.length, 1) : null,
    revenue: revenueOf(tickets),
    byFaultType: groupedBy(tickets, ({ faultTypeId }) => faultTypeId ?? null).map(([id, some]) => ({
      id,
      name: records.faultTypes.find(id ?? '')?.name ?? 'Belirtilmemiş',
      count: some.length,
    })),
    byOperation: byOperation.filter(({ count }) => count > 0),
    byTechnician: groupedBy(tickets, ({ technicianId }) => technicianId ?? null).map(([id, some]) => ({
      id,
      name: service.nameOf(id) || 'Atanmamış',
      delivered: deliveredOf(some).length,
      count: some.length,
      revenue: revenueOf(some),
    })),
    byStatus: byStatus.filter(({ count }) => count > 0),
  };
}

export const serviceReportRoutes = [get('service/report', requireMember('service.view'), report)];
