import { TextField, type TextFieldProps } from './text-field';

type SecretFieldProps = Omit<TextFieldProps, 'secureTextEntry'> & {
  /** Whether the service holds one already. Left empty, that one stays. */
  stored?: boolean;
};

/** A password or key that the service keeps and never gives back. */
export const SecretField = ({ stored = false, required, placeholder, ...field }: SecretFieldProps) => (
  <TextField
    {...field}
    required={required && !stored}
    placeholder={stored ? (placeholder ?? '•••••• (kayıtlı)') : undefined}
    secureTextEntry
    autoCapitalize="none"
    autoCorrect={false}
    // Neither the phone nor the browser may fill in the user's own password here.
    importantForAutofill="no"
    autoComplete="new-password"
  />
);
