/*
 * Checks that a new service ticket needs an account or a customer name, and that a blank name
 * counts as none.
 */
import { createServiceTicketRequestSchema } from './service-tickets';

const message = 'Cari seçin veya müşteri adını yazın.';

test.each([
  ['an account', { currentAccountId: '6f9619ff-8b86-4011-b42d-00c04fc964ff' }, []],
  ['a name', { customerName: 'Ayşe' }, []],
  ['a blank name', { customerName: '  ' }, [{ path: ['customerName'], message }]],
  ['nobody', {}, [{ path: ['customerName'], message }]],
])('the customer of a ticket: %s', (_, customer, issues) => {
  const ticket = { deviceName: 'Matkap', complaint: 'Çalışmıyor', ...customer };
  const found = createServiceTicketRequestSchema.safeParse(ticket).error?.issues ?? [];
  // Zod's issues hold more than this; just the path and the message are compared.
  expect(found.map(({ path, message }) => ({ path, message }))).toEqual(issues);
});
