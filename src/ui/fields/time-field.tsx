import { useState } from 'react';
import { readTypedTime } from '@/lib';
import { TextField, type TextFieldProps } from './text-field';

type TimeFieldProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  value: string;
  /** Receives the time as the service takes it, or what was typed when it is none. */
  onChange: (time: string) => void;
};

/** A time of the day, for which its digits are enough. */
export function TimeField({ value, onChange, onBlur, ...field }: TimeFieldProps) {
  const stored = { value, text: value };
  const [typed, setTyped] = useState(stored);
  if (typed.value !== value) setTyped(stored);
  return (
    <TextField
      keyboardType="numbers-and-punctuation"
      placeholder="17:30"
      maxLength={5}
      {...field}
      value={typed.text}
      onChange={(text) => {
        const time = readTypedTime(text);
        setTyped({ value: time, text });
        onChange(time);
      }}
      onBlur={(event) => {
        // Whoever leaves the field sees how it was read.
        setTyped(stored);
        onBlur?.(event);
      }}
    />
  );
}
