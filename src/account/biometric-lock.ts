import { deviceStore } from '@/data';

const KEY = 'kelvora:biometric-lock';

/** Whether the phone's holder wants to be checked before the app opens. A choice of the device. */
export const isBiometricLockOn = () =>
  deviceStore.get(KEY).then(
    (stored) => stored === 'on',
    () => false,
  );

export const setBiometricLock = (on: boolean) =>
  on ? deviceStore.set({ [KEY]: 'on' }) : deviceStore.remove([KEY]);
