import { type ScrollViewProps, shadow, type ViewStyle } from '@/design-system';

export const raised = (elevation: number): ViewStyle => ({
  boxShadow: elevation > 1 ? shadow.lg : shadow.sm,
});

/** The browser scrolls a field into view as it takes the focus, and must not take the focus away for it. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'none';

export const nativeAnimations = false;
