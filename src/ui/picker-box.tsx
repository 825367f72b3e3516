import { Pressable, Text, View } from '@/design-system';
import { MAX_FONT_SCALE, theme } from './constants';
import { styles } from './styles';
import { FieldMessage } from './text-field';

export type PickerBoxProps = {
  label: string;
  /** The name of what is chosen. */
  chosen: string | undefined;
  /** Shows while nothing is chosen. */
  placeholder: string;
  /** What is read out in place of the placeholder. */
  accessiblePlaceholder?: string;
  error?: string | null;
  required?: boolean;
  disabled?: boolean;
  onPress: () => void;
  /** Receives where the field lies within its parent, so that a screen can scroll to it. */
  onLayoutY?: (y: number) => void;
  testID?: string;
};

/** A field that shows a choice, and opens the sheet in which it is made. */
export function PickerBox({
  label,
  chosen,
  placeholder,
  accessiblePlaceholder = placeholder,
  error,
  required = false,
  disabled = false,
  onPress,
  onLayoutY,
  testID,
}: PickerBoxProps) {
  return (
    <View style={styles.field} onLayout={onLayoutY && (({ nativeEvent }) => onLayoutY(nativeEvent.layout.y))}>
      <Text style={styles.fieldLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {required ? `${label} *` : label}
      </Text>
      <Pressable
        role="button"
        aria-label={`${label}: ${chosen ?? accessiblePlaceholder}`}
        accessibilityHint="Seçenekleri açar"
        disabled={disabled}
        onPress={onPress}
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
          style={[styles.pickerText, chosen === undefined && { color: theme.textDisabled }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {chosen ?? placeholder}
        </Text>
        <Text aria-hidden style={styles.chevron}>
          ▾
        </Text>
      </Pressable>
      <FieldMessage error={error} />
    </View>
  );
}
