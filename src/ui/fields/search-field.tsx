import {
  Pressable,
  type StyleProp,
  Text,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from '@/design-system';
import { MAX_FONT_SCALE, theme } from '../constants';
import { kit } from '../styles';

export type SearchFieldProps = Omit<
  TextInputProps,
  'accessibilityLabel' | 'style' | 'onChange' | 'onChangeText'
> & {
  /** Names the field for accessibility; no label is drawn. */
  label: string;
  value: string;
  onChange: (text: string) => void;
  style?: StyleProp<ViewStyle>;
};

export function SearchField({
  label,
  value,
  onChange,
  placeholder = label,
  style,
  ...input
}: SearchFieldProps) {
  return (
    <View style={[kit.searchBox, style]}>
      <TextInput
        aria-label={label}
        autoCorrect={false}
        maxFontSizeMultiplier={MAX_FONT_SCALE}
        onChangeText={onChange}
        placeholder={placeholder}
        placeholderTextColor={theme.textDisabled}
        returnKeyType="search"
        style={[kit.input, kit.searchInput]}
        value={value}
        {...input}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label="Aramayı temizle"
          hitSlop={4}
          onPress={() => onChange('')}
          style={kit.searchClear}
        >
          <Text aria-hidden allowFontScaling={false} style={kit.searchClearGlyph}>
            ✕
          </Text>
        </Pressable>
      )}
    </View>
  );
}
