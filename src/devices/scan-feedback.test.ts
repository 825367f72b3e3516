/*
 * Walks through the feedback in one long test, because the switches and the readiness of the
 * sounds live in the module and each step builds on the last.
 */
import { createAudioPlayer } from 'expo-audio';
import { Vibration } from '@/design-system';
import {
  loadFeedbackPreferences,
  playFeedback,
  preloadFeedbackSounds,
  setSoundEnabled,
  setVibrateEnabled,
  unloadFeedbackSounds,
} from './scan-feedback';

const vibrate = jest.spyOn(Vibration, 'vibrate');
/**
 * Adds up the plays of all players created so far.
 */
const plays = () =>
  jest.mocked(createAudioPlayer).mock.results.flatMap(({ value }) => value.play.mock.calls).length;

test('a scan is felt, and heard while the sounds are ready, as far as the user wants it', async () => {
  await playFeedback('warn');
  expect([vibrate.mock.calls, plays()]).toEqual([[[40]], 0]);

  await preloadFeedbackSounds();
  await setVibrateEnabled(false);
  await playFeedback('error');
  expect([vibrate.mock.calls.length, plays()]).toEqual([1, 1]);

  await setSoundEnabled(false);
  await setVibrateEnabled(true);
  await playFeedback('error');
  expect([vibrate.mock.lastCall, plays()]).toEqual([[80], 1]);
  expect(await loadFeedbackPreferences()).toEqual({ sound: false, vibrate: true });

  await setSoundEnabled(true);
  // Sound is switched on again, so only the unloading keeps the count at 1.
  await unloadFeedbackSounds();
  await playFeedback('success');
  expect(plays()).toBe(1);
});
