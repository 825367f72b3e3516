import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';
import { press } from '@/ui/testing';

/** What the screens are like while the service answers no more than agreed (see `service/wishes.ts`). */
beforeEach(() => startSignedIn({ wishes: false }));

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

type Row = { id: string; status: string; documentNumber: string; tradeDocument?: object | null };
const find = async (path: string, fits: (row: Row) => boolean) =>
  (await apiClient.get<{ items: Row[] }>(path)).items.find(fits);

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
  await screen.findByText(/perakende satış$/);
  expect(screen.queryByRole('button', { name: /diğer işlemler|Ters kayıt/ })).toBeNull();
});
