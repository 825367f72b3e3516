/*
 * Draws a labelled switch that is pressed as a whole row and spells out its state in words. It
 * keeps no state: a press reports the opposite of `value`, and the row changes once the parent
 * passes that back.
 */
import { Pressable, Text, useAccent, View } from '@/design-system';
import { turkishLowerCase } from '@/lib';
import { theme } from '../constants';
import { kitStyles } from '../styles';

type ToggleProps = {
  label: string;
  /** Null counts as off. */
  value: boolean | null;
  /**
   * Receives true when the value was null, since the press negates it.
   */
  onChange: (value: boolean) => void;
  hint?: string;
  /** Shows the state to somebody who can't change it. */
  disabled?: boolean;
  testID?: string;
};

export function Toggle({ label, value, onChange, hint, disabled = false, testID }: ToggleProps) {
  const { fill } = useAccent();
  // "Kapalı fatura: Açık" would say the opposite.
  const isState = /açık|kapalı/.test(turkishLowerCase(label));
  // "Kapalı fatura" contains "kapalı" and so reads "Evet" or "Hayır". The Turkish lower case
  // matters for capitals: "KAPALI" would otherwise become "kapali" and not match.
  const [on, off] = isState ? ['Evet', 'Hayır'] : ['Açık', 'Kapalı'];
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={value === true}
      aria-disabled={disabled}
      disabled={disabled}
      accessibilityHint={hint}
      onPress={() => onChange(!value)}
      style={kitStyles.toggleRow}
      testID={testID}
    >
      <View style={kitStyles.flex}>
        <Text style={[kitStyles.body, { fontWeight: 600 }]}>{label}</Text>
        {hint ? <Text style={kitStyles.fieldHint}>{hint}</Text> : null}
      </View>
      <View style={[kitStyles.toggleTrack, value && { backgroundColor: fill }, disabled && { opacity: 0.5 }]}>
        <Text
          maxFontSizeMultiplier={1.4}
          style={[kitStyles.toggleText, value && { color: theme.textOnBrand }]}
        >
          {value ? on : off}
        </Text>
      </View>
    </Pressable>
  );
}
