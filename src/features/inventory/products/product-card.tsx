/*
 * Lays out a product summary as a card for lists: thumbnail, name, sale price, stock and status.
 * It fetches no product data itself, and the category name has to be handed in by the caller. The
 * status badge takes its text and its tone from two tables with the same keys.
 */
import { PRODUCT_STATUS_LABELS, PRODUCT_TYPE_LABELS } from '@/business/labels';
import { type ProductSummary, useUnitCode } from '@/data';
import { View } from '@/design-system';
import { EnumBadge, joinTexts, kitStyles, money, qty, RecordCard, StatusBadge } from '@/ui';
import { ProductThumbnail } from '../product-panels/product-thumbnail';

type ProductCardProps = { product: ProductSummary; categoryName?: string; onPress: () => void };

/** A product in a list, with what there is of it. */
export function ProductCard({ product, categoryName, onPress }: ProductCardProps) {
  // A falsy stockOnHand is read as stock not being tracked, and then the available and reserved
  // amounts are left out as well.
  const { name, code, type, status, stockOnHand, stockAvailable, stockReserved, defaultSalePrice } = product;
  // The unit is written after the total only; the other two amounts on that line are in the same
  // unit.
  const unitCode = useUnitCode()(product.baseUnitId);
  return (
    <RecordCard
      image={<ProductThumbnail fileAssetId={product.primaryImageFileAssetId} label={name} />}
      title={name}
      amount={defaultSalePrice && money(defaultSalePrice, product.currency)}
      lines={[
        joinTexts(code, PRODUCT_TYPE_LABELS[type], categoryName),
        stockOnHand
          ? joinTexts(
              `Toplam ${qty(stockOnHand, unitCode)}`,
              `Kullanılabilir ${qty(stockAvailable)}`,
              `Rezerve ${qty(stockReserved)}`,
            )
          : 'Stok takibi yapılmıyor',
        <View key="status" style={[kitStyles.row, kitStyles.wrapRow]}>
          <EnumBadge value={status} labels={PRODUCT_STATUS_LABELS} tones={STATUS_TONES} />
          {product.isLowStock && <StatusBadge label="Düşük stok" tone="warning" />}
        </View>,
      ]}
      onPress={onPress}
    />
  );
}

/**
 * Keyed by product status, so a new status needs a tone here as well as a label. The const
 * assertion keeps the tones as literal types instead of plain strings.
 */
const STATUS_TONES = { ACTIVE: 'success', PASSIVE: 'warning', ARCHIVED: 'neutral' } as const;
