import { TextField, type TextFieldProps } from './text-field';

/** A number schema of a contract is one. */
type Limits = { minValue: number | null; maxValue: number | null };

export const withinLimits = (value: number, { minValue, maxValue }: Limits) =>
  Math.min(Math.max(value, minValue ?? value), maxValue ?? value);

type WholeNumberFieldProps = Omit<TextFieldProps, 'value' | 'onChange' | 'onBlur'> & {
  /** 0 while the field is empty. */
  value: number;
  onChange: (value: number) => void;
  /** Without them the number may be missing. */
  limits?: Limits;
};

/**
 * A number without decimals. Its limits apply once the user leaves the field, as
 * the way to 30 leads over 3; a form that is saved before that applies them with `withinLimits`.
 */
export function WholeNumberField({ value, onChange, limits, ...field }: WholeNumberFieldProps) {
  return (
    <TextField
      keyboardType="number-pad"
      {...field}
      value={value === 0 ? '' : String(value)}
      onChange={(text) => onChange(Number(text.replace(/\D/g, '')))}
      onBlur={limits && (() => onChange(withinLimits(value, limits)))}
    />
  );
}
