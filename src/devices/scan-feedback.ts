import { deviceStore } from '@/data';
import { Vibration } from '@/design-system';
import errorSound from '../../assets/sounds/error.wav';
import successSound from '../../assets/sounds/success.wav';
import warnSound from '../../assets/sounds/warn.wav';
import { playSound, prepareSound, releaseSound } from './sound';

type FeedbackKind = 'success' | 'warn' | 'error';

const sounds: Record<FeedbackKind, number> = { success: successSound, error: errorSound, warn: warnSound };
const volume = 0.7;

export type FeedbackSwitches = { sound: boolean; vibrate: boolean };

const storageKeys = {
  sound: 'olmarone.inventory.count.sound',
  vibrate: 'olmarone.inventory.count.vibrate',
} as const;

let switches: FeedbackSwitches = { sound: true, vibrate: true };
let switchesLoaded = false;
let soundsReady = false;

const isStoredOn = async (name: keyof FeedbackSwitches) => (await deviceStore.get(storageKeys[name])) !== '0';

/** Reads what the user has switched off on this phone. */
export async function loadFeedbackPreferences(): Promise<FeedbackSwitches> {
  const [sound, vibrate] = await Promise.all([isStoredOn('sound'), isStoredOn('vibrate')]);
  switches = { sound, vibrate };
  switchesLoaded = true;
  return switches;
}

async function set(name: keyof FeedbackSwitches, on: boolean): Promise<void> {
  switches = { ...switches, [name]: on };
  await deviceStore.set({ [storageKeys[name]]: on ? '1' : '0' });
}

export const setSoundEnabled = (on: boolean) => set('sound', on);
export const setVibrateEnabled = (on: boolean) => set('vibrate', on);

/** For screens that scan many codes: only then do scans sound, until `unloadFeedbackSounds`. */
export async function preloadFeedbackSounds(): Promise<void> {
  try {
    for (const file of Object.values(sounds)) prepareSound(file, volume);
    soundsReady = true;
  } catch {
    // The phone still vibrates, and the next call tries again.
  }
}

export async function unloadFeedbackSounds(): Promise<void> {
  soundsReady = false;
  for (const file of Object.values(sounds)) {
    try {
      releaseSound(file);
    } catch {
      // It is forgotten all the same.
    }
  }
}

/** Tells by touch and ear how a scan went, as far as the user wants it. */
export async function playFeedback(kind: FeedbackKind): Promise<void> {
  if (!switchesLoaded) await loadFeedbackPreferences().catch(() => {});
  try {
    if (switches.vibrate) Vibration.vibrate(kind === 'error' ? 80 : 40);
  } catch {
    // A phone without a motor.
  }
  if (switches.sound && soundsReady) await playSound(sounds[kind]).catch(() => {});
}
