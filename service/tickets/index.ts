/*
 * Joins the parts of the service desk into one area: its collections, its routes and the past
 * repairs that the furniture history starts with.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { deviceRoutes } from './devices';
import { type FaultType, faultTypeRoutes } from './fault-types';
import { serviceReportRoutes } from './report';
import { ticketRoutes } from './ticket-routes';
import type { ServiceEvent, ServicePart, Ticket } from './tickets';
import { ticketHistory } from './tickets.seed';

/**
 * The functions of the desk reach these collections by field name in the company's records, so a
 * renamed field has to change there too.
 */
class TicketRecords {
  readonly serviceTickets = new Collection<Ticket>();
  readonly serviceParts = new Collection<ServicePart>();
  readonly serviceEvents = new Collection<ServiceEvent>();
  readonly faultTypes = new Collection<FaultType>();
}

/** The service desk: what customers bring back for repair. */
export const tickets: Area<TicketRecords> = {
  module: 'service',
  records: TicketRecords,
  routes: [...ticketRoutes, ...deviceRoutes, ...faultTypeRoutes, ...serviceReportRoutes],
  history: { furniture: ticketHistory },
};
