import { useState } from 'react';
import { completeTypedDay, formatTypedDay, readTypedDay } from '@/lib';
import { isIsoDate } from '../format';
import { TextField } from './text-field';

/** What every field says of a text that is no date. */
export const BAD_DATE = 'Tarihi YYYY-AA-GG biçiminde girin.';

type DateFieldProps = {
  label: string;
  /** As "YYYY-MM-DD", or as far as it has been typed. */
  value: string;
  onChange: (value: string) => void;
  required?: boolean;
  hint?: string;
  error?: string | null;
  /** The day that an empty field stands for. */
  placeholder?: string;
};

/** A day, typed as its digits alone, or as day, month and year. */
export function DateField({ label, value, onChange, required, hint, error, placeholder }: DateFieldProps) {
  const stored = { value, text: value, signs: 0 };
  const [typed, setTyped] = useState(stored);
  const [isTyping, setTyping] = useState(false);
  if (typed.value !== value) setTyped(stored);

  const read = (text: string) => {
    const isShorter = text.length < typed.text.length;
    // Whoever deletes a digit within the date wants the others where they are.
    const shown = isShorter ? text.replace(/\D+$/, '') : formatTypedDay(text);
    const next = readTypedDay(shown) ?? shown;
    const added = text.slice(typed.text.length).replace(/\d/g, '');
    setTyped({ value: next, text: shown, signs: isShorter ? 0 : typed.signs + added.length });
    onChange(next);
  };
  return (
    <TextField
      label={label}
      required={required}
      hint={hint}
      error={error || (value && !isTyping && !isIsoDate(value) ? BAD_DATE : null)}
      value={typed.text}
      onChange={read}
      onFocus={() => setTyping(true)}
      onBlur={() => {
        setTyping(false);
        const complete = completeTypedDay(value, typed.signs > 1);
        setTyped({ ...stored, value: complete, text: complete });
        if (complete !== value) onChange(complete);
      }}
      placeholder={placeholder || 'YYYY-AA-GG'}
      keyboardType="number-pad"
    />
  );
}
