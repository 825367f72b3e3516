import { addLine, changeLine, newLineKey, type UpdateLines } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { inventory, useCompanyModules, useTaxRates, useWorkPrefs } from '@/data';
import type { TradeSide } from '@/domain';
import { Button, ButtonRow } from '@/ui';
import { lineFromProduct, withEffectivePrice } from './line-sources';
import { emptyLine, type TradeLineDraft } from './trade-lines';

type AddLineButtonsProps = {
  side: TradeSide;
  accountId?: string;
  updateLines: UpdateLines<TradeLineDraft>;
};

export function AddLineButtons({ side, accountId, updateLines }: AddLineButtonsProps) {
  const hasProducts = useCompanyModules().inventory;
  const taxRates = useTaxRates().data;
  const { priceLevel } = useWorkPrefs().defaults;

  const add = async (pick: ProductPick) => {
    const picked = lineFromProduct(pick, side, taxRates);
    updateLines(addLine(picked));
    // Without an answer the line keeps the price on the product's card.
    const price = await inventory.priceLists
      .effectivePrice({
        productId: pick.product.id,
        productVariantId: pick.variantId,
        type: side,
        currentAccountId: accountId,
      })
      .fetch()
      .catch(() => null);
    if (!price) return;
    updateLines(
      changeLine<TradeLineDraft>(picked.key, (line) =>
        withEffectivePrice(line, picked, price, side, priceLevel),
      ),
    );
  };
  return (
    <ButtonRow>
      {hasProducts && (
        <ProductButton
          label="Ürün ekle / barkod"
          title="Belgeye ürün ekle"
          stockedOnly={false}
          onPick={add}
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
