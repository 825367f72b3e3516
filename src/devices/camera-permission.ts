/*
 * Reduces the platform's answers about the camera permission to one state. Checking and requesting
 * both go through `stateOf`, so callers can treat their results alike.
 */
import type { PermissionResponse } from 'expo-camera';
import { Linking } from '@/design-system';
import { Camera } from './camera';

/** Denied may be asked for again; blocked only the system's settings can change. */
export type CameraPermissionState = 'granted' | 'undetermined' | 'denied' | 'blocked';

function stateOf({ granted, status, canAskAgain }: PermissionResponse): CameraPermissionState {
  if (granted) return 'granted';
  // Comes before `canAskAgain`, which would otherwise turn a question never asked into a denial.
  if (status === 'undetermined') return 'undetermined';
  return canAskAgain ? 'denied' : 'blocked';
}

export const cameraAdapter = {
  getPermission: async () => stateOf(await Camera.getCameraPermissionsAsync()),
  requestPermission: async () => stateOf(await Camera.requestCameraPermissionsAsync()),
  openSettings: () => Linking.openSettings(),
};
