import { type ComponentRef, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from '@/design-system';
import { normalizeScan, type ScannerDevice } from '@/domain';
import { plainLetters } from '@/lib';
import { fontSize, kit, MIN_TOUCH, s, TextButton, theme } from '@/ui';
import { createScanReader } from './scan-reader';

type HardwareScanInputProps = {
  /** The profile of the scanner. */
  device: ScannerDevice;
  /** Receives each code, cleaned by the profile. */
  onScan: (code: string) => void;
  /** Receives what came of each scan before cleaning, even when no code is in it. */
  onRaw?: (raw: string) => void;
  /** Takes the focus back whenever it is lost. */
  keepFocus?: boolean;
  /** Reads without being seen, behind a question to the user. */
  unseen?: boolean;
  disabled?: boolean;
  testID?: string;
};

const REFOCUS_MS = 250;
/** A changed property must have reached the device's field before the focus does. */
const SETTLE_MS = 50;
const SHORTEST_PAUSE_MS = 40;
/** Some scanners end a code with two keys. */
const SECOND_END_KEY_MS = 100;

/** The field into which a scanner types its codes as if it were a keyboard. */
export function HardwareScanInput({
  device,
  onScan,
  onRaw,
  keepFocus = true,
  unseen = false,
  disabled = false,
  testID,
}: HardwareScanInputProps) {
  const { terminator, idleMs, hideKeyboard } = device;
  const input = useRef<ComponentRef<typeof TextInput>>(null);
  const refocus = useRef<ReturnType<typeof setTimeout>>(undefined);
  const endedAt = useRef(0);
  const [reader] = useState(createScanReader);
  const [text, setText] = useState('');
  const [focused, setFocused] = useState(false);
  const [typesByHand, setTypesByHand] = useState(false);
  const keyboardHidden = unseen || (hideKeyboard && !typesByHand);

  const focus = () => input.current?.focus();
  const focusIn = (ms: number) => {
    clearTimeout(refocus.current);
    refocus.current = setTimeout(focus, ms);
  };

  const take = (raw: string) => {
    setText(reader.pending);
    const isSecondEndKey = !raw.trim() && Date.now() - endedAt.current < SECOND_END_KEY_MS;
    endedAt.current = Date.now();
    if (isSecondEndKey) return;
    onRaw?.(raw);
    // No code has Turkish letters, but a keyboard set to Turkish types "i" as "ı", and capitals make it "İ".
    const code = plainLetters(normalizeScan(raw, device) ?? '');
    if (code) onScan(code);
  };
  const read = (typed: string) => {
    const scans = reader.read(typed, terminator);
    setText(reader.pending);
    for (const scan of scans) take(scan);
  };

  const endByPause = useEffectEvent(() => take(reader.end()));
  const endsByPause = terminator === 'none' && !typesByHand;
  useEffect(() => {
    if (!endsByPause || !text) return;
    const pause = setTimeout(endByPause, Math.max(SHORTEST_PAUSE_MS, idleMs));
    return () => clearTimeout(pause);
  }, [endsByPause, text, idleMs]);

  const drop = () => {
    reader.end();
    setText('');
  };
  const dropBeginning = useEffectEvent(drop);
  const focusSoon = useEffectEvent(() => focusIn(SETTLE_MS));
  useEffect(() => {
    // The next code must not be joined to one whose end is lost.
    if (disabled) dropBeginning();
    else focusSoon();
    return () => clearTimeout(refocus.current);
  }, [disabled]);

  const leave = () => {
    setFocused(false);
    if (disabled) return;
    // A tab moves the focus instead of arriving as text, also where the profile expects another end key.
    // While the keyboard is hidden, nobody but the scanner types here.
    const isScan = reader.pending !== '' && (terminator === 'tab' || keyboardHidden);
    if (isScan) take(reader.end());
    if (keepFocus || (isScan && terminator === 'tab')) focusIn(isScan ? SETTLE_MS : REFOCUS_MS);
  };
  const switchKeyboard = () => {
    setTypesByHand(!typesByHand);
    drop();
    // The keyboard comes and goes only with the focus.
    input.current?.blur();
    focusIn(SETTLE_MS);
  };

  const field = (
    <TextInput
      ref={input}
      aria-label="Barkod okuma alanı"
      autoCapitalize="none"
      autoCorrect={false}
      autoFocus
      blurOnSubmit={false}
      editable={!disabled}
      inputMode={keyboardHidden ? 'none' : 'text'}
      onBlur={leave}
      onChangeText={read}
      onFocus={() => setFocused(true)}
      onSubmitEditing={() => take(reader.end())}
      placeholder={keyboardHidden ? 'Okutulan kod burada görünür' : 'Kodu yazıp Enter’a basın'}
      placeholderTextColor={theme.textSecondary}
      returnKeyType="search"
      spellCheck={false}
      style={[kit.input, styles.input]}
      value={text}
    />
  );
  if (unseen) return <View style={styles.unseen}>{field}</View>;
  return (
    <View style={styles.host} testID={testID}>
      <View style={[styles.frame, focused && styles.frameReady]}>
        <Pressable role="button" aria-label="Okuma alanını etkinleştir" onPress={focus} style={styles.status}>
          <Text style={[styles.statusText, focused && styles.statusReady]}>
            {focused
              ? `● ${device.name} hazır — tetiğe basın veya okutun`
              : 'Okuyucuyu etkinleştirmek için buraya dokunun'}
          </Text>
        </Pressable>
        {field}
      </View>
      {hideKeyboard && (
        <TextButton
          label={typesByHand ? 'Klavyeyi kapat (okuyucuyla devam)' : 'Klavyeyle yaz'}
          onPress={switchKeyboard}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  host: { gap: s.xs },
  frame: {
    borderColor: theme.border,
    borderRadius: 16,
    borderStyle: 'dashed',
    borderWidth: 2,
    padding: s.md,
    paddingTop: 0,
  },
  frameReady: { borderColor: theme.success, borderStyle: 'solid' },
  status: { justifyContent: 'center', minHeight: MIN_TOUCH },
  statusText: { color: theme.textSecondary, fontSize: fontSize.sm, fontWeight: 600 },
  statusReady: { color: theme.successStrong },
  // Android gives the focus only to what has a size.
  unseen: { height: 1, opacity: 0, overflow: 'hidden', position: 'absolute', width: 1 },
  input: { fontVariant: ['tabular-nums'] },
});
