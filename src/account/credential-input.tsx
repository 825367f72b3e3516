import { TextInput, type TextInputProps } from '@/design-system';
import { kitStyles, theme, useNextField } from '@/ui';

/** A field that its placeholder names, for what the device's password store fills in. */
export function CredentialInput(props: TextInputProps & { placeholder: string }) {
  const nextField = useNextField();
  return (
    <TextInput
      aria-label={props.placeholder}
      autoCapitalize="none"
      autoCorrect={false}
      placeholderTextColor={theme.textSecondary}
      style={kitStyles.input}
      {...nextField}
      {...props}
    />
  );
}
