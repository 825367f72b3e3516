import { useState } from 'react';
import { StyleSheet, View } from '@/design-system';
import { type DecimalString, roundMoney } from '@/domain';
import { readingsOf, readTypedNumber, toTypedNumber } from '@/lib';
import { s } from '../constants';
import { useShownError } from '../form/form-body';
import { Chip } from '../lists/chip';
import { kitStyles } from '../styles';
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
/** What is wrong with an amount that is booked: it has no parts of a kuruş. */
export const centsError = (amount: DecimalString) =>
  roundMoney(Number(amount)) !== Number(amount) && BAD_AMOUNT;

const BARCODE = 'Buraya bir barkod okutuldu. Sayıyı yeniden yazın.';

/** A scanner types wherever the focus is, and no quantity or amount has as many digits as a product's barcode. */
const isBarcode = (text: string) => /^\d{12}/.test(text.trim());

/** A quantity or a measure, with a comma or a point for the decimals. It asks what "1.250" stands for. */
export const DecimalField = (props: DecimalFieldProps) => <NumberField {...props} kind="quantity" />;

/** A percentage or the rate of a currency: "1.250" is one and a quarter. */
export const RateField = (props: DecimalFieldProps) => <NumberField {...props} kind="rate" />;

type AmountFieldProps = DecimalFieldProps & {
  /** The label names it, unless it is lira. */
  currency?: string;
};

/** An amount or a price: "1.250" is one thousand two hundred and fifty. */
export const AmountField = ({ currency, label, ...props }: AmountFieldProps) => (
  <NumberField
    {...props}
    label={currency && currency !== 'TRY' ? `${label} (${currency})` : label}
    kind="amount"
  />
);

type NumberFieldProps = DecimalFieldProps & { kind: 'quantity' | 'rate' | 'amount' };

function NumberField({ value, onChange, onBlur, signed = false, kind, error, ...field }: NumberFieldProps) {
  const isAmount = kind === 'amount';
  const readings = (text: string) => (kind === 'quantity' ? readingsOf(text) : null);
  const stored = { value, text: value === NOT_A_NUMBER ? '' : toTypedNumber(value, { isAmount }) };
  const [typed, setTyped] = useState(stored);
  if (typed.value !== value) setTyped(stored);

  const read = (text: string) => {
    const isUnclear = isBarcode(text) || readings(text);
    const number = isUnclear ? null : readTypedNumber(text, { signed, isAmount });
    const next = text.trim() && (number ?? NOT_A_NUMBER);
    setTyped({ value: next, text });
    onChange(next);
  };
  const isBad = value === NOT_A_NUMBER;
  const meant = isBad && readings(typed.text);
  const unclear = isBad && (isBarcode(typed.text) ? BARCODE : meant && `Hangisi: ${meant.join(' / ')}?`);
  return (
    <View style={styles.field}>
      <TextField
        keyboardType={signed ? 'numeric' : 'decimal-pad'}
        {...field}
        value={typed.text}
        onChange={read}
        onBlur={(event) => {
          // Whoever leaves the field sees how it was read.
          if (!isBad) setTyped(stored);
          onBlur?.(event);
        }}
        error={unclear || error || (isBad && (isAmount ? BAD_AMOUNT : BAD_NUMBER)) || null}
      />
      {unclear && error && <PlaceOf error={error} />}
      {meant && (
        <View style={kitStyles.wrapRow}>
          {meant.map((text) => (
            <Chip key={text} label={text} selected={false} onPress={() => read(text)} />
          ))}
        </View>
      )}
    </View>
  );
}

/** Tells the form where an error belongs that the field says in clearer words. */
const PlaceOf = ({ error }: { error: string }) => <View ref={useShownError(error)} />;

const styles = StyleSheet.create({ field: { gap: s.xs } });
