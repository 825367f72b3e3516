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

/** An undetermined reading counts as online: a request will tell. */
const isOnline = ({ connected, internetReachable }: Reachability) =>
  connected !== false && internetReachable !== false;

function watch(): void {
  if (watching) return;
  watching = true;
  watchReachability((reading) => setOnline(isOnline(reading)));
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

/** Calls `listener` when the connection comes back, and when the app comes to the front while online. */
export function onResume(listener: () => void): () => void {
  watch();
  return resumed.subscribe(listener);
}
