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
export const BAD_AMOUNT = 'Geçerli bir tutar girin.';
const BARCODE = 'Buraya bir barkod okutuldu. Sayıyı yeniden yazın.';

/** A scanner types wherever the focus is, and no quantity or amount has as many digits as a product's barcode. */
const isBarcode = (text: string) => /^\d{12}/.test(text.trim());

/** A quantity, a rate or a percentage, with a comma or a point for the decimals. Money has its `AmountField`. */
export const DecimalField = (props: DecimalFieldProps) => <NumberField {...props} isAmount={false} />;

/** An amount or a price: "1.250" is one thousand two hundred and fifty. */
export const AmountField = (props: DecimalFieldProps) => <NumberField {...props} isAmount />;

type NumberFieldProps = DecimalFieldProps & { isAmount: boolean };

function NumberField({
  value,
  onChange,
  onBlur,
  signed = false,
  isAmount,
  error,
  ...field
}: NumberFieldProps) {
  const stored = { value, text: value === NOT_A_NUMBER ? '' : toTypedNumber(value, { isAmount }) };
  const [typed, setTyped] = useState(stored);
  if (typed.value !== value) setTyped(stored);

  const read = (text: string) => {
    const number = isBarcode(text) ? null : readTypedNumber(text, { signed, isAmount });
    const next = text.trim() && (number ?? NOT_A_NUMBER);
    setTyped({ value: next, text });
    onChange(next);
  };
  const badNumber = value === NOT_A_NUMBER ? (isAmount ? BAD_AMOUNT : BAD_NUMBER) : null;
  return (
    <TextField
      keyboardType={signed ? 'numeric' : 'decimal-pad'}
      {...field}
      value={typed.text}
      onChange={read}
      onBlur={(event) => {
        // Whoever leaves the field sees how it was read.
        if (value !== NOT_A_NUMBER) setTyped(stored);
        onBlur?.(event);
      }}
      error={value === NOT_A_NUMBER && isBarcode(typed.text) ? BARCODE : error || badNumber}
    />
  );
}
