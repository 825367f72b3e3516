/*
 * Draws a labelled switch that keeps no state: a press reports the wanted value, and the switch
 * moves once its owner passes that value back.
 */
import { Pressable, Text, View } from '@/design-system';
import { MAX_FONT_SCALE, theme } from './constants';
import { styles } from './styles';

export type ToggleProps = {
  label: string;
  /** Null counts as off. */
  value: boolean | null;
  /**
   * Gets the opposite of the current value, so null and false both give true.
   */
  onChange: (value: boolean) => void;
  /**
   * Stands below the label and is also given to screen readers as the hint.
   */
  hint?: string;
  testID?: string;
};

export function Toggle({ label, value, onChange, hint, testID }: ToggleProps) {
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={value === true}
      accessibilityHint={hint}
      onPress={() => onChange(!value)}
      style={styles.toggleRow}
      testID={testID}
    >
      <View style={styles.flex}>
        <Text style={[styles.body, { fontWeight: 600 }]} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {label}
        </Text>
        {hint ? <Text style={styles.fieldHint}>{hint}</Text> : null}
      </View>
      <View style={[styles.toggleTrack, value && styles.toggleTrackOn]}>
        <Text allowFontScaling={false} style={[styles.toggleText, value && { color: theme.textOnBrand }]}>
          {value ? 'Açık' : 'Kapalı'}
        </Text>
      </View>
    </Pressable>
  );
}
