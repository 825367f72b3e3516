import { NavigationRouteContext } from 'expo-router/react-navigation';
import { useContext, useLayoutEffect, useSyncExternalStore } from 'react';
import { getOfflineCacheScope, onQueryCacheCleared, useIsScreenFocused } from '@/data';
import { AccessibilityInfo, getPressCount } from '@/design-system';
import { createEmitter } from '@/lib';

export type ScreenMessage = {
  tone: 'error' | 'success';
  text: string;
  /** In which company it was done: the user may have gone on to another one. */
  companyId?: string;
  toldAt: number;
};

/** Longer for a text that takes longer to read. */
const successMs = ({ text }: ScreenMessage) => Math.max(6000, 80 * text.length);

let message: ScreenMessage | null = null;
/** The screen that shows the message, and how much had been pressed by the time it was told. */
let home: string | undefined;
let pressCount = 0;
const changed = createEmitter();

function tell(next: ScreenMessage | null): void {
  if (next === message) return;
  message = next;
  home = undefined;
  pressCount = getPressCount();
  changed.emit();
}

export const getScreenMessage = () => message;

function tellOf(tone: ScreenMessage['tone'], text: string, scope: string | null): void {
  const [userId, , companyId] = scope?.split(':') ?? [];
  const now = getOfflineCacheScope();
  // What one user has done is nothing to the next one.
  if (userId && now && !now.startsWith(`${userId}:`)) return;
  if (tone === 'success') AccessibilityInfo.announceForAccessibility(text);
  tell({ tone, text, companyId, toldAt: Date.now() });
}

/**
 * Says for a few seconds what the user's last action has done: on the screen in front, or on the one
 * that the action leads to, but on none that the user opens next. `scope` is where it was done.
 */
export const showSuccess = (text: string, scope = getOfflineCacheScope()): void =>
  tellOf('success', text, scope);

/** Says on the screen in front what is wrong, until the next action or until the user leaves or closes it. */
export const showError = (text: string, scope = getOfflineCacheScope()): void => tellOf('error', text, scope);

/** What the last action came to is of no interest any more. */
export const clearMessage = (): void => tell(null);

/** Takes an error back that is still shown, as its cause is gone. */
export function dropError(text: string): void {
  if (message?.tone === 'error' && message.text === text) clearMessage();
}

// Another user, or another company.
onQueryCacheCleared(clearMessage);

/** Whether there is something to say, for what floats over the screens. */
export const useHasScreenMessage = () =>
  useSyncExternalStore(changed.subscribe, getScreenMessage, getScreenMessage) !== null;

/** What the screen around the caller has to say: nothing while another one is in front. */
export function useScreenMessage(): ScreenMessage | null {
  const isFocused = useIsScreenFocused();
  const screenKey = useContext(NavigationRouteContext)?.key;
  const told = useSyncExternalStore(changed.subscribe, getScreenMessage, getScreenMessage);
  const shown = isFocused ? told : null;

  // Ahead of the drawing: what belongs to another screen or time must not flash up.
  useLayoutEffect(() => {
    if (!shown) return;
    const isLedHere = shown.tone === 'success' && getPressCount() === pressCount;
    if (!home || isLedHere) home = screenKey;
    if (home !== screenKey) return clearMessage();
    if (shown.tone === 'error') return;
    const left = shown.toldAt + successMs(shown) - Date.now();
    if (left <= 0) return clearMessage();
    const timer = setTimeout(clearMessage, left);
    return () => clearTimeout(timer);
  }, [shown, screenKey]);

  return shown;
}
