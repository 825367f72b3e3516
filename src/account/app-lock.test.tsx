/*
 * Runs the real screens against a mocked biometric check, in one long test whose steps build on
 * each other: switching the lock on, starting again, coming back from the background, and starting
 * offline.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { setConnected, startSignedIn } from '@/data/testing';
import { Alert, AppState, type AppStateStatus } from '@/design-system';

/**
 * The answer of the next biometric check; Jest lets a mock factory use an outer variable only if
 * its name starts with `mock`.
 */
let mockIsHolder = true;

jest.mock('expo-local-authentication', () => ({
  hasHardwareAsync: async () => true,
  authenticateAsync: async () => ({ success: mockIsHolder }),
}));

const start = () => renderRouter('./src/app', { initialUrl: '/security' });
const press = (label: string) => act(async () => fireEvent.press(screen.getByLabelText(label)));

afterEach(() => jest.restoreAllMocks());

test('the app opens for the phone’s holder alone, at its start and after a while away', async () => {
  // Set before the app starts, so that the listeners it adds are recorded and `show` can call
  // them.
  const follow = jest.spyOn(AppState, 'addEventListener');
  const show = (state: AppStateStatus) =>
    act(async () => {
      for (const [, listener] of follow.mock.calls) listener(state);
    });

  await startSignedIn();
  start();
  await screen.findByLabelText('Biyometrik Kilit');
  mockIsHolder = false;
  await press('Biyometrik Kilit');
  expect(screen.getByLabelText('Biyometrik Kilit')).not.toBeChecked();
  mockIsHolder = true;
  await press('Biyometrik Kilit');
  expect(screen.getByLabelText('Biyometrik Kilit')).toBeChecked();
  // Unmounting and starting again stands for a restart; the lock has to outlast it.
  screen.unmount();

  mockIsHolder = false;
  start();
  await screen.findByText(/Doğrulama tamamlanamadı/);
  mockIsHolder = true;
  await press('Kilidi aç');
  expect(screen.queryByLabelText('Kilidi aç')).toBeNull();

  mockIsHolder = false;
  // The last two set the phone's clock back meanwhile.
  for (const [minutes, byClock, locked] of [
    [0.5, 0.5, false],
    [5, 5, true],
    [5, 0.5, true],
    [0.5, -60, true],
  ] as const) {
    await show('background');
    // The argument reads the clock through the spy, so each round adds to the one before: 0.5,
    // then 5.5, then 10.5 minutes.
    jest.spyOn(performance, 'now').mockReturnValue(performance.now() + minutes * 60_000);
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + byClock * 60_000);
    await show('active');
    // Five minutes on either count lock the app, and so does a clock set back.
    expect(screen.queryByLabelText('Kilidi aç') !== null).toBe(locked);
    mockIsHolder = true;
    if (locked) await press('Kilidi aç');
    mockIsHolder = false;
  }
  screen.unmount();

  setConnected(false);
  start();
  await screen.findByLabelText('Giriş Yap');
  await act(async () => setConnected(true));
  await screen.findByText(/Doğrulama tamamlanamadı/);
  const alert = jest.spyOn(Alert, 'alert');
  await act(async () => fireEvent.press(screen.getByText('Çıkış yap')));
  // Presses the second button of the alert, which confirms signing out.
  await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  await screen.findByLabelText('Giriş Yap');
});
