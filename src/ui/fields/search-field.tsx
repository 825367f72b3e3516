/*
 * Draws a search box whose text belongs to the parent: typing and the clear button both report
 * through `onChange`, and the box shows what comes back as `value`. The input's handlers pass
 * through `useTypedScans` before they reach it. Focus on opening waits for a signal from the
 * surrounding context.
 */
import { type ComponentRef, useContext, useEffect, useRef } from 'react';
import {
  Keyboard,
  Pressable,
  type StyleProp,
  Text,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from '@/design-system';
import { theme } from '../constants';
import { KeyboardReadyContext } from '../feedback/bottom-sheet';
import { kitStyles } from '../styles';
import { useTypedScans } from './typed-scans';

type SearchFieldProps = Omit<TextInputProps, 'accessibilityLabel' | 'style' | 'onChange' | 'onChangeText'> & {
  /** Names the field for accessibility; no label is drawn. */
  label: string;
  value: string;
  onChange: (text: string) => void;
  /**
   * Applies to the box around the input and its clear button, not to the input.
   */
  style?: StyleProp<ViewStyle>;
};

export function SearchField({
  label,
  value,
  onChange,
  placeholder = label,
  autoFocus = false,
  style,
  ...input
}: SearchFieldProps) {
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const keyboardReady = useContext(KeyboardReadyContext);
  // Focuses by hand because `autoFocus` is taken out of the props and never reaches the input. If
  // the keyboard isn't ready at mount, the effect runs again once the context says it is.
  useEffect(() => {
    if (autoFocus && keyboardReady) field.current?.focus();
  }, [autoFocus, keyboardReady]);
  const typed = useTypedScans(
    {
      value,
      onChangeText: onChange,
      ...input,
      // Must follow the spread of `input`, or a caller's own handler would replace it and the
      // keyboard would stay open. That handler still runs, before the keyboard goes.
      onSubmitEditing(event) {
        input.onSubmitEditing?.(event);
        Keyboard.dismiss();
      },
    },
    true,
  );
  return (
    <View style={[kitStyles.searchBox, style]}>
      <TextInput
        aria-label={label}
        // A keyboard that isn't Turkish would begin "ilhan" with "I", which is another letter.
        autoCapitalize="none"
        autoCorrect={false}
        placeholder={placeholder}
        placeholderTextColor={theme.textSecondary}
        ref={field}
        returnKeyType="search"
        // Whoever comes back for the next search types over the last one.
        selectTextOnFocus
        style={[kitStyles.input, kitStyles.searchInput]}
        {...typed}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label="Aramayı temizle"
          hitSlop={4}
          onPress={() => onChange('')}
          style={kitStyles.searchClear}
        >
          <Text aria-hidden allowFontScaling={false} style={kitStyles.searchClearGlyph}>
            ✕
          </Text>
        </Pressable>
      )}
    </View>
  );
}
