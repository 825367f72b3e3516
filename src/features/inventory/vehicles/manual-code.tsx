/*
 * Takes a typed code, trims it and hands it to onCode, by the button or by the keyboard's done
 * key.
 */
import { useState } from 'react';
import { View } from '@/design-system';
import { Button, CodeField, kit } from '@/ui';

type ManualCodeProps = { disabled: boolean; onCode: (code: string) => void };

/** For a code that neither the camera nor a scanner reads. */
export function ManualCode({ disabled, onCode }: ManualCodeProps) {
  const [typed, setTyped] = useState('');
  const code = typed.trim();
  const add = () => {
    // The done key calls this too, and a disabled button doesn't hold it back.
    if (!code || disabled) return;
    // Emptied before anything is known of the outcome, so the next code can follow at once.
    setTyped('');
    onCode(code);
  };
  return (
    <View style={[kit.row, { alignItems: 'flex-end' }]}>
      <View style={kit.flex}>
        <CodeField
          label="Manuel barkod / QR"
          value={typed}
          onChange={setTyped}
          onSubmitEditing={add}
          returnKeyType="done"
          maxLength={200}
        />
      </View>
      <Button label="Ekle" variant="secondary" disabled={!code || disabled} onPress={add} />
    </View>
  );
}
