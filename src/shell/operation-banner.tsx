import { useSyncExternalStore } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ActivityIndicator, StyleSheet, Text, View } from '@/design-system';
import { getOperationStatus, styles as kit, MAX_FONT_SCALE, s, subscribeOperationStatus, theme } from '@/ui';

/** Tells at the top of every screen that a save or another action runs. */
export function OperationBanner() {
  const { top } = useSafeAreaInsets();
  const { active, label } = useSyncExternalStore(
    subscribeOperationStatus,
    getOperationStatus,
    getOperationStatus,
  );
  if (!active) return null;
  return (
    <View role="progressbar" aria-label="Yükleniyor" style={[styles.card, { top: top + s.sm }]}>
      <ActivityIndicator color={theme.primary} />
      <View style={kit.flex}>
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.strong}>
          Yükleniyor
        </Text>
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.muted}>
          {label}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderLeftColor: theme.primary,
    borderLeftWidth: 4,
    borderRadius: 14,
    borderWidth: 1,
    elevation: 8,
    flexDirection: 'row',
    gap: s.md,
    left: s.lg,
    paddingHorizontal: s.lg,
    paddingVertical: s.md,
    pointerEvents: 'none',
    position: 'absolute',
    right: s.lg,
    zIndex: 40,
  },
});
