/*
 * Holds the rules of the service desk: what a ticket is, how it moves from status to status, and
 * how its parts and invoice act on stock and accounts. The small functions at the top derive facts
 * such as warranty, total and standing invoice from the records whenever they are needed. The ones
 * that change something check these first and throw a conflict before they write. Stock follows
 * the parts: adding one takes goods out, while removing it or cancelling the ticket brings them
 * back.
 */
import type { z } from 'zod';
import {
  type addServicePartRequestSchema,
  type changeServiceStatusRequestSchema,
  type createServiceTicketRequestSchema,
  createTradeDocumentRequestSchema,
  OPEN_SERVICE_STATUSES,
  roundMoney,
  SERVICE_TRANSITIONS,
  type ServiceOperation,
  type ServiceStatus,
  type WarrantyState,
} from '@/domain';
import { turkishDay } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { checked, conflict } from '../http';
import { moveStock, reverseMovement, reverseMovementsOf } from '../inventory/stock';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { notFound, now, type Stored } from '../store';
import { createDocument, priceFor } from '../trade/documents';
import { postDocument } from '../trade/posting';

export type Ticket = z.output<typeof createServiceTicketRequestSchema> & {
  ticketNumber: string;
  status: ServiceStatus;
  /** Without tax. */
  laborAmount: string;
  operation?: ServiceOperation;
  diagnosis?: string;
  resolution?: string;
  /**
   * Stays in place when the invoice is cancelled. Together with the status it tells that a
   * delivered ticket was invoiced before and may be corrected.
   */
  tradeDocumentId?: string;
};

/**
 * A part without a movement has touched no stock, so taking it out only deletes its record.
 */
export type ServicePart = z.output<typeof addServicePartRequestSchema> & {
  ticketId: string;
  /** What has taken it out of the stock. */
  movementId?: string;
};

/**
 * One entry for the intake and one for each change of status. The day of delivery is read from
 * these entries, not from the ticket. Only the intake has no status before it.
 */
export type ServiceEvent = {
  ticketId: string;
  fromStatus: ServiceStatus | null;
  toStatus: ServiceStatus;
  note?: string | null;
};

export const isOpen = ({ status }: Pick<Ticket, 'status'>) => OPEN_SERVICE_STATUSES.includes(status);

/**
 * The promised day itself is still in time: promised for 2000-01-10, a ticket is overdue from
 * 2000-01-11. Closed tickets and those without a promise never are.
 */
export const isOverdue = ({ promisedDate, ...ticket }: Ticket) =>
  isOpen(ticket) && Boolean(promisedDate) && turkishDay(now()) > String(promisedDate);

/**
 * The last day still counts as in warranty. Without an end date the state is unknown, which isn't
 * the same as expired.
 */
export const warrantyOn = (day: string, endDate: string | null | undefined): WarrantyState =>
  !endDate ? 'UNKNOWN' : day <= endDate ? 'IN_WARRANTY' : 'EXPIRED';

export const receivedOn = ({ createdAt }: Stored<Ticket>) => turkishDay(new Date(createdAt));

/** The day on which the device went back to its owner, if it has. */
export function deliveredOn({ serviceEvents }: CompanyRecords, { id, status }: Stored<Ticket>) {
  // The status decides first, so an old handover event doesn't count for a ticket that is no
  // longer delivered. Of several handovers the last one is taken.
  if (status !== 'DELIVERED') return undefined;
  const handover = serviceEvents.with('ticketId', id).findLast(({ toStatus }) => toStatus === 'DELIVERED');
  return handover && turkishDay(new Date(handover.createdAt));
}

/**
 * The account's present name goes before the one written on the ticket, so renaming an account
 * shows on its old tickets too.
 */
export const customerNameOf = (
  { currentAccounts }: CompanyRecords,
  { currentAccountId, customerName }: Ticket,
) => currentAccounts.find(currentAccountId ?? '')?.name ?? customerName ?? '';

/**
 * Each line is rounded by itself before the lines are added up, so the total agrees with the
 * amounts shown.
 */
export const lineTotalOf = ({ quantity, unitPrice }: ServicePart) =>
  roundMoney(Number(quantity) * Number(unitPrice));

/** Parts and labour, without tax. */
export const totalOf = ({ serviceParts }: CompanyRecords, { id, laborAmount }: Stored<Ticket>) =>
  total([Number(laborAmount), ...serviceParts.with('ticketId', id).map(lineTotalOf)]);

/** The invoice that stands for a ticket. */
export function invoiceOf({ tradeDocuments }: CompanyRecords, { tradeDocumentId = '' }: Ticket) {
  // With a cancelled invoice a ticket counts as not invoiced. That opens the way for parts and for
  // a new invoice.
  const invoice = tradeDocuments.find(tradeDocumentId);
  return invoice?.status === 'CANCELLED' ? undefined : invoice;
}

/** Says why parts can't be added or removed. Those of a delivered device can once its invoice is cancelled. */
export function partsRefusal(records: CompanyRecords, ticket: Ticket): string | null {
  // Comes first, since a standing invoice locks the parts in any status, even while the repair is
  // still open.
  const invoice = invoiceOf(records, ticket);
  if (invoice)
    return `Parçalar faturalandı; değiştirmek için önce ${invoice.documentNumber} faturasını iptal edin.`;
  // A standing invoice has already returned above, so an id left here belongs to one that no
  // longer stands. A delivered ticket that was never invoiced stays closed.
  const isToCorrect = ticket.status === 'DELIVERED' && ticket.tradeDocumentId;
  return isOpen(ticket) || isToCorrect ? null : 'Kapanmış servis kaydının parçaları değiştirilemez.';
}

/** Where the ticket may go now. What has been invoiced is no longer cancelled. */
export const transitionsOf = (records: CompanyRecords, ticket: Ticket) =>
  SERVICE_TRANSITIONS[ticket.status].filter(
    (status) => status !== 'CANCELLED' || !invoiceOf(records, ticket),
  );

/** Takes a device in for repair. */
export function openTicket(
  records: CompanyRecords,
  request: z.output<typeof createServiceTicketRequestSchema>,
) {
  const { currentAccountId, productId, faultTypeId } = request;
  // These lookups are there for the check alone: an unknown id has to stop the intake before a
  // ticket is written.
  if (currentAccountId) records.currentAccounts.get(currentAccountId);
  if (productId) records.products.get(productId);
  if (faultTypeId) records.faultTypes.get(faultTypeId);
  const ticketNumber = nextInTurn(records.serviceTickets, 'SRV');
  const ticket = records.serviceTickets.create({
    ...request,
    ticketNumber,
    status: 'RECEIVED',
    laborAmount: '0',
  });
  // Starts the history of the ticket, which from here on grows with each change of status.
  records.serviceEvents.create({ ticketId: ticket.id, fromStatus: null, toStatus: 'RECEIVED' });
  return ticket;
}

/** Moves a ticket on. The parts of a cancelled one go back to the warehouse. */
export function changeStatus(
  records: CompanyRecords,
  ticket: Stored<Ticket>,
  { status, note }: z.output<typeof changeServiceStatusRequestSchema>,
) {
  // Asks transitionsOf and not the bare table, so that a ticket with a standing invoice can't be
  // cancelled.
  if (!transitionsOf(records, ticket).includes(status)) {
    throw conflict('Servis kaydı bu duruma geçirilemez.');
  }
  // Finds the movements by the ticket's id, which addPart has set as their reference. The part
  // records stay, so a cancelled ticket still shows what was used.
  if (status === 'CANCELLED') reverseMovementsOf(records, ticket.id);
  // Written before the update, while the ticket at hand still has the status it is leaving.
  records.serviceEvents.create({ ticketId: ticket.id, fromStatus: ticket.status, toStatus: status, note });
  return records.serviceTickets.update(ticket.id, { status });
}

/** Puts a part into the repair. One of the company's own goods leaves the stock at once. */
export function addPart(
  records: CompanyRecords,
  ticket: Stored<Ticket>,
  request: z.output<typeof addServicePartRequestSchema>,
) {
  const refusal = partsRefusal(records, ticket);
  if (refusal) throw conflict(refusal);
  const { productId, quantity } = request;
  // Goods leave from the main warehouse. If there is none, the part is added without a movement.
  const warehouseId = records.warehouses.all().find(({ isMain }) => isMain)?.id;
  // Only a product of type STOCKED moves stock. A part that is merely described, or a product of
  // another type, is just recorded with its price.
  const isStocked = productId && records.products.get(productId).type === 'STOCKED';
  // The movement is made first because the part keeps its id for later removal. If it fails, no
  // part is recorded.
  const movement =
    isStocked && warehouseId
      ? moveStock(records, {
          type: 'MANUAL_OUT',
          documentDate: turkishDay(now()),
          description: `Servis kaydı ${ticket.ticketNumber}`,
          referenceType: 'SERVICE_TICKET',
          referenceId: ticket.id,
          lines: [{ productId, quantity, warehouseId, direction: 'OUT' }],
        })
      : undefined;
  return records.serviceParts.create({ ...request, ticketId: ticket.id, movementId: movement?.id });
}

/** Takes a part out of the repair again, and back into the stock. */
export function removePart(records: CompanyRecords, ticket: Stored<Ticket>, partId: string) {
  const part = records.serviceParts.get(partId);
  // A part of another ticket is answered like one that doesn't exist, so a path can't reach across
  // tickets.
  if (part.ticketId !== ticket.id) throw notFound();
  const refusal = partsRefusal(records, ticket);
  if (refusal) throw conflict(refusal);
  const movement = records.stockMovements.find(part.movementId ?? '');
  // Only the movement of this part is undone; the other parts stay out of the stock.
  if (movement) reverseMovement(records, movement);
  return records.serviceParts.delete(partId);
}

/** Invoices the parts and the labour of a ticket to its account, once. */
export function invoiceTicket(records: CompanyRecords, ticket: Stored<Ticket>) {
  const { id, currentAccountId, status, ticketNumber, deviceName, laborAmount } = ticket;
  // The checks run before anything is written. The status needn't be delivered: an open ticket can
  // be invoiced too, and its parts are locked from then on.
  if (status === 'CANCELLED') throw conflict('İptal edilen servis kaydı faturalanamaz.');
  if (invoiceOf(records, ticket)) throw conflict('Bu servis kaydı zaten faturalandı.');
  if (!currentAccountId) throw conflict('Cari hesabı olmayan servis kaydı faturalanamaz.');
  // An invoice needs something to charge, either labour or at least one part with a price.
  if (totalOf(records, ticket) === 0) throw conflict('Faturalanacak parça veya işçilik yok.');

  // Labour is one line at 20 percent tax and is left out when it is 0. Parts bring their own tax
  // rate.
  const labor = { description: 'Servis işçiliği', quantity: '1', unitPrice: laborAmount, taxRate: '20' };
  const lines = [
    ...records.serviceParts.with('ticketId', id).map(({ productId, ...part }) => ({
      productId,
      unitId: productId ? records.products.get(productId).baseUnitId : undefined,
      description: part.description,
      quantity: part.quantity,
      unitPrice: part.unitPrice,
      taxRate: part.taxRate,
    })),
    ...(Number(laborAmount) > 0 ? [labor] : []),
  ];
  const request = checked(createTradeDocumentRequestSchema, {
    kind: 'SALES_INVOICE',
    currentAccountId,
    documentDate: turkishDay(now()),
    notes: `Servis kaydı ${ticketNumber} · ${deviceName}`,
    lines: lines.map((line) => ({
      ...line,
      unitPrice: priceFor(records, currentAccountId, Number(line.unitPrice)),
    })),
  });
  const invoice = createDocument(records, request);
  // The parts left the stock with the repair: an invoice without a warehouse moves none.
  postDocument(records, records.tradeDocuments.update(invoice.id, { warehouseId: undefined }));
  // Linked only after posting, so a failure before this leaves the ticket without the new invoice.
  // The id of an earlier, cancelled invoice is replaced.
  records.serviceTickets.update(id, { tradeDocumentId: invoice.id });
  return { tradeDocumentId: invoice.id };
}
