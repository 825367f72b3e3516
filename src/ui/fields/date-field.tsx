import { isIsoDate } from '../format';
import { TextField } from './text-field';

/** What every field says of a text that is no date. */
export const BAD_DATE = 'Tarihi YYYY-AA-GG biçiminde girin.';

const length = 'YYYY-AA-GG'.length;

type DateFieldProps = {
  label: string;
  value: string;
  onChange: (value: string) => void;
  required?: boolean;
  hint?: string;
  error?: string | null;
};

/** A date typed as year, month and day. */
export function DateField({ label, value, onChange, required, hint, error }: DateFieldProps) {
  return (
    <TextField
      label={label}
      required={required}
      hint={hint}
      error={error || (value && !isIsoDate(value) ? BAD_DATE : null)}
      value={value}
      onChange={(text) => onChange(text.replace(/[^0-9-]/g, '').slice(0, length))}
      placeholder="YYYY-AA-GG"
      keyboardType="numeric"
    />
  );
}
