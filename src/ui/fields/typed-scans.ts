import { createContext, useContext, useRef } from 'react';
import type { TextInputProps } from '@/design-system';
import { isCode } from '@/lib';

/** Receives what a scanner types into the fields below, as it was typed. */
export const TypedScans = createContext<((typed: string) => void) | null>(null);

/** Scanners need a few milliseconds for a key, and people more than a hundred. */
const MS_PER_KEY = 30;
const SHORTEST_SCAN = 5;
/** Whoever pauses so long begins anew. */
const PAUSE_MS = 200;
/** Some scanners end a code with two keys. */
const SECOND_END_KEY_MS = 100;

type Typing = { before: string; text: string; keys: number; began: number; last: number };

/**
 * Keeps out of a text input what a scanner types into it, where a screen takes scans: its text goes back to what
 * it was, and the end key does nothing.
 */
export function useTypedScans(input: TextInputProps): TextInputProps {
  const receive = useContext(TypedScans);
  const typing = useRef<Typing>(undefined);
  const endedAt = useRef(0);
  if (!receive) return input;

  const takeScan = (mayComeAtOnce: boolean) => {
    const { before = '', text = '', keys = 0, began = 0 } = typing.current ?? {};
    typing.current = undefined;
    // The first key may have replaced a text that was selected.
    const typed = text.startsWith(before) ? text.slice(before.length) : text;
    const isFast = typed.length >= SHORTEST_SCAN && Date.now() - began < typed.length * MS_PER_KEY;
    // People paste words and amounts, which come at once as well.
    const isTyped = keys >= typed.length || (mayComeAtOnce && isCode(typed));
    if (!isFast || !isTyped) return false;
    endedAt.current = Date.now();
    input.onChangeText?.(before);
    receive(typed);
    return true;
  };
  return {
    ...input,
    // The focus stays for the next scan.
    blurOnSubmit: false,
    onChangeText(text) {
      const now = Date.now();
      const last = typing.current;
      typing.current =
        last && now - last.last < PAUSE_MS
          ? { ...last, text, keys: last.keys + 1, last: now }
          : { before: input.value ?? '', text, keys: 1, began: now, last: now };
      input.onChangeText?.(text);
    },
    onSubmitEditing(event) {
      const isSecondEndKey = Date.now() - endedAt.current < SECOND_END_KEY_MS;
      if (!takeScan(true) && !isSecondEndKey) input.onSubmitEditing?.(event);
    },
    onBlur(event) {
      // A scanner may end its codes with a tab.
      takeScan(false);
      input.onBlur?.(event);
    },
  };
}
