import { useContext, useSyncExternalStore } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { AccessibilityInfo, Keyboard, useWindowDimensions } from '@/design-system';
import { createEmitter } from '@/lib';
import { READING_WIDTH, s } from './constants';

const NONE = { top: 0, right: 0, bottom: 0, left: 0 };

/** The room that the system's bars and the camera take at the edges. */
export const useInsets = () => useContext(SafeAreaInsetsContext) ?? NONE;

function followKeyboard(listener: () => void): () => void {
  const events = ['keyboardDidShow', 'keyboardDidHide'] as const;
  const subscriptions = events.map((event) => Keyboard.addListener(event, listener));
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}

const hasKeyboard = () => Keyboard.isVisible();

/** Whether the keyboard takes its part of the window. */
export const useKeyboardOpen = () => useSyncExternalStore(followKeyboard, hasKeyboard, hasKeyboard);

/** The room that the system's bar takes at the lower edge: none while the keyboard lies over it. */
export function useBottomInset(): number {
  const { bottom } = useInsets();
  return useKeyboardOpen() ? 0 : bottom;
}

/** What scrolling content leaves free at its end, so that its last row isn't under the system's bar. */
export const useContentEnd = () => ({ paddingBottom: Math.max(2 * s.xl, useBottomInset() + s.lg) });

/** How far the content's column stands off the window's edges: not at all on a phone. */
export const useColumnMargin = () => Math.max(0, (useWindowDimensions().width - READING_WIDTH) / 2);

/** Whether the window has room for two columns, as a tablet's. */
export const useWideWindow = () => useWindowDimensions().width >= READING_WIDTH;

/** About what a line of two short texts side by side needs, in points at the usual text size. */
const TWO_ABREAST = 280;

/** Whether texts are so large for the window that what stands side by side otherwise needs lines of its own. */
export function useLargeText(): boolean {
  const { width, fontScale } = useWindowDimensions();
  return width / fontScale < TWO_ABREAST;
}

let reducedMotion = false;
const motionChanged = createEmitter();
function setReducedMotion(answer: boolean) {
  reducedMotion = answer;
  motionChanged.emit();
}
// Asked before the first sheet opens: one whose animation changes while it does so gets a second window.
AccessibilityInfo.isReduceMotionEnabled().then(setReducedMotion, () => {});
AccessibilityInfo.addEventListener('reduceMotionChanged', setReducedMotion);

const isMotionReduced = () => reducedMotion;

/** Whether the system asks for less motion; false until it has answered. */
export const useReducedMotion = () =>
  useSyncExternalStore(motionChanged.subscribe, isMotionReduced, isMotionReduced);
