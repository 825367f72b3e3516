import { useEffect, useEffectEvent, useState } from 'react';
import { AppState } from '@/design-system';
import { type CameraPermissionState, cameraAdapter } from './camera-permission';

/**
 * Whether the user lets the camera look, asked for as soon as it is `wanted`. When the user leaves the
 * app, the camera pauses until `resume`; a picker of our own, which Android counts as leaving, is `away`.
 */
export function useCameraAccess(wanted: boolean, away: boolean) {
  const [permission, setPermission] = useState<CameraPermissionState | null>(null);
  const [paused, setPaused] = useState(false);

  const leave = useEffectEvent(() => {
    if (permission === 'granted' && !away) setPaused(true);
  });
  const isGranted = useEffectEvent(() => permission === 'granted');

  useEffect(() => {
    if (!wanted) return;
    let isCurrent = true;
    const take = (state: CameraPermissionState) => {
      if (isCurrent) setPermission(state);
    };
    const read = () => readPermission().then(take, () => take('denied'));
    read();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') leave();
      // The user may come from the system's settings.
      else if (!isGranted()) read();
    });
    return () => {
      isCurrent = false;
      subscription.remove();
    };
  }, [wanted]);

  return {
    permission,
    paused,
    resume: () => setPaused(false),
    askAgain: () => cameraAdapter.requestPermission().then(setPermission, () => {}),
  };
}

async function readPermission(): Promise<CameraPermissionState> {
  const permission = await cameraAdapter.getPermission();
  return permission === 'undetermined' ? cameraAdapter.requestPermission() : permission;
}
