import { TextField, type TextFieldProps } from './text-field';

type DigitsFieldProps = Omit<TextFieldProps, 'onChange' | 'inputMode'> & {
  onChange: (digits: string) => void;
  maxDigits?: number;
};

/** A text of digits, such as a tax number, a year or the code of a main account. */
export const DigitsField = ({ onChange, maxDigits, ...field }: DigitsFieldProps) => (
  <TextField
    {...field}
    inputMode="numeric"
    onChange={(text) => onChange(text.replace(/\D/g, '').slice(0, maxDigits))}
  />
);
