/*
 * Draws the answer to a price check from a single product object: name and codes, the gross price
 * in large type, then price lists and stock by warehouse. It fetches nothing and keeps no state.
 * Sections without data leave out their titles, and whatever the caller passes as children goes
 * below them in the same panel.
 */
import type { ReactNode } from 'react';
import type { PriceCheckProduct } from '@/data';
import { px, StyleSheet, Text, typography } from '@/design-system';
import { formatLabelPrice } from '@/domain';
import {
  fontSize,
  joinTexts,
  KeyValue,
  kitStyles,
  Muted,
  Panel,
  percent,
  qty,
  SectionTitle,
  theme,
} from '@/ui';

type PriceCheckPanelProps = { product: PriceCheckProduct; children: ReactNode };

/** What somebody at the shelf asks about a product: its prices, and where it lies. */
export function PriceCheckPanel({ product, children }: PriceCheckPanelProps) {
  const { name, code, barcode, brandName, unitCode, currency, salePrice, taxRate, priceLists, stock } =
    product;
  // A product without a price gets this text both on screen and in the spoken label, so the large
  // line is never blank.
  const gross = formatLabelPrice(product.salePriceGross, currency) || 'Fiyat yok';
  // A price list shows its quantity only above 1: a minimum of 6 gives “Proje ve Otel (6+ ADET)”,
  // a minimum of 1 just the name. List id and minimum together form the key, as one list may hold
  // several quantity steps.
  return (
    <Panel testID="price-check-result">
      <Text role="heading" style={styles.name}>
        {name}
      </Text>
      <Muted>{joinTexts(code, barcode, brandName)}</Muted>
      <Text aria-label={`KDV dahil fiyat ${gross}`} style={styles.price} testID="price-check-gross">
        {gross}
        <Text style={styles.unit}>{` / ${unitCode}`}</Text>
      </Text>
      {salePrice && (
        <Muted>{`KDV hariç ${formatLabelPrice(salePrice, currency)} · KDV ${percent(taxRate)}`}</Muted>
      )}
      {priceLists.length > 0 && <SectionTitle>Fiyat listeleri</SectionTitle>}
      {priceLists.map((list) => (
        <KeyValue
          key={`${list.id} ${list.minQuantity}`}
          label={
            Number(list.minQuantity) > 1
              ? `${list.name} (${qty(list.minQuantity)}+ ${list.unitCode})`
              : list.name
          }
          value={formatLabelPrice(list.priceGross, list.currency)}
        />
      ))}
      {stock && <SectionTitle>{`Stok: ${qty(stock.available, unitCode)}`}</SectionTitle>}
      {stock?.warehouses.map((warehouse) => (
        <KeyValue key={warehouse.id} label={warehouse.name} value={qty(warehouse.available)} />
      ))}
      {children}
    </Panel>
  );
}

/**
 * Digits of equal width keep the price from shifting sideways when another product replaces it.
 */
const styles = StyleSheet.create({
  name: { ...kitStyles.strong, fontSize: fontSize.lg },
  price: {
    color: theme.textPrimary,
    fontSize: px(typography.size.xxl),
    fontVariant: ['tabular-nums'],
    fontWeight: 800,
  },
  unit: { color: theme.textSecondary, fontSize: fontSize.base, fontWeight: 600 },
});
