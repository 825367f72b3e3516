/*
 * Finds a product by text or scan and hands it to the caller with a variant. A pressed row loads
 * the full record; one with several variants swaps the search sheet for a list of them, any other
 * goes on with its default variant. Scans arrive through the lookup sheet or the scan area and
 * meet in `pickScanned`, which turns away what isn't offered. Both ways end in `pick`, which
 * resets the state and then closes the picker or keeps it open for the next scan. The ref `chosen`
 * decides whether a late answer or a repeated press still counts.
 */
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { inventory, type ProductRecord, type ProductSummary, useQuery, useUnitCode } from '@/data';
import { ActivityIndicator, Button } from '@/design-system';
import { ScanQuestionSheet } from '@/devices/barcode-scanner-sheet';
import { ScanArea } from '@/devices/scan-area';
import type { DecimalString } from '@/domain';
import {
  BottomSheet,
  IconButton,
  LinkRow,
  ListSearch,
  Muted,
  Notice,
  qty,
  SheetList,
  useHoldSave,
  useLocalAction,
} from '@/ui';
import { defaultVariantOf } from './barcode-resolution';
import { MissedScans, MissedScansSheet } from './missed-scans';
import { sumIn } from './use-available';
import { type ProductPick, useBarcodeLookup, useProductScans, warnOfPassive } from './use-barcode-lookup';
import { useProductSearch } from './use-product-search';

export type ProductPickerProps = {
  visible: boolean;
  title?: string;
  /** Offers only what is kept in stock. */
  stockedOnly: boolean;
  /** Where the goods are taken from: then only what lies there counts as available. */
  warehouseId?: string;
  /** Stays open for the next scan, where any number of products is added. */
  many?: boolean;
  onClose: () => void;
  /** Receives one pick for each opening at most, unless `many` are scanned. A save waits for what it reads about that. */
  onPick: (pick: ProductPick) => void;
};

/** Lets the user search or scan for a product, and choose its variant. */
export function ProductPicker({
  visible,
  title = 'Ürün Seç',
  stockedOnly,
  warehouseId,
  many = false,
  onClose,
  onPick,
}: ProductPickerProps) {
  const [search, setSearch] = useState('');
  const { products, loading, error } = useProductSearch(visible, search, stockedOnly);
  // Stock by warehouse is read just for the products in the list, and only while the picker is
  // visible. Without a warehouse there is nothing to read, and the figure of the product itself is
  // used.
  const stockRead =
    visible && warehouseId && products.length > 0
      ? inventory.warehouses.stock(
          warehouseId,
          products.map(({ id }) => id),
        )
      : null;
  const stock = useQuery(stockRead).data;
  const action = useLocalAction();
  /** The product of which the user is to choose a variant. */
  const [product, setProduct] = useState<ProductRecord | null>(null);
  /** What has been added last, while the picker stays for the next product. */
  const [added, setAdded] = useState<string | null>(null);

  /** The row that the user last chose, until it has led to a pick or the picker closes. */
  const chosen = useRef<string>(undefined);
  // As an effect event, this sees the latest `action` without being a dependency, so the effect
  // below needn't run again on each render.
  const forget = useEffectEvent(() => {
    chosen.current = undefined;
    setProduct(null);
    setAdded(null);
    action.setError(null);
  });
  // The cleanup runs when the picker is hidden or unmounted. As it clears `chosen`, a product that
  // is still loading then fails the check in `choose` and isn't picked after the closing.
  useEffect(() => (visible ? () => forget() : undefined), [visible]);

  const holdSave = useHoldSave();
  const pick = (picked: ProductPick, staysOpen = false) => {
    // Cleared in a ref, which takes effect at once: a second press before the next render no
    // longer matches in `pickVariant`. State would still show the old value there.
    chosen.current = undefined;
    // The hold is taken as soon as `onPick` has returned, and released when its promise settles,
    // whether that succeeds or fails. A plain return value settles right away.
    void Promise.resolve(onPick(picked)).finally(holdSave());
    setSearch('');
    setProduct(null);
    action.setError(null);
    if (staysOpen) setAdded(`${picked.product.name} eklendi.`);
    else onClose();
  };
  const pickVariant = (of: ProductRecord, variantId: string | undefined) => {
    if (chosen.current === of.id && variantId) pick({ product: of, variantId });
  };
  const choose = async (id: string) => {
    // A later press overwrites this. If A is pressed and then B, the answer for A no longer
    // matches below and is dropped, whichever arrives first.
    chosen.current = id;
    const loaded = await action.run(id, () => inventory.products.get(id).fetch(), {
      fallback: 'Ürün açılamadı.',
    });
    if (!loaded || chosen.current !== id) return;
    // A single variant leaves nothing to ask, so the default one is picked without the second
    // sheet.
    if (loaded.hasVariants && loaded.variants.length > 1) setProduct(loaded);
    else pickVariant(loaded, defaultVariantOf(loaded)?.id);
  };

  // For a warehouse, the rows of the product are added up. The result is undefined until the stock
  // has been read.
  const availableOf = ({ id, stockAvailable }: ProductSummary) =>
    warehouseId ? stock && sumIn(stock.filter(({ productId }) => productId === id)) : stockAvailable;
  /** Answers whether the product is one that may be chosen. */
  const pickScanned = (scanned: ProductPick, staysOpen = false): boolean => {
    const { code, type } = scanned.product;
    // The search asks for stocked products itself, but a scan can find any product, so the type is
    // checked here.
    const isOffered = !stockedOnly || type === 'STOCKED';
    if (isOffered) pick(scanned, staysOpen);
    else action.setError(`${code} stokta tutulan bir ürün değil.`);
    return isOffered;
  };
  const lookup = useBarcodeLookup(pickScanned);
  // Turns the outcome into the message for the scan: success with the product's name if it was
  // picked, otherwise an error.
  const scans = useProductScans((scanned) => {
    const isPicked = pickScanned(scanned, many);
    if (isPicked && !many) warnOfPassive(scanned);
    return { tone: isPicked ? 'success' : 'error', text: scanned.product.name };
  });
  const takeScan = (code: string) => {
    // Where one product is wanted, a scan that comes during the lookup of another is dropped, or
    // both could be picked. With `many`, each one is passed on.
    if (many || !scans.busy) scans.scan(code);
  };
  const close = () => {
    // Missed codes are forgotten only when the user closes the sheet. A pick calls `onClose`
    // directly, so codes missed before it are kept for `MissedScansSheet`, which is made visible
    // once the picker is hidden.
    scans.forgetMissed();
    onClose();
  };
  const scan = () => {
    // Gives up a row that is still loading, so that its answer can't pick a product while the user
    // is scanning another.
    chosen.current = undefined;
    lookup.open();
  };

  return (
    <>
      <BottomSheet visible={visible && !product} title={title} onClose={close} scroll={false}>
        <ScanArea onScan={takeScan}>
          <ListSearch
            label="Ürün ara"
            placeholder="Ad, kod veya barkod ara"
            value={search}
            onSearch={setSearch}
            action={<IconButton label="Barkod tara" icon={ScanBarcode} onPress={scan} />}
          />
          {added && <Notice tone="success">{added}</Notice>}
          <MissedScans {...scans} />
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
                available={availableOf(found)}
                loading={action.busy === found.id}
                onPress={() => choose(found.id)}
              />
            )}
          </SheetList>
        </ScanArea>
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
      {scans.question && <ScanQuestionSheet {...scans.question} onScan={takeScan} />}
      <MissedScansSheet {...scans} title={title} visible={!visible} />
      {lookup.sheet}
    </>
  );
}

const NO_PRODUCTS = 'Henüz ürün yok. Stok Listesi’nde “+ Yeni” ile ekleyin.';

type ProductRowProps = {
  product: ProductSummary;
  /** Undefined until it is known. */
  available: DecimalString | undefined;
  loading: boolean;
  onPress: () => void;
};

/**
 * Whether stock is tracked is read from the product, not from `available`, which is also undefined
 * while warehouse stock loads. An amount of '0' is a string that isn't empty, so a product that
 * has run out still shows its quantity.
 */
function ProductRow({ product, available, loading, onPress }: ProductRowProps) {
  const { code, name, baseUnitId } = product;
  const inStock = qty(available, useUnitCode()(baseUnitId));
  return (
    <LinkRow
      aria-label={`${code} ${name}, kullanılabilir ${inStock}`}
      title={`${code} — ${name}`}
      subtitle={product.stockAvailable ? `Kullanılabilir: ${inStock}` : 'Stok takibi yok'}
      right={loading && <ActivityIndicator />}
      onPress={onPress}
    />
  );
}
