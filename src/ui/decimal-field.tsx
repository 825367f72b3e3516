import { TextField, type TextFieldProps } from './text-field';
import { readTypedNumber } from './typed-number';

type DecimalFieldProps = TextFieldProps & {
  /** What the user typed, and nothing else: read it with `readTypedNumber` when it is sent. */
  value: string;
  /** Whether the number may have a minus. */
  signed?: boolean;
};

export function DecimalField({ value, signed = false, error, ...field }: DecimalFieldProps) {
  const isUnreadable = value.trim() !== '' && readTypedNumber(value, { signed }) === null;
  return (
    <TextField
      keyboardType={signed ? 'numeric' : 'decimal-pad'}
      {...field}
      value={value}
      error={isUnreadable ? 'Geçerli bir sayı girin.' : error}
    />
  );
}
