/*
 * Puts the service tickets on the network: the list, the card of a single ticket, the summary and
 * the routes that change something. Reading goes through the shared resource routes with a row or
 * a card as the view. Changes take the ticket from the path, check the body against its schema and
 * hand both to the functions of the desk, which keep the rules on status, stock and invoices.
 */
import {
  addServicePartRequestSchema,
  changeServiceStatusRequestSchema,
  createServiceTicketRequestSchema,
  serviceTicketListQuerySchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { forbidden } from '../http';
import { resource } from '../resource';
import { get, type MemberContext, patch, post, remove, requireMember, withinModule } from '../route';
import { now, type Stored } from '../store';
import { undoingOf } from '../undoing';
import {
  addPart,
  changeStatus,
  customerNameOf,
  deliveredOn,
  invoiceOf,
  invoiceTicket,
  isOpen,
  isOverdue,
  lineTotalOf,
  openTicket,
  partsRefusal,
  receivedOn,
  removePart,
  type Ticket,
  totalOf,
  transitionsOf,
  warrantyOn,
} from './tickets';

/**
 * The short form for lists. The card starts from it, so a field added here shows up in both.
 */
const ticketRow = (ticket: Stored<Ticket>, { records }: MemberContext) => ({
  id: ticket.id,
  ticketNumber: ticket.ticketNumber,
  deviceName: ticket.deviceName,
  serialNumber: ticket.serialNumber,
  customerName: customerNameOf(records, ticket),
  technicianId: ticket.technicianId,
  status: ticket.status,
  overdue: isOverdue(ticket),
  receivedAt: ticket.createdAt,
});

/**
 * The full form of a ticket, worked out anew from the records. Besides the stored fields it tells
 * what may be done next: the possible transitions, and whether parts can change or why they can't.
 */
function ticketCard(ticket: Stored<Ticket>, context: MemberContext) {
  const { records, service } = context;
  const { id, currentAccountId, technicianId, warrantyEndDate } = ticket;
  // A cancelled invoice counts as none, so the card then shows no trade document although the
  // ticket still holds its id.
  const invoice = invoiceOf(records, ticket);
  return {
    ...ticketRow(ticket, context),
    customerPhone: ticket.customerPhone,
    warranty: warrantyOn(receivedOn(ticket), warrantyEndDate),
    promisedDate: ticket.promisedDate,
    technician: technicianId ? { name: service.nameOf(technicianId) } : null,
    complaint: ticket.complaint,
    diagnosis: ticket.diagnosis,
    resolution: ticket.resolution,
    laborAmount: ticket.laborAmount,
    total: totalOf(records, ticket).toFixed(2),
    availableTransitions: transitionsOf(records, ticket),
    currentAccount: currentAccountId ? { id: currentAccountId } : null,
    tradeDocument: invoice ? { id: invoice.id, documentNumber: invoice.documentNumber } : null,
    partsAreOpen: !partsRefusal(records, ticket),
    partsRefusal: partsRefusal(records, ticket),
    undoing: undoingOf(records, ticket),
    parts: records.serviceParts.with('ticketId', id).map((part) => ({
      id: part.id,
      description: part.description,
      quantity: part.quantity,
      lineTotal: lineTotalOf(part).toFixed(2),
    })),
    events: records.serviceEvents.with('ticketId', id).map(({ createdBy, ...event }) => ({
      ...event,
      userName: service.nameOf(createdBy),
    })),
  };
}

/**
 * Counts over all tickets of the company. The figures overlap: an overdue ticket is an open one as
 * well.
 */
function summary({ records }: MemberContext) {
  const tickets = records.serviceTickets.all();
  // The first seven characters are year and month: 2000-01-31 gives 2000-01, which a delivery on
  // 2000-01-05 starts with too.
  const month = turkishDay(now()).slice(0, 7);
  return {
    open: tickets.filter(isOpen).length,
    overdue: tickets.filter(isOverdue).length,
    ready: tickets.filter(({ status }) => status === 'READY').length,
    deliveredThisMonth: tickets.filter((ticket) => deliveredOn(records, ticket)?.startsWith(month)).length,
  };
}

const mayManage = requireMember('service.manage');
/**
 * Reads the ticket for each request, so the rules are checked against its present status.
 */
const ticketFor = ({ records, param }: MemberContext) => records.serviceTickets.get(param('id'));

/**
 * The resource gets a permission for reading only. Opening, moving on, parts and invoicing have
 * routes of their own below, since they touch events, stock or documents along with the ticket.
 */
export const ticketRoutes = [
  ...resource('service/tickets', {
    collection: ({ serviceTickets }) => serviceTickets,
    view: ticketRow,
    card: ticketCard,
    can: { read: 'service.view' },
    query: serviceTicketListQuerySchema,
    search: ({ ticketNumber, customerName, deviceName, serialNumber }) => [
      ticketNumber,
      customerName,
      deviceName,
      serialNumber,
    ],
    filters: {
      // OPEN is no status of a ticket here but stands for the whole group of open ones. Other
      // values have to match exactly.
      status: (ticket, status) => (status === 'OPEN' ? isOpen(ticket) : ticket.status === status),
    },
  }),
  get('service/summary', requireMember('service.view'), summary),
  post('service/tickets', mayManage, (context) =>
    ticketCard(openTicket(context.records, context.body(createServiceTicketRequestSchema)), context),
  ),
  patch('service/tickets/:id/status', mayManage, (context) => {
    // The changed ticket isn't returned, so a caller reads the card again to see the new
    // transitions.
    changeStatus(context.records, ticketFor(context), context.body(changeServiceStatusRequestSchema));
  }),
  post('service/tickets/:id/parts', mayManage, (context) =>
    addPart(context.records, ticketFor(context), context.body(addServicePartRequestSchema)),
  ),
  remove('service/tickets/:id/parts/:partId', mayManage, (context) =>
    removePart(context.records, ticketFor(context), context.param('partId')),
  ),
  withinModule(
    'sales',
    post('service/tickets/:id/invoice', mayManage, (context) => {
      // Invoicing needs two rights: service.manage, asked for by the guard, and sales.manage,
      // asked for here. The sales module has to be on as well.
      if (!context.can('sales.manage')) throw forbidden();
      return invoiceTicket(context.records, ticketFor(context));
    }),
  ),
];
