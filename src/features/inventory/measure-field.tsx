import { useState } from 'react';
import { DecimalField, type DecimalFieldProps, NOT_A_NUMBER } from '@/ui';

type MeasureFieldProps = Pick<DecimalFieldProps, 'label' | 'testID'> & {
  value: number;
  /** Receives what was typed; the value that comes of it lies within its limits. */
  onChange: (value: number) => void;
};

/**
 * A number with limits. One that is too high shows cut at once. One that is too low stays as typed
 * until the user leaves the field, as the way to 30 leads over 3.
 */
export function MeasureField({ value, onChange, ...field }: MeasureFieldProps) {
  const [typed, setTyped] = useState<string>();
  const type = (text: string) => {
    setTyped(text);
    if (text && text !== NOT_A_NUMBER) onChange(Number(text));
  };
  return (
    <DecimalField
      {...field}
      value={typed === undefined || Number(typed) > value ? String(value) : typed}
      onChange={type}
      onBlur={() => setTyped(undefined)}
    />
  );
}
