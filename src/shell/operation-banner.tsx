import { useSyncExternalStore } from 'react';
import { ActivityIndicator, StyleSheet } from '@/design-system';
import { getOperationStatus, subscribeOperationStatus, theme } from '@/ui';
import { FloatingBanner } from './floating-banner';

/** Tells at the top of every screen that a save or another action runs. */
export function OperationBanner() {
  const { active, label } = useSyncExternalStore(
    subscribeOperationStatus,
    getOperationStatus,
    getOperationStatus,
  );
  if (!active) return null;
  return (
    <FloatingBanner
      role="progressbar"
      aria-label="Yükleniyor"
      mark={<ActivityIndicator color={theme.primary} />}
      title="Yükleniyor"
      text={label}
      level={40}
      style={styles.card}
    />
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderLeftColor: theme.primary,
    borderLeftWidth: 4,
    borderWidth: 1,
    elevation: 8,
  },
});
