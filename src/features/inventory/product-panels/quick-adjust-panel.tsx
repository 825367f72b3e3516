/*
 * Corrects the stock of one product in one warehouse from a counted quantity. The panel decides
 * whether the product and the user qualify, reads the balances and opens the sheet with them. The
 * sheet picks a warehouse, compares the count with the balance held there and books the signed
 * difference as an incoming or outgoing movement. The count itself is never sent as a quantity; it
 * appears only in the movement's description.
 */
import { useState } from 'react';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import {
  inventory,
  Permission,
  type ProductRecord,
  type ProductStockBalance,
  usePermissions,
  useQuery,
  useUnitCode,
  useWorkPrefs,
} from '@/data';
import { roundHalfUp } from '@/lib';
import { BottomSheet, Button, DecimalField, Muted, PickerField, qty, useLocalAction, useToday } from '@/ui';

type AdjustedProduct = Pick<
  ProductRecord,
  'id' | 'name' | 'baseUnitId' | 'trackInventory' | 'isLotTracked' | 'isSerialTracked' | 'variants'
>;

type QuickAdjustPanelProps = { product: AdjustedProduct };

/** Offers to put right how much there is of a product whose pieces are all alike. */
export function QuickAdjustPanel({ product }: QuickAdjustPanelProps) {
  const { can } = usePermissions();
  const { trackInventory, isLotTracked, isSerialTracked, variants } = product;
  // A bare count can't say which lot, serial number or variant is missing, so a product qualifies
  // only without lots and serials and with at most one variant.
  const isSimple = trackInventory && !isLotTracked && !isSerialTracked && variants.length <= 1;
  const mayAdjust = isSimple && can(Permission.STOCK_MOVEMENT_CREATE);
  // The stock is asked for only when the adjustment is allowed. Without balances the button isn't
  // rendered either, so the sheet can rely on having them.
  const balances = useQuery(mayAdjust ? inventory.products.stock(product.id) : null);
  // The sheet is mounted only while this is true, so each opening starts with an empty count and
  // no chosen warehouse.
  const [isOpen, setOpen] = useState(false);
  if (!balances.data) return null;
  return (
    <>
      <Button label="Hızlı stok düzelt" variant="secondary" onPress={() => setOpen(true)} />
      {isOpen && (
        <QuickAdjustSheet product={product} balances={balances.data} onClose={() => setOpen(false)} />
      )}
    </>
  );
}

type QuickAdjustSheetProps = {
  product: AdjustedProduct;
  balances: readonly ProductStockBalance[];
  onClose: () => void;
};

/** Takes what was counted on the shelf, and books the difference from what should be there. */
function QuickAdjustSheet({ product, balances, onClose }: QuickAdjustSheetProps) {
  const { id: productId, name, baseUnitId } = product;
  const { defaults } = useWorkPrefs();
  // The preferred warehouse from the user's defaults wins over that of the first balance. It stays
  // undefined when there is neither.
  const preferredId = defaults.warehouseId ?? balances[0]?.warehouseId;
  const warehouses = useWarehouseChoices(preferredId);
  const [chosenId, setChosenId] = useState('');
  // Who may not see the warehouses still counts in their own.
  const warehouseId = chosenId || warehouses.usualId || preferredId || '';
  const [counted, setCounted] = useState('');
  const { busy, error, run } = useLocalAction();
  const today = useToday();

  const balance = balances.find((one) => one.warehouseId === warehouseId);
  // A warehouse without a balance counts as holding 0, so counting 5 there books 5 in.
  const current = Number(balance?.quantityOnHand ?? 0);
  // NaN marks a count not yet entered: it is neither above, below nor equal to 0, so no hint
  // shows, and being falsy it keeps the button disabled. Rounding removes floating-point residue:
  // 0.3 counted against 0.1 gives 0.19999999999999998, which becomes 0.2.
  const difference = counted === '' ? Number.NaN : roundHalfUp(Number(counted) - current, 6);

  // The type carries the direction and the quantity has no sign. With 10 in the system and 7
  // counted, the difference is -3, which is sent as MANUAL_OUT with quantity '3'.
  const adjust = () =>
    inventory.movements.create(
      {
        type: difference > 0 ? 'MANUAL_IN' : 'MANUAL_OUT',
        documentDate: today,
        description: `Hızlı stok düzeltme (sistem ${qty(current)}, sayılan ${qty(counted)})`,
        lines: [
          {
            productId,
            productVariantId: balance?.productVariantId,
            warehouseId,
            quantity: String(Math.abs(difference)),
            unitId: baseUnitId,
          },
        ],
      },
      // What was sold meanwhile would otherwise leave the stock a second time.
      inventory.products.stock(productId).key,
    );
  const unit = useUnitCode()(baseUnitId);
  const save = async () => {
    const movement = await run('adjust', adjust, {
      fallback: 'Stok düzeltilemedi.',
      success: `${name}: stok ${qty(counted, unit)} olarak düzeltildi.`,
    });
    // Without a movement in return the sheet stays open and keeps the typed count for another try.
    if (movement) onClose();
  };
  return (
    <BottomSheet
      visible
      title="Hızlı stok düzelt"
      onClose={onClose}
      error={error}
      footer={
        <Button
          label="Düzelt"
          loading={busy !== null}
          disabled={!difference || !warehouseId}
          onPress={save}
        />
      }
    >
      <PickerField label="Depo" options={warehouses.options} value={warehouseId} onChange={setChosenId} />
      <Muted>{`Sistemdeki miktar: ${qty(current, unit)}`}</Muted>
      <DecimalField label="Sayılan miktar" required value={counted} onChange={setCounted} />
      {difference === 0 && <Muted>Fark yok.</Muted>}
      {difference > 0 && <Muted>{`${qty(difference, unit)} giriş fişi oluşacak.`}</Muted>}
      {difference < 0 && <Muted>{`${qty(-difference, unit)} çıkış fişi oluşacak.`}</Muted>}
    </BottomSheet>
  );
}
