import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { contrastRatioWithWhite } from '@/domain';
import { MIN_TOUCH, s, theme } from '../constants';
import { Chip } from '../lists/chip';
import { kitStyles } from '../styles';
import { TextField } from './text-field';

const SWATCHES = ['#A71930', '#1F4E9C', '#0E6E5C', '#6B3FA0', '#B4510C', '#2B2D31'];
const MIN_CONTRAST = 4.5;

/** Says what is wrong with a text that has to be a colour. */
export const colorFormatError = (text: string): string | null =>
  /^#[\da-f]{6}$/i.test(text) ? null : 'Renk #RRGGBB biçiminde olmalıdır.';

/** Says what is wrong with a colour that white text is to stand on; none at all is right. */
export function colorError(color: string): string | null {
  if (color === '') return null;
  const formatError = colorFormatError(color);
  if (formatError) return formatError;
  const ratio = contrastRatioWithWhite(color);
  return ratio < MIN_CONTRAST
    ? `Beyaz metinle kontrast yetersiz (${ratio.toFixed(1)}:1, en az ${MIN_CONTRAST}:1).`
    : null;
}

type ColorFieldProps = {
  label: string;
  /** As "#RRGGBB"; empty for the app's own colour. */
  value: string;
  onChange: (value: string) => void;
};

/** A colour, chosen among swatches or typed. A form with a `colorError` can't be saved. */
export function ColorField({ label, value, onChange }: ColorFieldProps) {
  const error = colorError(value);
  return (
    <View style={kitStyles.field}>
      <Text style={kitStyles.fieldLabel}>{label}</Text>
      <View role="radiogroup" aria-label={label} style={kitStyles.wrapRow}>
        <Chip label="Varsayılan" selected={value === ''} onPress={() => onChange('')} />
        {SWATCHES.map((color) => (
          <Pressable
            key={color}
            role="radio"
            aria-label={`Renk ${color}`}
            aria-checked={value.toUpperCase() === color}
            onPress={() => onChange(color)}
            style={[styles.swatch, { backgroundColor: color }]}
          >
            {value.toUpperCase() === color && (
              <Text allowFontScaling={false} style={styles.mark}>
                ✓
              </Text>
            )}
          </Pressable>
        ))}
      </View>
      <TextField
        label="Renk kodu (#RRGGBB)"
        autoCapitalize="characters"
        maxLength={7}
        value={value}
        onChange={onChange}
        error={error}
      />
      {value !== '' && !error && (
        <View accessible aria-label="Renk önizlemesi" style={[styles.preview, { backgroundColor: value }]} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  swatch: {
    alignItems: 'center',
    borderRadius: MIN_TOUCH / 2,
    height: MIN_TOUCH,
    justifyContent: 'center',
    width: MIN_TOUCH,
  },
  mark: { color: theme.textOnBrand, fontSize: 18, fontWeight: 700 },
  preview: { borderRadius: s.sm, height: s.md },
});
