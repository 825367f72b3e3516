import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  hearStrayKeys,
  isTyping,
  keepFocusInField,
  Pressable,
  StyleSheet,
  Text,
  TextInput,
  View,
} from '@/design-system';
import type { ScannerDevice } from '@/domain';
import { fontSize, kitStyles, MIN_TOUCH, s, TextButton, theme } from '@/ui';
import { useCodeInput } from './use-code-input';

type HardwareScanInputProps = {
  /** The profile of the scanner. */
  device: ScannerDevice;
  /** Receives each code, cleaned by the profile. */
  onScan: (code: string) => void;
  /** Receives what came of each scan before cleaning, even when no code is in it. */
  onRaw?: (raw: string) => void;
  /** Takes the focus back whenever it is lost. */
  keepFocus?: boolean;
  /** Reads without being seen, whenever the user is in no other field. */
  unseen?: boolean;
  disabled?: boolean;
  testID?: string;
};

const REFOCUS_MS = 250;
/** A changed property must have reached the device's field before the focus does. */
const SETTLE_MS = 50;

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
  const refocus = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [focused, setFocused] = useState(false);
  const [typesByHand, setTypesByHand] = useState(false);
  const { input, endByTab, takeKey, drop } = useCodeInput({ device, onScan, onRaw, typesByHand });
  const keyboardHidden = unseen || (device.hideKeyboard && !typesByHand);

  const focus = () => input.ref.current?.focus();
  const focusIn = (ms: number) => {
    clearTimeout(refocus.current);
    refocus.current = setTimeout(() => {
      const isTakenElsewhere = isTyping() && !input.ref.current?.isFocused();
      if (unseen && isTakenElsewhere) focusIn(REFOCUS_MS);
      else focus();
    }, ms);
  };

  const dropBeginning = useEffectEvent(drop);
  const focusSoon = useEffectEvent(() => focusIn(unseen ? REFOCUS_MS : SETTLE_MS));
  useEffect(() => {
    // The next code must not be joined to one whose end is lost.
    if (disabled) dropBeginning();
    else focusSoon();
    return () => clearTimeout(refocus.current);
  }, [disabled]);

  useEffect(() => (unseen ? keepFocusInField() : undefined), [unseen]);

  const hearKey = useEffectEvent(takeKey);
  useEffect(() => (disabled ? undefined : hearStrayKeys((key) => hearKey(key))), [disabled]);

  const leave = () => {
    setFocused(false);
    if (disabled) return;
    // While the keyboard is hidden, nobody but the scanner types here.
    const isScan = endByTab(keyboardHidden);
    if (keepFocus || (isScan && device.terminator === 'tab')) focusIn(isScan ? SETTLE_MS : REFOCUS_MS);
  };
  const switchKeyboard = () => {
    setTypesByHand(!typesByHand);
    drop();
    // The keyboard comes and goes only with the focus.
    input.ref.current?.blur();
    focusIn(SETTLE_MS);
  };

  const field = (
    <TextInput
      {...input}
      aria-label="Barkod okuma alanı"
      autoCapitalize="none"
      autoFocus
      editable={!disabled}
      // Whoever has the screen read out isn't led here.
      importantForAccessibility={unseen ? 'no' : 'auto'}
      inputMode={keyboardHidden ? 'none' : 'text'}
      onBlur={leave}
      onFocus={() => setFocused(true)}
      placeholder={keyboardHidden ? 'Okutulan kod burada görünür' : 'Kodu yazıp Enter’a basın'}
      placeholderTextColor={theme.textSecondary}
      style={[kitStyles.input, styles.input]}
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
      {device.hideKeyboard && (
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
