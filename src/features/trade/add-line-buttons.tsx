/*
 * Offers the two ways to add a line to a trade document: picking products, or starting a blank
 * line for something not in the catalogue.
 */
import { addLine, newLineKey, type UpdateLines } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { useCompanyModules } from '@/data';
import { Button, ButtonRow } from '@/ui';
import { emptyLine, type TradeLineDraft } from './trade-lines';

type AddLineButtonsProps = {
  /** Where the goods are taken from. */
  warehouseId?: string;
  /**
   * Picked products go back to the caller, whereas a blank line is added here directly through
   * updateLines, with a new key on each press so that lines stay distinct.
   */
  onPick: (pick: ProductPick) => void;
  updateLines: UpdateLines<TradeLineDraft>;
};

export function AddLineButtons({ warehouseId, onPick, updateLines }: AddLineButtonsProps) {
  // Companies without the inventory module get the blank line alone.
  const hasProducts = useCompanyModules().inventory;
  return (
    <ButtonRow>
      {hasProducts && (
        <ProductButton
          label="Ürün ekle / barkod"
          title="Belgeye ürün ekle"
          stockedOnly={false}
          many
          warehouseId={warehouseId}
          onPick={onPick}
        />
      )}
      <Button
        label="Serbest satır"
        variant="secondary"
        onPress={() => updateLines(addLine({ ...emptyLine, key: newLineKey() }))}
      />
    </ButtonRow>
  );
}
