import { Text, TextInput, type TextInputProps, View } from '@/design-system';
import { theme } from '../constants';
import { useSecretInSight } from '../form/drafts';
import { useShownError } from '../form/form-body';
import { kitStyles } from '../styles';
import { useNextField } from './next-field';
import { useTypedScans } from './typed-scans';

export type TextFieldProps = Omit<TextInputProps, 'accessibilityLabel' | 'onChange' | 'onChangeText'> & {
  label: string;
  onChange?: (text: string) => void;
  required?: boolean;
  hint?: string;
  /** For a multiline text that is mostly a few words: it begins low, and grows with them. */
  short?: boolean;
  /** Takes the place of the hint. */
  error?: string | null;
  /** Receives where the field lies within its parent, so that a screen can scroll to it. */
  onLayoutY?: (y: number) => void;
};

export function TextField({
  label,
  required,
  hint,
  error,
  multiline,
  short = false,
  onChange,
  onLayoutY,
  ...input
}: TextFieldProps) {
  const nextField = useNextField({ multiline, editable: input.editable });
  useSecretInSight(input.secureTextEntry === true);
  const typed = useTypedScans({ onChangeText: onChange, ...nextField, ...input });
  return (
    <View
      style={kitStyles.field}
      onLayout={onLayoutY && (({ nativeEvent }) => onLayoutY(nativeEvent.layout.y))}
    >
      <Text style={kitStyles.fieldLabel}>{required ? `${label} *` : label}</Text>
      <TextInput
        aria-label={label}
        autoCapitalize={input.keyboardType === 'email-address' ? 'none' : undefined}
        accessibilityHint={error || hint}
        multiline={multiline}
        placeholderTextColor={theme.textSecondary}
        style={[
          kitStyles.input,
          multiline && (short ? kitStyles.inputGrowing : kitStyles.inputMultiline),
          error ? kitStyles.inputError : null,
          input.editable === false && { opacity: 0.5 },
        ]}
        {...typed}
      />
      <FieldMessage error={error} hint={hint} />
    </View>
  );
}

/** What stands under a field: its error, or else its hint. */
export function FieldMessage({ error, hint }: Pick<TextFieldProps, 'error' | 'hint'>) {
  if (error) return <FieldError message={error} />;
  if (!hint) return null;
  return <Text style={kitStyles.fieldHint}>{hint}</Text>;
}

function FieldError({ message }: { message: string }) {
  const place = useShownError(message);
  return (
    <View ref={place}>
      <Text role="alert" style={kitStyles.fieldError}>
        {message}
      </Text>
    </View>
  );
}
