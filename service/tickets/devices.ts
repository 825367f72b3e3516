/*
 * Gathers the repairs of one device by its serial number and answers with its name, its warranty
 * as of today and a line for each ticket.
 */
import { z } from 'zod';
import { turkishDay, turkishLowerCase } from '@/lib';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { customerNameOf, totalOf, warrantyOn } from './tickets';

const deviceQuerySchema = z.object({ serial: z.string().trim().min(2).max(100) });

/** Every repair of one device, the newest first. */
function deviceHistory({ records, query }: MemberContext) {
  const { serial } = query(deviceQuerySchema);
  // Both sides are lowercased alike, so case makes no difference. Filtering gives a new array, so
  // reversing it leaves the collection in its order.
  const tickets = records.serviceTickets
    .all()
    .filter(({ serialNumber }) => turkishLowerCase(serialNumber ?? '') === turkishLowerCase(serial))
    .reverse();
  // Comes from the newest ticket that states a warranty, which needn't be the newest ticket.
  const warrantyEndDate = tickets.find((ticket) => ticket.warrantyEndDate)?.warrantyEndDate;
  return {
    serialNumber: tickets[0]?.serialNumber ?? serial,
    deviceName: tickets[0]?.deviceName ?? '',
    warranty: warrantyOn(turkishDay(now()), warrantyEndDate),
    warrantyEndDate,
    tickets: tickets.map((ticket) => ({
      id: ticket.id,
      ticketNumber: ticket.ticketNumber,
      status: ticket.status,
      receivedAt: ticket.createdAt,
      customerName: customerNameOf(records, ticket),
      complaint: ticket.complaint,
      total: totalOf(records, ticket).toFixed(2),
    })),
  };
}

export const deviceRoutes = [get('service/devices', requireMember('service.view'), deviceHistory)];
