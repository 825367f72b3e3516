/*
 * Opens the balance report by its address and compares the filters on the screen with the query
 * strings that reached the service. The second test signs in as a user without the right to see
 * balances.
 */
import { waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

test('the report follows its filters once they are whole', async () => {
  const { service } = await startSignedIn();
  // Keeps the query string of each report request and drops all other requests, in the order they
  // were sent.
  const asked = () =>
    service.requests.flatMap(({ path }) => path.match(/current-account-balances\?(.*)/)?.[1] ?? []);
  renderRouter('./src/app', { initialUrl: '/current-accounts/balances' });
  await screen.findByText('Net (EUR)');

  await press(/^Filtreler/);
  // Two letters are no whole currency yet. They are shown in capitals but not sent.
  type('Para birimi', 'eu');
  type('Tarih itibarıyla', '2026-0');
  expect(screen.getByLabelText('Para birimi')).toHaveProp('value', 'EU');
  type('Tarih itibarıyla', '');
  type('Para birimi', 'eur');
  await waitFor(() => expect(screen.queryByText('Net (TRY)')).toBeNull());
  screen.getByText(/Nordheim Interiors GmbH$/);
  screen.getByText('Toplam (EUR)');

  await press('Bakiye yönü: Tümü');
  await press('Alacaklı cariler (borcumuz)');
  await screen.findByText('Kritere uyan cari yok.');
  // Exactly three requests: the opening one, one for EUR and one for the direction. The unfinished
  // currency and date left no trace.
  expect(asked()).toEqual([
    'groupBy=NONE&nonZero=true',
    'groupBy=NONE&currency=EUR&nonZero=true',
    'groupBy=NONE&direction=CREDIT&currency=EUR&nonZero=true',
  ]);
});

test('is not for users who may not see balances', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  renderRouter('./src/app', { initialUrl: '/current-accounts/balances' });
  await screen.findByText('Bu ekrana erişim yetkiniz yok');
  // The screen is refused before it asks, so no balance is ever requested for this user.
  expect(service.requests.some(({ path }) => path.includes('balances'))).toBe(false);
});
