/*
 * Draws a search box whose text belongs to the parent, with a button that empties it.
 */
import {
  Pressable,
  type StyleProp,
  Text,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from '@/design-system';
import { MAX_FONT_SCALE, theme } from './constants';
import { styles } from './styles';

/**
 * `style` goes to the box around the input, not to the input itself.
 */
export type SearchFieldProps = Omit<TextInputProps, 'accessibilityLabel' | 'style'> & {
  /** Names the field for accessibility; no label is drawn. */
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  style?: StyleProp<ViewStyle>;
};

/**
 * Without a placeholder the label is shown in the empty field. An empty string is kept as it is,
 * since the default only replaces undefined.
 */
export function SearchField({
  label,
  value,
  onChangeText,
  placeholder = label,
  style,
  ...input
}: SearchFieldProps) {
  // `input` is spread last, so a caller's `returnKeyType` or `autoCorrect` wins over the one set
  // here. The clear button appears for any text, even a single space, and empties the field only
  // once the parent stores the `''` it is given.
  return (
    <View style={[styles.searchBox, style]}>
      <TextInput
        aria-label={label}
        autoCorrect={false}
        maxFontSizeMultiplier={MAX_FONT_SCALE}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={theme.textDisabled}
        returnKeyType="search"
        style={[styles.input, styles.searchInput]}
        value={value}
        {...input}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label="Aramayı temizle"
          hitSlop={4}
          onPress={() => onChangeText('')}
          style={styles.searchClear}
        >
          <Text aria-hidden allowFontScaling={false} style={styles.searchClearGlyph}>
            ✕
          </Text>
        </Pressable>
      )}
    </View>
  );
}
