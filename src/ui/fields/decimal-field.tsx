import { useState } from 'react';
import type { DecimalString } from '@/domain';
import { readTypedNumber, toTypedNumber } from '@/lib';
import { TextField, type TextFieldProps } from './text-field';

export type DecimalFieldProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  /** Empty for none. */
  value: DecimalString;
  /** Receives what was typed as the service takes it, or `NOT_A_NUMBER`. */
  onChange: (value: DecimalString) => void;
  /** Whether the number may have a minus. */
  signed?: boolean;
};

/** Stands for a text that can't be read: every contract refuses it, so it never counts as 0 or as none. */
export const NOT_A_NUMBER = 'NaN';

export const BAD_NUMBER = 'Geçerli bir sayı girin.';

/** A number as people type it, with a comma for the decimals and points between the thousands. */
export function DecimalField({ value, onChange, signed = false, error, ...field }: DecimalFieldProps) {
  const [typed, setTyped] = useState({ value, text: toTypedNumber(value) });
  if (typed.value !== value) setTyped({ value, text: toTypedNumber(value) });

  const read = (text: string) => {
    const next = text.trim() && (readTypedNumber(text, { signed }) ?? NOT_A_NUMBER);
    setTyped({ value: next, text });
    onChange(next);
  };
  return (
    <TextField
      keyboardType={signed ? 'numeric' : 'decimal-pad'}
      {...field}
      value={typed.text}
      onChange={read}
      error={error || (value === NOT_A_NUMBER ? BAD_NUMBER : null)}
    />
  );
}
