/** What the browser does in another way than the device; `platform.web.ts` holds its answers. */

import type { ScrollViewProps, TextProps, ViewStyle } from '@/design-system';

/** How far a surface floats above what lies under it. */
export const shadowStyle = (elevation: number): ViewStyle => ({ elevation });

/** Dragging the content puts the keyboard away. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'on-drag';

/** Whether animations can run beside the app's logic. */
export const nativeAnimations: boolean = true;

/** The system's own arrow leads back from a screen that lies on another. */
export const drawsBackArrow: boolean = true;

/** Pulling a list refreshes it. */
export const pullsToRefresh: boolean = true;

/** Keeps a number on one line, drawn smaller where the room is short. */
export const shrinkToFit: Pick<TextProps, 'adjustsFontSizeToFit' | 'numberOfLines'> = {
  adjustsFontSizeToFit: true,
  numberOfLines: 1,
};
