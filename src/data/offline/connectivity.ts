import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { createEmitter } from '@/lib';
import { type Reachability, watchReachability } from './reachability';

export type ConnectivityState = {
  online: boolean;
  /** When the connection last came back; null before it ever was away. */
  restoredAt: number | null;
};

const atStart: ConnectivityState = { online: true, restoredAt: null };

const changed = createEmitter();
const resumed = createEmitter();
let state = atStart;
let watching = false;

export const getConnectivity = () => state;

export function setOnline(online: boolean, at = Date.now()): void {
  if (online === state.online) return;
  state = { online, restoredAt: online ? at : state.restoredAt };
  changed.emit();
  if (online) resumed.emit();
}

export function resetConnectivity(): void {
  state = atStart;
  changed.emit();
}

let reading: Reachability = {};
/** Whether the service has answered over the connection there is. */
let answered = false;

/**
 * An undetermined reading counts as online: a request will tell. Some networks block the device's own
 * check of the internet, so an answer from the service outweighs it.
 */
function judge(): void {
  const { connected, internetReachable } = reading;
  setOnline(connected !== false && (internetReachable !== false || answered));
}

export function noteAnswer(): void {
  if (answered || reading.connected === false) return;
  answered = true;
  judge();
}

function watch(): void {
  if (watching) return;
  watching = true;
  watchReachability((next) => {
    reading = next;
    if (!next.connected) answered = false;
    judge();
  });
  let previous = AppState.currentState;
  AppState.addEventListener('change', (next) => {
    const cameToFront = previous !== 'active' && next === 'active';
    previous = next;
    if (cameToFront && state.online) resumed.emit();
  });
}

export function subscribeConnectivity(listener: () => void): () => void {
  watch();
  return changed.subscribe(listener);
}

export const useConnectivity = () =>
  useSyncExternalStore(subscribeConnectivity, getConnectivity, getConnectivity);

/** Calls `listener` when the connection comes back, and when the app comes to the front while online. */
export function onResume(listener: () => void): () => void {
  watch();
  return resumed.subscribe(listener);
}
