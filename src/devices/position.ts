import { Accuracy, getCurrentPositionAsync, requestForegroundPermissionsAsync } from 'expo-location';
import { type Position, toPosition } from './position-record';

export { POSITION_REFUSED, type Position } from './position-record';

/** Asks where the device is, for this one time; null when the user doesn't allow it. */
export async function readPosition(): Promise<Position | null> {
  const { granted } = await requestForegroundPermissionsAsync();
  if (!granted) return null;
  return toPosition((await getCurrentPositionAsync({ accuracy: Accuracy.High })).coords);
}
