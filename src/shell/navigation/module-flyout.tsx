/*
 * Opens a modal panel to the right of the rail that lists one section's screens with their
 * descriptions. The caller decides by the `section` it passes whether anything is shown, and
 * `onClose` has to take that section away again. Choosing a screen, pressing beside the panel or
 * using the system's back action all go through `onClose`.
 */
import { useRouter } from 'expo-router';
import {
  iconSize,
  Modal,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useAccent,
  useWindowDimensions,
  View,
} from '@/design-system';
import { fontSize, kitStyles, MIN_TOUCH, s, shadowStyle, theme, useInsets, useReducedMotion } from '@/ui';
import type { MenuSection } from '../menu/menu-section';

/**
 * Shared with `ModuleRail`, which gives its panel this width, so the flyout starts where the rail
 * ends.
 */
export const RAIL_WIDTH = 64;

/**
 * No `section` means closed; there is no separate flag.
 */
type ModuleFlyoutProps = { section?: MenuSection; onClose: () => void };

/** The screens of one module, beside the rail that they were opened from. */
export function ModuleFlyout({ section, onClose }: ModuleFlyoutProps) {
  const router = useRouter();
  const insets = useInsets();
  const window = useWindowDimensions();
  const reducedMotion = useReducedMotion();
  const accent = useAccent();
  // Stands after all the hooks, since React needs the same hooks in the same order whether the
  // flyout is open or closed.
  if (!section) return null;

  const { title, icon: Icon, items } = section;
  // The rail also covers the left inset. The panel takes what remains but leaves at least 32 free
  // on the right to press on: without an inset, a window 360 wide gives 360 - 64 - 32 = 264, and
  // from 396 on it stays at 300.
  const left = RAIL_WIDTH + insets.left;
  return (
    <Modal
      aria-label={title}
      animationType={reducedMotion ? 'none' : 'fade'}
      navigationBarTranslucent
      onRequestClose={onClose}
      statusBarTranslucent
      transparent
    >
      <Pressable role="button" aria-label="Kapat" onPress={onClose} style={[kitStyles.backdrop, { left }]} />
      <Pressable aria-hidden tabIndex={-1} onPress={onClose} style={[styles.railShield, { width: left }]} />
      <View
        aria-modal
        style={[
          styles.panel,
          {
            left,
            paddingTop: insets.top + s.md,
            width: Math.min(300, window.width - left - 32),
          },
        ]}
      >
        <View style={styles.head}>
          <View style={[styles.mark, { backgroundColor: accent.tint }]}>
            <Icon color={accent.fill} size={20} strokeWidth={iconSize.strokeWidth} />
          </View>
          <Text role="heading" style={kitStyles.sheetTitle}>
            {title}
          </Text>
        </View>
        <ScrollView contentContainerStyle={{ paddingBottom: insets.bottom + s.md }}>
          {items.map(({ key, label, description, href }) => (
            <Pressable
              key={key}
              role="button"
              aria-label={`${label}, ${description}`}
              onPress={() => {
                // Closes first, as the modal would otherwise remain over the screen that is pushed
                // next.
                onClose();
                router.push(href);
              }}
              style={({ pressed }) => [styles.item, pressed && { backgroundColor: accent.tint }]}
              testID={`flyout-${key}`}
            >
              <Text style={styles.itemLabel}>{label}</Text>
              <Text numberOfLines={2} style={kitStyles.muted}>
                {description}
              </Text>
            </Pressable>
          ))}
        </ScrollView>
      </View>
    </Modal>
  );
}

/**
 * The backdrop begins at the panel's left edge, so the rail isn't dimmed. `railShield` lies unseen
 * over the rail instead and closes the flyout when pressed there; it is hidden from screen
 * readers, which already have the backdrop's button.
 */
const styles = StyleSheet.create({
  railShield: { bottom: 0, left: 0, position: 'absolute', top: 0 },
  panel: {
    backgroundColor: theme.surface,
    borderBottomRightRadius: 18,
    borderTopRightRadius: 18,
    bottom: 0,
    gap: s.sm,
    position: 'absolute',
    top: 0,
    ...shadowStyle(12),
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: s.md, paddingHorizontal: s.lg },
  mark: {
    alignItems: 'center',
    borderRadius: 11,
    height: 36,
    justifyContent: 'center',
    width: 36,
  },
  item: {
    gap: 2,
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  itemLabel: { color: theme.textPrimary, fontSize: fontSize.base, fontWeight: 600 },
});
