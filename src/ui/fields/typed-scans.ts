import { createContext, useContext, useRef } from 'react';
import type { TextInputProps } from '@/design-system';
import { isValidEan13 } from '@/domain';
import { isCode } from '@/lib';

/** Receives what a scanner types into the fields below, as it was typed. */
export const TypedScans = createContext<((typed: string) => void) | null>(null);

/** Scanners need a few milliseconds for a key, and people mostly more than a hundred. */
const MS_PER_KEY = 30;
const PAUSE_MS = 100;
/** How long a busy phone may hold up the next key of a scan. */
const LONGEST_STALL_MS = 1000;
/** Nobody has the scanner at hand so soon after a key. */
const SHORTEST_REACH_MS = 200;
const SHORTEST_SCAN = 5;
/** Some scanners end a code with two keys. */
const SECOND_END_KEY_MS = 100;

/** What has come as one: in how many changes, how long they took, and whether there was a pause between. */
type Typing = {
  before: string;
  text: string;
  changes: number;
  ms: number;
  last: number;
  hasPaused: boolean;
};

const NOTHING: Typing = { before: '', text: '', changes: 0, ms: 0, last: 0, hasPaused: false };

/** The first key may have replaced a text that was selected. */
const typedIn = ({ before, text }: Typing) => (text.startsWith(before) ? text.slice(before.length) : text);

/** The longest pause after which what has come so far may go on as one scan. */
function longestPause(typing: Typing, isSearch: boolean): number {
  const { length } = typedIn(typing);
  if (typing.changes > 1 && typing.ms < (length - 1) * MS_PER_KEY) return LONGEST_STALL_MS;
  const isFirstKey = length === 1 && typing.before === '';
  if (!isFirstKey) return PAUSE_MS;
  // Its pace can't be told yet. In a search much begins with it, and elsewhere it is rather an amount.
  return isSearch ? LONGEST_STALL_MS : SHORTEST_REACH_MS;
}

/**
 * Keeps out of a text input what a scanner types into it, where a screen takes scans: its text goes back to what
 * it was, and the end key does nothing. Enter in a search takes a whole code however it came there.
 */
export function useTypedScans(input: TextInputProps, isSearch = false): TextInputProps {
  const receive = useContext(TypedScans);
  const typing = useRef<Typing>(undefined);
  const endedAt = useRef(0);
  if (!receive) return input;

  const hand = (typed: string, before: string) => {
    endedAt.current = Date.now();
    input.onChangeText?.(before);
    receive(typed);
  };
  const takeScan = (isEntered: boolean) => {
    const last = typing.current ?? NOTHING;
    typing.current = undefined;
    const typed = typedIn(last);
    const ms = last.ms + Date.now() - last.last;
    const isFast = typed.length >= SHORTEST_SCAN && ms < typed.length * MS_PER_KEY;
    // On a busy phone a scanner's keys come more slowly. After digits they may be the rest of a code that is typed.
    const isCodeAfterWord =
      isEntered && isSearch && isCode(typed) && !/\d/.test(last.before) && ms < typed.length * PAUSE_MS;
    // People paste words and amounts, which come at once as well.
    const isTyped = last.changes >= typed.length || (isEntered && isCode(typed));
    const whole = input.value?.trim() ?? '';
    // A barcode is whole without the first key if that was typed by hand.
    const isAfterKey = last.hasPaused && isValidEan13(typed.slice(1));
    if (isFast && isTyped && isAfterKey) hand(typed.slice(1), last.before + typed.slice(0, 1));
    else if ((isFast && isTyped) || isCodeAfterWord) hand(typed, last.before);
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
      const last = typing.current ?? NOTHING;
      const pause = now - last.last;
      const isPause = pause >= PAUSE_MS;
      const ms = last.ms + (isPause ? MS_PER_KEY : pause);
      typing.current =
        pause < longestPause(last, isSearch)
          ? { ...last, text, changes: last.changes + 1, ms, last: now, hasPaused: last.hasPaused || isPause }
          : { ...NOTHING, before: input.value ?? '', text, changes: 1, last: now };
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
