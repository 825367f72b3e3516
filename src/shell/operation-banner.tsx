/*
 * Follows the shared operation status, which lives outside React, and shows a floating banner for
 * as long as an operation is active.
 */
import { useSyncExternalStore } from 'react';
import { ActivityIndicator, StyleSheet, useAccent } from '@/design-system';
import { getOperationStatus, subscribeOperationStatus, theme } from '@/ui';
import { FloatingBanner } from './floating-banner';

/** Tells at the top of every screen that a save or another action runs. */
export function OperationBanner() {
  const { active, label } = useSyncExternalStore(
    subscribeOperationStatus,
    getOperationStatus,
    getOperationStatus,
  );
  const { fill } = useAccent();
  // The return comes after all hooks, since React needs the same ones at every drawing.
  if (!active) return null;
  return (
    <FloatingBanner
      role="progressbar"
      aria-label="Yükleniyor"
      mark={<ActivityIndicator />}
      title="Yükleniyor"
      text={label}
      level={40}
      style={[styles.card, { borderLeftColor: fill }]}
    />
  );
}

/**
 * The left edge gets its width here and its colour while drawing, as the accent can change.
 */
const styles = StyleSheet.create({
  card: {
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderLeftWidth: 4,
    borderWidth: 1,
    elevation: 8,
  },
});
