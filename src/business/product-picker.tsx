import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { inventory, type ProductRecord, type ProductSummary, useUnitCode } from '@/data';
import { ActivityIndicator, Button } from '@/design-system';
import { useScannerDevices } from '@/devices/scanner-store';
import { hasScanner } from '@/domain';
import {
  BottomSheet,
  IconButton,
  LinkRow,
  ListSearch,
  Muted,
  Notice,
  qty,
  SheetList,
  useLocalAction,
} from '@/ui';
import { defaultVariantOf } from './barcode-resolution';
import { useAvailable } from './use-available';
import { type ProductPick, useBarcodeLookup } from './use-barcode-lookup';
import { useProductSearch } from './use-product-search';

export type ProductPickerProps = {
  visible: boolean;
  title?: string;
  /** Offers only what is kept in stock. */
  stockedOnly: boolean;
  /** Where the goods are taken from: then only what lies there counts as available. */
  warehouseId?: string;
  onClose: () => void;
  /** Receives one pick for each opening at most. */
  onPick: (pick: ProductPick) => void;
};

/** Lets the user search or scan for a product, and choose its variant. */
export function ProductPicker({
  visible,
  title = 'Ürün Seç',
  stockedOnly,
  warehouseId,
  onClose,
  onPick,
}: ProductPickerProps) {
  const [search, setSearch] = useState('');
  const { products, loading, error } = useProductSearch(visible, search, stockedOnly);
  const { active } = useScannerDevices();
  const action = useLocalAction();
  /** The product of which the user is to choose a variant. */
  const [product, setProduct] = useState<ProductRecord | null>(null);

  /** The row that the user last pressed, until it has led to a pick or the picker closes. */
  const pressedId = useRef<string>(undefined);
  const forget = useEffectEvent(() => {
    pressedId.current = undefined;
    setProduct(null);
    action.setError(null);
  });
  useEffect(() => (visible ? () => forget() : undefined), [visible]);

  const pick = (chosen: ProductPick) => {
    pressedId.current = undefined;
    onPick(chosen);
    setSearch('');
    onClose();
  };
  const pickVariant = (of: ProductRecord, variantId: string | undefined) => {
    if (pressedId.current === of.id && variantId) pick({ product: of, variantId });
  };
  const press = async (id: string) => {
    pressedId.current = id;
    const loaded = await action.run(id, () => inventory.products.get(id).fetch(), {
      fallback: 'Ürün açılamadı.',
    });
    if (!loaded || pressedId.current !== id) return;
    if (loaded.hasVariants && loaded.variants.length > 1) setProduct(loaded);
    else pickVariant(loaded, defaultVariantOf(loaded)?.id);
  };

  const lookup = useBarcodeLookup((scanned) => {
    const { code, type } = scanned.product;
    if (stockedOnly && type !== 'STOCKED') action.setError(`${code} stokta tutulan bir ürün değil.`);
    else pick(scanned);
  });
  const scan = () => {
    pressedId.current = undefined;
    lookup.open();
  };

  return (
    <>
      <BottomSheet visible={visible && !product} title={title} onClose={onClose} scroll={false}>
        <ListSearch
          label="Ürün ara"
          placeholder="Ad, kod veya barkod ara"
          value={search}
          onSearch={setSearch}
          // What a scanner types would be lost elsewhere, and its end key press a button.
          autoFocus={hasScanner(active)}
          action={<IconButton label="Barkod tara" icon={ScanBarcode} onPress={scan} />}
        />
        {(error || action.error) && <Notice tone="error">{error ?? action.error}</Notice>}
        <SheetList
          items={products}
          empty={
            loading ? (
              <ActivityIndicator />
            ) : (
              !error && <Muted>{search ? 'Eşleşen ürün yok.' : NO_PRODUCTS}</Muted>
            )
          }
        >
          {(found) => (
            <ProductRow
              product={found}
              warehouseId={warehouseId}
              loading={action.busy === found.id}
              onPress={() => press(found.id)}
            />
          )}
        </SheetList>
      </BottomSheet>
      <BottomSheet visible={product !== null} title="Varyant seçin" onClose={() => setProduct(null)}>
        {product?.variants
          .filter(({ isActive }) => isActive)
          .map(({ id, sku, attributes }) => (
            <LinkRow
              key={id}
              aria-label={`Varyant ${sku}`}
              title={sku}
              subtitle={Object.entries(attributes ?? {})
                .map(([name, value]) => `${name}: ${value}`)
                .join(', ')}
              onPress={() => pickVariant(product, id)}
            />
          ))}
        <Button label="Vazgeç" variant="secondary" onPress={() => setProduct(null)} />
      </BottomSheet>
      {lookup.sheet}
    </>
  );
}

const NO_PRODUCTS = 'Henüz ürün yok. Stok Listesi’nde “+ Yeni” ile ekleyin.';

type ProductRowProps = Pick<ProductPickerProps, 'warehouseId'> & {
  product: ProductSummary;
  loading: boolean;
  onPress: () => void;
};

function ProductRow({ product, warehouseId, loading, onPress }: ProductRowProps) {
  const { id, code, name, stockAvailable, baseUnitId } = product;
  const inStock = useAvailable({ productId: id, total: stockAvailable }, warehouseId);
  const available = qty(inStock, useUnitCode()(baseUnitId));
  return (
    <LinkRow
      aria-label={`${code} ${name}, kullanılabilir ${available}`}
      title={`${code} — ${name}`}
      subtitle={stockAvailable === null ? 'Stok takibi yok' : `Kullanılabilir: ${available}`}
      right={loading && <ActivityIndicator />}
      onPress={onPress}
    />
  );
}
