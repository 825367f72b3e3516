import { Pressable, Text, View } from '@/design-system';
import { MAX_FONT_SCALE, theme } from './constants';
import { kit } from './styles';
import { FieldMessage } from './text-field';

export type PickerButtonProps = {
  label: string;
  /** The name of what is chosen. */
  valueLabel: string | undefined;
  /** Shows while nothing is chosen. */
  placeholder: string;
  /** What is read out in place of the placeholder. */
  accessibilityPlaceholder?: string;
  error?: string | null;
  required?: boolean;
  disabled?: boolean;
  onPress: () => void;
  /** Receives where the field lies within its parent, so that a screen can scroll to it. */
  onLayoutY?: (y: number) => void;
  testID?: string;
};

/** A field that shows a choice, and opens the sheet in which it is made. */
export function PickerButton({
  label,
  valueLabel,
  placeholder,
  accessibilityPlaceholder = placeholder,
  error,
  required = false,
  disabled = false,
  onPress,
  onLayoutY,
  testID,
}: PickerButtonProps) {
  return (
    <View style={kit.field} onLayout={onLayoutY && (({ nativeEvent }) => onLayoutY(nativeEvent.layout.y))}>
      <Text style={kit.fieldLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {required ? `${label} *` : label}
      </Text>
      <Pressable
        role="button"
        aria-label={`${label}: ${valueLabel ?? accessibilityPlaceholder}`}
        accessibilityHint="Seçenekleri açar"
        disabled={disabled}
        onPress={onPress}
        style={[kit.input, kit.pickerButton, error ? kit.inputError : null, disabled && { opacity: 0.5 }]}
        testID={testID}
      >
        <Text
          numberOfLines={1}
          style={[kit.pickerText, valueLabel === undefined && { color: theme.textDisabled }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {valueLabel ?? placeholder}
        </Text>
        <Text aria-hidden style={kit.chevron}>
          ▾
        </Text>
      </Pressable>
      <FieldMessage error={error} />
    </View>
  );
}
