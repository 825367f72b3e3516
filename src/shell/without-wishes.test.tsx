/*
 * Runs whole screens through the router, signed in against a service with its wishes turned off,
 * and checks which texts and actions they show. A test first looks up or prepares its record
 * through the API client, then opens the page by URL and reads what is rendered. Data is written
 * before the page opens, so that the page loads it.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';
import { actionsOf, press, type } from '@/ui/testing';

/** What the screens are like while the service answers no more than agreed (see `service/wishes.ts`). */
beforeEach(() => startSignedIn({ wishes: false }));

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

type Row = { id: string; status: string; documentNumber: string; tradeDocument?: object | null };
/**
 * Gives the first fitting row, or undefined if there is none; the URL built from it then holds
 * "undefined".
 */
const find = async (path: string, fits: (row: Row) => boolean) =>
  (await apiClient.get<{ items: Row[] }>(path)).items.find(fits);

// The presses run in order: "İptal et" can be found only once "Diğer işlemler" has opened its
// sheet.
test.each([
  [
    'an invoice',
    'trade-documents?kind=SALES_INVOICE',
    '/finance/trade',
    'POSTED',
    ['Diğer işlemler', 'İptal et'],
  ],
  ['a channel order', 'ecommerce/orders', '/ecommerce', 'SHIPPED', ['İade alındı']],
])('says what goes back with %s', async (_, path, screenOf, status, presses) => {
  const record = await find(path, (row) => row.status === status);
  // Only the channel order's row has this status; it gets its invoice before its page is opened.
  if (status === 'SHIPPED') await apiClient.post(`ecommerce/orders/${record?.id}/invoice`);
  open(`${screenOf}/${record?.id}`);
  for (const name of presses) await press(name);
  screen.getByText('Stok ve cari etkileri ters kayıtla geri alınır.');
});

test('takes no payment back that a document may need', async () => {
  const { accounts } = await apiClient.get<{ accounts: { id: string; name: string }[] }>('cash-accounts');
  const till = accounts.find(({ name }) => name === 'Mağaza Kasası');
  const receipt = await find(`cash-accounts/${till?.id}/transactions`, (row) => !!row.tradeDocument);
  open(`/finance/cash/${till?.id}?entry=${receipt?.documentNumber}`);
  // Waits for the entry itself, since the check for a missing button would also pass on a page
  // that is still loading.
  await screen.findByText(/perakende satış$/);
  expect(screen.queryByRole('button', { name: /diğer işlemler|Ters kayıt/ })).toBeNull();
});

test('orders what is short of a product in all its warehouses, and only what the user ticks', async () => {
  open('/finance/purchase-suggestions');
  await press(/^Tedarikçi/);
  type('Cari ara', 'Usta Hırdavat');
  await press(/^Usta Hırdavat/);
  // The count of 0 shows that nothing is ticked beforehand.
  await screen.findByRole('button', { name: 'Sipariş oluştur (0 ürün)' });
  expect(screen.queryByText(/Siparişi verilmiş/)).toBeNull();
  await press(/Ofis Dolabı/, 'checkbox');
  // getByLabelText throws on several matches, so this also proves that ticking one product brings
  // up just one quantity field.
  expect(screen.getByLabelText(/sipariş miktarı$/)).toHaveDisplayValue('11');
});

test('takes parts for an open repair, and gives none back', async () => {
  const ticket = await find('service/tickets', ({ status }) => status === 'RECEIVED');
  const part = { description: 'Dikiş ipi', quantity: '1', unitPrice: '40', taxRate: '20' };
  await apiClient.post(`service/tickets/${ticket?.id}/parts`, part);
  open(`/service/${ticket?.id}`);
  // Adding is still offered while the ticket is open, so the empty list below concerns the part
  // alone.
  await screen.findByRole('button', { name: 'Parça ekle' });
  expect(actionsOf(part.description)).toEqual([]);
});

test.each([
  [
    'a part for a closed repair',
    'service/tickets?status=DELIVERED',
    '/service',
    'Kayıt geçmişi',
    'Parça ekle',
  ],
  ['a transfer’s way back', 'stock-transfers', '/inventory/transfers', 'Kaynak depo', 'Transferi geri al'],
])('doesn’t offer %s', async (_, path, screenOf, text, action) => {
  // Any record will do: where the status matters, the query in the path has already chosen it.
  const record = await find(path, () => true);
  open(`${screenOf}/${record?.id}`);
  await screen.findByText(text);
  expect(screen.queryByRole('button', { name: action })).toBeNull();
});
