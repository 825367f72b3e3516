import { plainLetters } from '@/lib';
import { TextField, type TextFieldProps } from './text-field';

/**
 * A code, an IBAN, a currency or a plate. None has Turkish letters, but the capital "i" of a Turkish
 * keyboard is "İ".
 */
export const CodeField = ({ onChange, ...field }: TextFieldProps) => (
  <TextField
    autoCapitalize="characters"
    autoCorrect={false}
    {...field}
    onChange={(typed) => onChange?.(plainLetters(typed))}
  />
);
