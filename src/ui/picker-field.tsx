import { useState } from 'react';
import { Pressable, Text, View } from '@/design-system';
import { MAX_FONT_SCALE, type PickerOption, theme } from './constants';
import { OptionSheet } from './option-sheet';
import { styles } from './styles';
import { FieldMessage } from './text-field';

export type PickerFieldProps = {
  label: string;
  value: string | null | undefined;
  options: readonly PickerOption[];
  /** Receives the chosen value; the empty text clears the choice. */
  onChange: (value: string) => void;
  placeholder?: string;
  error?: string | null;
  required?: boolean;
  searchable?: boolean;
  allowClear?: boolean;
  disabled?: boolean;
  /** Receives where the field lies within its parent, so that a screen can scroll to it. */
  onLayoutY?: (y: number) => void;
  testID?: string;
};

const CLEAR: PickerOption = { value: '', label: 'Seçimi temizle' };

export function PickerField({
  label,
  value,
  options,
  onChange,
  placeholder = 'Seçin',
  error,
  required = false,
  searchable,
  allowClear = false,
  disabled = false,
  onLayoutY,
  testID,
}: PickerFieldProps) {
  const [open, setOpen] = useState(false);
  const current = options.find((option) => option.value === value);
  const shown = current?.label ?? placeholder;
  return (
    <View style={styles.field} onLayout={onLayoutY && (({ nativeEvent }) => onLayoutY(nativeEvent.layout.y))}>
      <Text style={styles.fieldLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {required ? `${label} *` : label}
      </Text>
      <Pressable
        role="button"
        aria-label={`${label}: ${shown}`}
        accessibilityHint="Seçenekleri açar"
        disabled={disabled}
        onPress={() => setOpen(true)}
        style={[
          styles.input,
          styles.pickerButton,
          error ? styles.inputError : null,
          disabled && { opacity: 0.5 },
        ]}
        testID={testID}
      >
        <Text
          numberOfLines={1}
          style={[styles.pickerText, !current && { color: theme.textDisabled }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {shown}
        </Text>
        <Text aria-hidden style={styles.chevron}>
          ▾
        </Text>
      </Pressable>
      <FieldMessage error={error} />
      <OptionSheet
        visible={open}
        title={label}
        options={allowClear ? [CLEAR, ...options] : options}
        selected={value ?? null}
        searchable={searchable ?? options.length > 8}
        onClose={() => setOpen(false)}
        onSelect={(chosen) => {
          onChange(chosen);
          setOpen(false);
        }}
      />
    </View>
  );
}
