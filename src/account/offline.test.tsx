/*
 * Runs the whole app against a test service to follow writes made without a connection: waiting,
 * sent, refused, deleted and sent again. The tests switch the connection off, queue writes, arm a
 * failure and reconnect, then read the outcome off the screens. An armed failure hits one request,
 * so it has to be set before the request that it is meant for, and again for the next.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { deviceStore, type OutboxOperation, sendOrQueue, setOutboxScope } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { createCurrentAccountRequestSchema } from '@/domain';
import { press } from '@/ui/testing';

/**
 * Queues instead of sending while the connection is off. The label is the text by which the tests
 * find the write on the screen.
 */
const add = (name: string) =>
  sendOrQueue({
    label: `Yeni cari: ${name}`,
    path: 'current-accounts',
    body: { name },
    changes: [],
    schema: createCurrentAccountRequestSchema,
  });

test('what was written without a connection is seen, sent, refused and sent again', async () => {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/offline' });
  await screen.findByText('Bekleyen işlem yok');
  await act(async () => {
    setConnected(false);
    await add('Ada Kafe');
    await add('Bal Kafe');
    await add('Can Kafe');
  });
  // Deleting the third of the three leaves two, without a connection.
  await press('Yeni cari: Can Kafe sil');
  expect(screen.getByText('Bekleyen işlemler (2)')).toBeVisible();
  expect(screen.queryByText('Yeni cari: Can Kafe')).toBeNull();
  expect(screen.getByLabelText('Şimdi gönder')).toBeDisabled();

  // Armed before reconnecting, because that alone starts the sending. The one refusal hits Ada
  // Kafe, the oldest; Bal Kafe goes through, so one of two is left.
  service.fail({ outcome: 422, on: /^POST current-accounts/ });
  await act(async () => setConnected(true));
  await screen.findByText('Bekleyen işlemler (1)');
  expect(screen.getByText('Yeni cari: Ada Kafe')).toBeVisible();
  expect(screen.getByText('Hata')).toBeVisible();

  // The first refusal is used up. This one makes the retry of all count 0 sent and 1 failed, and
  // the single retry after it succeeds.
  service.fail({ outcome: 422, on: /^POST current-accounts/ });
  fireEvent.press(screen.getByLabelText('Hepsini yeniden gönder'));
  await screen.findByText('Uyarı: 0 işlem gönderildi, 1 işlem hata verdi.');
  fireEvent.press(screen.getByLabelText(/tekrar dene$/i));
  await screen.findByText('Başarılı: 1 işlem gönderildi.');
  expect(screen.getByText('Bekleyen işlem yok')).toBeVisible();
});

test('a refusal is told on every screen until the user has seen it', async () => {
  const { service } = await startSignedIn();
  const { getPathname } = renderRouter('./src/app', { initialUrl: '/profile' });
  await screen.findByLabelText('Telefon');
  await act(async () => {
    setConnected(false);
    await add('Ada Kafe');
  });
  service.fail({ outcome: 422, on: /^POST current-accounts/ });
  await act(async () => setConnected(true));
  await screen.findByText('1 kayıt gönderilemedi');
  expect(screen.getByText(/^Yeni cari: Ada Kafe: /)).toBeVisible();

  // Opening the list counts as having seen the refusal: the notice goes, but the write stays there
  // with its error.
  await press(/Çevrimdışı ve Bekleyen İşlemler/);
  expect(getPathname()).toBe('/offline');
  expect(screen.getByText('Hata')).toBeVisible();
  expect(screen.queryByText('1 kayıt gönderilemedi')).toBeNull();
});

test('what waits in another company is told as well, also to whoever signs out, and that it has arrived', async () => {
  const { service, user, companies } = await startSignedIn();
  // The second company, not the one that the app opens in.
  const { organizationId, companyId = '' } = companies[1] ?? {};
  // The app was ended while the form of this one waited for an answer.
  const write: OutboxOperation = {
    id: 'op-1',
    companyId,
    label: 'Yeni cari: Ada Kafe',
    method: 'POST',
    path: 'current-accounts',
    body: { name: 'Ada Kafe' },
    changes: [],
    createdAt: Date.now(),
    attempts: 0,
    status: 'pending',
    error: null,
    lastTriedAt: null,
    isWithForm: true,
  };
  await deviceStore.set({
    [`kl-outbox:${user.id}:${organizationId}:${companyId}`]: JSON.stringify([write]),
  });
  await setOutboxScope(null);
  // A dropped request is no refusal, so the write goes on waiting and shows “Bekliyor” instead of
  // “Hata”.
  service.fail({ outcome: 'drop', on: /^POST current-accounts/ });
  renderRouter('./src/app', { initialUrl: '/offline' });
  await screen.findByText('Bekleyen işlemler (1)');
  await screen.findByText('Çınar Tasarım A.Ş.');
  expect(screen.getByText('Bekliyor')).toBeVisible();

  act(() => router.push('/menu'));
  const alert = jest.spyOn(Alert, 'alert');
  await press('Çıkış Yap');
  // The second argument of `Alert.alert` is its message, which must count the write of the other
  // company too.
  expect(alert.mock.lastCall?.[1]).toContain(' 1 işlem gönderilmedi; ');

  // Losing and regaining the connection starts another attempt, which no failure meets any more.
  await act(async () => {
    setConnected(false);
    setConnected(true);
  });
  await screen.findByText('Uygulama kapanınca yarım kalan kaydınız gönderildi');
  await press(/Çınar Tasarım A.Ş. · Yeni cari: Ada Kafe/);
  expect(screen.queryByTestId('recovery-bar')).toBeNull();
});
