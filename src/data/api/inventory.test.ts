/*
 * Checks that an inventory API built on a given client sends its requests to that client's base
 * address, with `fetch` replaced by a recorder.
 */
import { ApiClient } from '../http/client';
import { createInventoryApi } from './inventory';

test('all calls go over the client that the object was made for', async () => {
  const sent: string[] = [];
  global.fetch = async (url) => {
    sent.push(`${url}`);
    return Response.json({ success: true, data: [] });
  };
  const api = createInventoryApi(
    new ApiClient({
      baseUrl: 'https://another.test',
      getAccessToken: async () => 'token',
      refreshTokens: async () => 'rejected',
    }),
  );
  // Reads are queries that send nothing until `fetch()` is called, while writes are sent at once.
  // Here 8 reads and 10 writes make the 18 expected below.
  await Promise.all([
    api.units.list().fetch(),
    api.products.get('1').fetch(),
    api.vehicles.get('1').fetch(),
    api.warehouses.list().fetch(),
    api.movements.get('1').fetch(),
    api.priceLists.list().fetch(),
    api.reports.dashboard().fetch(),
    api.imports.list().fetch(),
    api.units.remove('1'),
    api.products.remove('1'),
    api.vehicles.remove('1'),
    api.vehicleStockChecks.submit('1'),
    api.warehouses.remove('1'),
    api.reservations.release('1'),
    api.counts.cancel('1'),
    api.priceLists.update('1', { name: 'Bayi' }),
    api.imports.start('1', { columnMapping: {} }),
    api.productQr.resolve({ code: 'x' }),
  ]);
  // Needed beside the address check, which would also pass if nothing had been sent.
  expect(sent).toHaveLength(18);
  expect(sent.filter((url) => !url.startsWith('https://another.test/'))).toEqual([]);
});
