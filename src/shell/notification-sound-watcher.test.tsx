/*
 * Checks when the watcher asks for the unread count and when a rise rings, with fake timers and a
 * replaced AppState. Rings are counted by the play calls on the mocked audio players.
 */
import { act, render } from '@testing-library/react-native';
import { createAudioPlayer } from 'expo-audio';
import { apiClient } from '@/data';
import { AppState, type AppStateStatus } from '@/design-system';
import { playNotificationSound } from '@/devices/notification-sound';
import { NotificationSoundWatcher } from './notification-sound-watcher';

/**
 * Filled once the watcher subscribes; until then it does nothing.
 */
let tell = (_state: AppStateStatus) => {};

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    // The state is set before the listener runs, because the watcher reads it again from AppState
    // when told of a change.
    tell = (state) => {
      AppState.currentState = state;
      listener(state);
    };
    return { remove: () => {} };
  });
});

afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const played = () =>
  jest.mocked(createAudioPlayer).mock.results.flatMap(({ value }) => value.play.mock.calls).length;
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('it rings when the count rises, but not for what came while the app was away', async () => {
  // The 3 only counts, the second 3 is no rise, 5 rings, 2 is a fall and 4 rings again as it is
  // above 2.
  const counts = [3, 3, 5, 2, 4, 9, 10];
  const ask = jest.spyOn(apiClient, 'get').mockImplementation(async () => counts.shift());
  AppState.currentState = 'active';
  render(<NotificationSoundWatcher />);
  const heard = [];
  for (let look = 0; look < 5; look += 1) {
    // The first look starts on mounting, so only its promise has to settle.
    await pass(look === 0 ? 0 : 30_000);
    heard.push(played());
  }
  expect(heard).toEqual([0, 0, 1, 1, 2]);

  act(() => tell('background'));
  await pass(120_000);
  expect(ask).toHaveBeenCalledTimes(5);
  act(() => tell('active'));
  await pass(0);
  // The 9 is a first look again and stays silent; the 10 after it rings.
  expect(played()).toBe(2);
  await pass(30_000);
  expect(played()).toBe(3);
});

test('notifications in one burst ring once, and a silent user hears nothing', async () => {
  // The gap of 2500 ms runs from the last ring that was heard: had the refused one at 2499
  // counted, 2500 would be refused too.
  const rings = [0, 1000, 2499, 2500].map((time) => {
    jest.setSystemTime(Date.UTC(2030, 0, 1) + time);
    return playNotificationSound('kasa');
  });
  expect(rings).toEqual([true, false, false, true]);
  // A year later no gap applies, so the refusal can only come from 'off'.
  jest.setSystemTime(Date.UTC(2031, 0, 1));
  expect(playNotificationSound('off')).toBe(false);
  expect(playNotificationSound('unknown')).toBe(true);
});
