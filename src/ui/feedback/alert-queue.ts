import type { Alert, AlertButton, AlertOptions } from 'react-native';
import { createEmitter } from '@/lib';

/** Gives what takes the question back. */
export type ShowAlert = (...alert: Parameters<typeof Alert.alert>) => () => void;

type PendingAlert = {
  title: string;
  message?: string;
  buttons: readonly AlertButton[];
  options?: AlertOptions;
};

let waiting: readonly PendingAlert[] = [];
const changed = createEmitter();

export const subscribeAlerts = changed.subscribe;
/** The dialog to show now; the others wait until it is answered. */
export const getCurrentAlert = (): PendingAlert | undefined => waiting[0];

export function pushAlert(alert: PendingAlert): () => void {
  waiting = [...waiting, alert];
  changed.emit();
  return () => closeAlert(alert);
}

export function closeAlert(alert: PendingAlert): void {
  waiting = waiting.filter((other) => other !== alert);
  changed.emit();
}
