/*
 * Draws the first alert of the shared queue as a modal and nothing when the queue is empty. Each
 * answer takes that alert out, which brings up the next one.
 */
import { useSyncExternalStore } from 'react';
import { Button, type ButtonVariant, Modal, StyleSheet, Text, View } from '@/design-system';
import { s } from '../constants';
import { kitStyles } from '../styles';
import { closeAlert, getCurrentAlert, subscribeAlerts } from './alert-queue';

/** Draws the alerts that the browser has no dialog for. */
export function AlertHost() {
  // The snapshot is the queue's first entry itself, so an alert added behind it causes no new
  // render.
  const alert = useSyncExternalStore(subscribeAlerts, getCurrentAlert, getCurrentAlert);
  if (!alert) return null;

  const { title, message, buttons, options } = alert;
  // The alert leaves the queue before its handler runs, so a handler that throws can't leave the
  // dialog standing.
  const close = (answer?: () => void) => {
    closeAlert(alert);
    answer?.();
  };
  // Unless `cancelable` is set, a close request does nothing and one of the buttons must be
  // pressed.
  const dismiss = () => {
    if (options?.cancelable) close(options.onDismiss);
  };
  return (
    <Modal transparent animationType="fade" aria-label={title} onRequestClose={dismiss}>
      <View style={styles.backdrop}>
        <View style={[kitStyles.panel, styles.dialog]}>
          <Text role="heading" style={kitStyles.sectionTitle}>
            {title}
          </Text>
          {message ? <Text style={kitStyles.body}>{message}</Text> : null}
          <View style={styles.buttons}>
            {buttons.map(({ text = '', style = 'default', onPress }) => (
              <Button key={text} label={text} variant={variants[style]} onPress={() => close(onPress)} />
            ))}
          </View>
        </View>
      </View>
    </Modal>
  );
}

/**
 * Keyed by the button styles of React Native's alerts; a button without one counts as `default`.
 */
const variants: Record<'default' | 'cancel' | 'destructive', ButtonVariant> = {
  default: 'primary',
  cancel: 'secondary',
  destructive: 'danger',
};

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: s.xl,
    backgroundColor: 'rgba(15,23,42,0.45)',
  },
  dialog: { width: '100%', maxWidth: 420 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: s.sm, marginTop: s.sm },
});
