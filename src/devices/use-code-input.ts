import { type ComponentRef, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { TextInput } from '@/design-system';
import { normalizeScan, type ScannerDevice } from '@/domain';
import { plainLetters } from '@/lib';
import { createScanReader } from './scan-reader';

type CodeInputOptions = {
  /** The profile of the scanner. */
  device: ScannerDevice;
  /** Receives each code, cleaned by the profile. */
  onScan: (code: string) => void;
  /** Receives what came of each scan before cleaning, even when no code is in it. */
  onRaw?: (raw: string) => void;
  /** Whether people type here, who pause within a code. */
  typesByHand: boolean;
};

const SHORTEST_PAUSE_MS = 40;
/** Some scanners end a code with two keys. */
const SECOND_END_KEY_MS = 100;

/** The code in a scan. None has Turkish letters, but a keyboard set to Turkish types "i" as "ı", and capitals make it "İ". */
export const codeIn = (scan: string, device: ScannerDevice) =>
  plainLetters(normalizeScan(scan, device) ?? '');

/** What a text input needs to take code after code: each end key hands one on, and leaves the input empty for the next. */
export function useCodeInput({ device, onScan, onRaw, typesByHand }: CodeInputOptions) {
  const { terminator, idleMs } = device;
  const ref = useRef<ComponentRef<typeof TextInput>>(null);
  const endedAt = useRef(0);
  /** Whether the last key has reached no field, so that the focus tells nothing of the scan. */
  const isStray = useRef(false);
  const [reader] = useState(createScanReader);
  const [text, setText] = useState('');

  const isSecondEndKey = () => Date.now() - endedAt.current < SECOND_END_KEY_MS;
  const take = (raw: string) => {
    setText(reader.pending);
    const isNoScan = !raw.trim() && isSecondEndKey();
    endedAt.current = Date.now();
    if (isNoScan) return;
    onRaw?.(raw);
    const code = codeIn(raw, device);
    if (code) onScan(code);
  };
  const read = (typed: string, stray = false) => {
    isStray.current = stray;
    const scans = reader.read(typed, terminator);
    setText(reader.pending);
    for (const scan of scans) take(scan);
  };
  const end = () => take(reader.end());

  const endByPause = useEffectEvent(end);
  const endsByPause = terminator === 'none' && !typesByHand;
  useEffect(() => {
    if (!endsByPause || !text) return;
    const pause = setTimeout(endByPause, Math.max(SHORTEST_PAUSE_MS, idleMs));
    return () => clearTimeout(pause);
  }, [endsByPause, text, idleMs]);

  return {
    text,
    /** Takes what has been typed as a code. */
    end,
    /**
     * For when the focus is lost: a tab moves it instead of arriving as text, also where the profile expects
     * another end key. Tells whether a scan has ended so.
     */
    endByTab(scannerOnly: boolean) {
      const isScan = reader.pending !== '' && !isStray.current && (terminator === 'tab' || scannerOnly);
      if (isScan) end();
      return isScan;
    },
    /** For a key that has reached no field. Answers whether it belongs to a scan. */
    takeKey(key: string) {
      const isEndKey = key === 'Enter' || (key === 'Tab' && terminator === 'tab');
      if (isEndKey && (reader.pending || isSecondEndKey())) end();
      else if (key.length === 1 && (reader.pending || key !== ' ')) read(reader.pending + key, true);
      else return false;
      return true;
    },
    drop() {
      reader.end();
      setText('');
    },
    input: {
      ref,
      autoCorrect: false,
      // The focus stays for the next code.
      blurOnSubmit: false,
      onChangeText: (typed: string) => read(typed),
      onSubmitEditing: end,
      returnKeyType: 'search',
      spellCheck: false,
      value: text,
    } as const,
  };
}
