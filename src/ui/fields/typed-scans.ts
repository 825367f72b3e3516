import { createContext, useContext, useRef } from 'react';
import type { TextInputProps } from '@/design-system';
import { isCode } from '@/lib';

/** Receives what a scanner types into the fields below, as it was typed. */
export const TypedScans = createContext<((typed: string) => void) | null>(null);

/** Scanners need a few milliseconds for a key, and people more than a hundred. */
const MS_PER_KEY = 30;
/** On a busy phone, for a whole code in a search. In other fields cashiers type amounts as quickly as that. */
const MS_PER_KEY_OF_CODE = 100;
const SHORTEST_SCAN = 5;
/** Whoever pauses so long begins anew, unless the phone has stalled within a scan. */
const PAUSE_MS = 200;
const LONGEST_STALL_MS = 1000;
/** Some scanners end a code with two keys. */
const SECOND_END_KEY_MS = 100;

type Typing = { before: string; text: string; keys: number; began: number; last: number };

const NOTHING: Typing = { before: '', text: '', keys: 0, began: 0, last: 0 };

/** The first key may have replaced a text that was selected. */
const typedIn = ({ before, text }: Typing) => (text.startsWith(before) ? text.slice(before.length) : text);

/**
 * Keeps out of a text input what a scanner types into it, where a screen takes scans: its text goes back to what
 * it was, and the end key does nothing. Enter in a search takes a whole code however it came there.
 */
export function useTypedScans(input: TextInputProps, isSearch = false): TextInputProps {
  const receive = useContext(TypedScans);
  const typing = useRef<Typing>(undefined);
  const endedAt = useRef(0);
  if (!receive) return input;

  /** Whether a pause may be the phone's, within a scan. What looks typed by hand, or is one digit, is rather an amount. */
  const mayStall = (typing: Typing) => {
    const { length } = typedIn(typing);
    const isByKeys = length > 1 && typing.keys >= length;
    return isSearch || (isByKeys && typing.last - typing.began < length * MS_PER_KEY);
  };
  const hand = (typed: string, before: string) => {
    endedAt.current = Date.now();
    input.onChangeText?.(before);
    receive(typed);
  };
  const takeScan = (isEntered: boolean) => {
    const last = typing.current ?? NOTHING;
    typing.current = undefined;
    const typed = typedIn(last);
    const msPerKey = isSearch && isEntered && isCode(typed) ? MS_PER_KEY_OF_CODE : MS_PER_KEY;
    const isFast = typed.length >= SHORTEST_SCAN && Date.now() - last.began < typed.length * msPerKey;
    // People paste words and amounts, which come at once as well.
    const isTyped = last.keys >= typed.length || (isEntered && isCode(typed));
    const whole = input.value?.trim() ?? '';
    if (isFast && isTyped) hand(typed, last.before);
    else if (isEntered && isSearch && isCode(whole)) hand(whole, '');
    else return false;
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
        last && now - last.last < (mayStall(last) ? LONGEST_STALL_MS : PAUSE_MS)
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
