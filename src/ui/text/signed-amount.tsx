/*
 * Shows an amount of money with a sign and a colour that both follow from `direction`, not from
 * the amount's own sign.
 */
import { StyleSheet, Text } from '@/design-system';
import type { DecimalString } from '@/domain';
import { fontSize, theme } from '../constants';
import { money } from '../format';

type SignedAmountProps = {
  amount: DecimalString | number;
  currency: string;
  /** "IN" is money that comes in; anything else goes out. */
  direction: string;
};

export function SignedAmount({ amount, currency, direction }: SignedAmountProps) {
  // The match is exact: "in" in small letters or an empty text counts as going out, with a minus
  // and the error colour.
  const isIn = direction === 'IN';
  return (
    <Text style={[styles.amount, isIn ? styles.in : styles.out]}>
      {isIn ? '+' : '−'}
      {money(amount, currency)}
    </Text>
  );
}

const styles = StyleSheet.create({
  amount: { fontSize: fontSize.sm, fontVariant: ['tabular-nums'], fontWeight: 700 },
  in: { color: theme.successStrong },
  out: { color: theme.error },
});
