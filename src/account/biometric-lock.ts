import { deviceStore } from '@/data';
import { showInRecentApps } from '@/devices/recent-apps';

const KEY = 'kelvora:biometric-lock';

/** Whether the phone's holder wants to be checked before the app opens. A choice of the device. */
export const isBiometricLockOn = () =>
  deviceStore.get(KEY).then(
    (stored) => stored === 'on',
    () => false,
  );

export async function setBiometricLock(on: boolean): Promise<void> {
  await (on ? deviceStore.set({ [KEY]: 'on' }) : deviceStore.remove([KEY]));
  await showInRecentApps(!on);
}
