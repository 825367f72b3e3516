import { Text, TextInput, View } from '@/design-system';
import { Button, kitStyles } from '@/ui';
import { useScannerDevices } from './scanner-store';
import { useCodeInput } from './use-code-input';

type CodeEntryProps = {
  label: string;
  /** What the button does with a code, for those who type it. */
  action: string;
  /** Receives each code, in the order in which they are entered. */
  onCode: (code: string) => void;
  /** Whether a code is being looked up; the next can be entered meanwhile. */
  busy?: boolean;
  /** Begins those of the field and the button: "…-input" and "…-submit". */
  testID?: string;
};

/** A field for one code after the other, typed or scanned: Enter hands it on, and leaves the field ready for the next. */
export function CodeEntry({ label, action, onCode, busy = false, testID }: CodeEntryProps) {
  const { active } = useScannerDevices();
  const { text, input, end, endByTab } = useCodeInput({
    // Who types a code means all of it, however short.
    device: { ...active, minLength: 1 },
    onScan: onCode,
    typesByHand: true,
  });
  const focus = () => input.ref.current?.focus();
  const isEmpty = !text.trim();
  return (
    <View style={kitStyles.field}>
      <Text style={kitStyles.fieldLabel}>{label}</Text>
      <View style={kitStyles.row}>
        <TextInput
          {...input}
          aria-label={label}
          autoCapitalize="characters"
          onBlur={() => {
            if (endByTab(false)) setTimeout(focus);
          }}
          style={[kitStyles.input, kitStyles.flex]}
          testID={testID && `${testID}-input`}
        />
        <Button
          label={action}
          variant="secondary"
          disabled={isEmpty}
          loading={busy && isEmpty}
          onPress={() => {
            focus();
            end();
          }}
          testID={testID && `${testID}-submit`}
        />
      </View>
    </View>
  );
}
