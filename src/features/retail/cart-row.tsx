/*
 * Draws one line of the cart, with its name and amount beside a quantity that two buttons change.
 * The row keeps no count of its own: a press hands the product and a step of -1 or 1 to onChange,
 * and the new quantity comes back in line. The amount is worked out from the line at each drawing,
 * so 3 pieces at 68.20 show 204.60.
 */
import { StyleSheet, Text, View } from '@/design-system';
import { fontSize, IconButton, kitStyles, money, s, theme } from '@/ui';
import { amountOf, type CartLine } from './cart';
import type { RetailProduct } from './retail-api';

type CartRowProps = {
  line: CartLine;
  /** The same for all rows, so that a scan draws one of them and not the whole cart. */
  onChange: (product: RetailProduct, by: number) => void;
};

/** A line of the cart, with its buttons where the thumb is. */
export function CartRow({ line, onChange }: CartRowProps) {
  const { product, quantity } = line;
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {product.name}
        </Text>
        <Text style={styles.amount}>{money(amountOf(line))}</Text>
      </View>
      <View style={styles.stepper}>
        <IconButton label={`${product.name} azalt`} glyph="−" onPress={() => onChange(product, -1)} />
        <Text maxFontSizeMultiplier={1.4} style={styles.quantity}>
          {quantity}
        </Text>
        <IconButton label={`${product.name} artır`} glyph="+" onPress={() => onChange(product, 1)} />
      </View>
    </View>
  );
}

/**
 * Digits of equal width and a least width for the quantity keep the buttons in place when 9
 * becomes 10.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.sm,
    paddingLeft: s.lg,
    paddingRight: s.xs,
    paddingVertical: s.sm,
  },
  texts: { flex: 1, gap: 2 },
  name: { color: theme.textPrimary, fontSize: fontSize.sm },
  amount: { ...kitStyles.strong, fontVariant: ['tabular-nums'] },
  stepper: { alignItems: 'center', flexDirection: 'row' },
  quantity: { ...kitStyles.strong, fontSize: fontSize.md, minWidth: 28, textAlign: 'center' },
});
