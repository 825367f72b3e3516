/*
 * Shows a product card: a summary of stock and prices on top, and below it sections that mostly
 * query their own data by product id. The route loads the record, and everything in the summary
 * comes from that one record. Actions that lead to other screens are built from useWayTo and
 * appear only if it returns a way there; sharing needs none and is present for every product.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Boxes from 'lucide-react-native/icons/boxes';
import Pencil from 'lucide-react-native/icons/pencil';
import Share from 'lucide-react-native/icons/share-2';
import { PRODUCT_STATUS_LABELS, PRODUCT_TYPE_LABELS } from '@/business/labels';
import { inventory, type ProductRecord, useUnitCode } from '@/data';
import { View } from '@/design-system';
import { shareText } from '@/devices/share';
import { PriceHistoryPanel } from '@/features/inventory/product-panels/price-history-panel';
import { ProductFilesPanel } from '@/features/inventory/product-panels/product-files-panel';
import { ProductSuppliersPanel } from '@/features/inventory/product-panels/product-suppliers-panel';
import { ProductThumbnail } from '@/features/inventory/product-panels/product-thumbnail';
import { QuickAdjustPanel } from '@/features/inventory/product-panels/quick-adjust-panel';
import { GeneralSection } from '@/features/inventory/products/general-section';
import { PricesSection } from '@/features/inventory/products/prices-section';
import { LotsSection, SerialsSection } from '@/features/inventory/products/serials-and-lots';
import { MovementsSection, StockSection } from '@/features/inventory/products/stock-section';
import { useMayViewCosts } from '@/features/inventory/products/use-may-view-costs';
import { VariantsSection } from '@/features/inventory/products/variants-section';
import { VatNote } from '@/features/inventory/products/vat-note';
import { useWayTo } from '@/shell/screens/can-open';
import {
  EnumBadge,
  joinTexts,
  KeyValue,
  kitStyles,
  money,
  Panel,
  qty,
  RecordRoute,
  RecordScreen,
  StatusBadge,
  useAction,
} from '@/ui';

export default function ProductDetailScreen() {
  return (
    <RecordRoute read={inventory.products.get}>
      {(product) => <ProductDetail product={product} />}
    </RecordRoute>
  );
}

function ProductDetail({ product }: { product: ProductRecord }) {
  const { id, code, name, type, status, currency, trackInventory } = product;
  // A falsy stockOnHand is shown as a product without stock tracking. The text '0' is truthy in
  // JavaScript, so a tracked product that has run out still shows its zero.
  const { stockOnHand, stockAvailable, stockReserved } = product;
  const typeLabel = PRODUCT_TYPE_LABELS[type];
  // Formatted once, so that the summary and the shared text show the same sale price.
  const price = money(product.defaultSalePrice, currency);
  // Guards the purchase price row in the summary; the sale price is shown to everybody who can
  // open the card.
  const mayViewCosts = useMayViewCosts();
  const wayTo = useWayTo();
  const { run } = useAction();

  // A falsy way makes the matching entry in the actions list falsy too, so the button is left out
  // rather than shown without effect.
  const edit = wayTo(`/inventory/products/${id}/edit`);
  // The movement form reads productId from the address and starts with a line for this product if
  // it is stocked and has a default variant.
  const move = wayTo(`/inventory/movements/new?productId=${id}`);
  // Carries no product id, unlike the movement above, so the transfer form is opened without
  // naming this product.
  const transfer = wayTo('/inventory/transfers/new');
  // Builds three lines of plain text: code with name, type label, sale price. The purchase price
  // is left out, so a user who may view costs does not pass them on by sharing.
  const share = () =>
    run('share', () => shareText([`${code} — ${name}`, typeLabel, `Satış: ${price}`].join('\n')));
  // Placed exactly once: as the next step when the product tracks inventory, otherwise among the
  // ordinary actions. Changing one of the two conditions without the other would show it twice or
  // not at all.
  const moveAction = move && { label: 'Stok hareketi', icon: Boxes, onPress: move };
  // useUnitCode is a hook that returns a function, which is called at once with the base unit. The
  // three stock figures in the summary share the resulting code.
  const unitCode = useUnitCode()(product.baseUnitId);
  return (
    <RecordScreen
      refreshAlso="inv:"
      title={name}
      subtitle={joinTexts(code, typeLabel)}
      badge={
        <View style={kitStyles.row}>
          {product.isLowStock && <StatusBadge label="Kritik stok" tone="warning" />}
          <EnumBadge value={status} labels={PRODUCT_STATUS_LABELS} tones={{ ACTIVE: 'success' }} />
        </View>
      }
      next={trackInventory && moveAction}
      actions={[
        edit && { label: 'Düzenle', icon: Pencil, onPress: edit },
        !trackInventory && moveAction,
        transfer && { label: 'Transfer', icon: ArrowLeftRight, onPress: transfer },
        { label: 'Paylaş', icon: Share, onPress: share },
      ]}
      sections={{
        Genel: (
          <>
            <GeneralSection product={product} />
            <PriceHistoryPanel productId={id} />
          </>
        ),
        'Depo Stokları': (
          <>
            <QuickAdjustPanel product={product} />
            <StockSection productId={id} />
          </>
        ),
        Hareketler: <MovementsSection productId={id} />,
        'Varyant / Barkod': <VariantsSection variants={product.variants} />,
        Fiyatlar: <PricesSection product={product} />,
        Tedarikçiler: <ProductSuppliersPanel productId={id} />,
        Seri: <SerialsSection productId={id} />,
        Lot: <LotsSection productId={id} />,
        Dosyalar: <ProductFilesPanel productId={id} />,
      }}
    >
      <Panel style={kitStyles.row}>
        <ProductThumbnail fileAssetId={product.primaryImageFileAssetId} label={name} />
        <View style={kitStyles.flex}>
          <KeyValue
            label="Toplam stok"
            value={stockOnHand ? qty(stockOnHand, unitCode) : 'Stok takibi yok'}
          />
          <KeyValue label="Kullanılabilir" value={qty(stockAvailable, unitCode)} />
          <KeyValue label="Rezerve" value={qty(stockReserved, unitCode)} />
          <KeyValue label="Satış fiyatı" value={price} emphasize />
          {mayViewCosts && (
            <KeyValue label="Alış fiyatı" value={money(product.defaultPurchasePrice, currency)} />
          )}
          <VatNote />
        </View>
      </Panel>
    </RecordScreen>
  );
}
