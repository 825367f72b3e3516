import { type ScrollViewProps, shadow, type TextProps, type ViewStyle } from '@/design-system';

export const shadowStyle = (elevation: number): ViewStyle => ({
  boxShadow: elevation > 1 ? shadow.lg : shadow.sm,
});

/** The browser scrolls a field into view as it takes the focus, and must not take the focus away for it. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'none';

export const nativeAnimations = false;

export const drawsBackArrow = false;

/** A button does; what would hear the pull turns an inverted list upside down. */
export const pullsToRefresh = false;

/** The browser would cut the number off, and a number that wraps is still whole. */
export const shrinkToFit: Pick<TextProps, 'adjustsFontSizeToFit' | 'numberOfLines'> = {};
