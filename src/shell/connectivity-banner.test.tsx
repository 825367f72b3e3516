/*
 * Drives the banner through one loss and return of the connection under fake time, inside the
 * frame that it shares the screen with. One write goes into the queue while offline, and the clock
 * is then moved by just as long as each notice stays, so every check sees the state right after a
 * change.
 */
import { act } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { sendOrQueue } from '@/data';
import { setConnected, startSignedIn, useFakeTime } from '@/data/testing';
import { createCurrentAccountRequestSchema } from '@/domain';
import { ConnectivityBanner } from './connectivity-banner';
import { OfflineFrame } from './offline-bar';

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

afterEach(() => jest.useRealTimers());

test('the banner tells of a write that waits, of the missing connection and of its return', async () => {
  await startSignedIn();
  useFakeTime();
  const index = () => (
    <OfflineFrame>
      <ConnectivityBanner />
    </OfflineFrame>
  );
  renderRouter({ index });
  await wait(0);
  expect(screen.queryByRole('alert')).toBeNull();

  await act(async () => {
    setConnected(false);
    await sendOrQueue({
      label: 'Yeni cari: Ada Kafe',
      path: 'current-accounts',
      body: { name: 'Ada Kafe' },
      changes: [],
      schema: createCurrentAccountRequestSchema,
    });
  });
  expect(screen.getByText(/^Yeni cari: Ada Kafe\. Bağlantı gelince/)).toBeVisible();
  // This is the full time of the queued notice, counted from the write. The sentence checked next
  // isn't one of the banner's own texts, so it shows what is left once the notice has gone.
  await wait(3500);
  expect(screen.getByText('Kayıtlarınız bağlantı gelince gönderilir. 1 işlem bekliyor.')).toBeVisible();

  await act(async () => setConnected(true));
  expect(screen.getByText('Bağlantı geri geldi')).toBeVisible();
  await wait(2500);
  expect(screen.queryByRole('alert')).toBeNull();
});
