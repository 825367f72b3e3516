import { useState } from 'react';
import { ProductPicker } from '@/business/product-picker';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { inventory, useCompanyModules, useTaxRates, useWorkPrefs } from '@/data';
import type { TradeSide } from '@/domain';
import { Button, ButtonRow } from '@/ui';
import { lineFromProduct, withEffectivePrice } from './line-sources';
import { emptyLine, newLineKey } from './trade-lines';
import type { UpdateLines } from './use-trade-form';

type AddLineButtonsProps = {
  side: TradeSide;
  accountId?: string;
  updateLines: UpdateLines;
};

export function AddLineButtons({ side, accountId, updateLines }: AddLineButtonsProps) {
  const [picking, setPicking] = useState(false);
  const hasProducts = useCompanyModules().inventory;
  const taxRates = useTaxRates().data;
  const { priceLevel } = useWorkPrefs().defaults;

  const add = async (pick: ProductPick) => {
    const picked = lineFromProduct(pick, side, taxRates);
    updateLines((lines) => [...lines, picked]);
    const { id: productId } = pick.product;
    const query = { productId, type: side, currentAccountId: accountId };
    // Without an answer the line keeps the price on the product's card.
    const price = await inventory.priceLists.effectivePrice(query).catch(() => null);
    if (!price) return;
    updateLines((lines) =>
      lines.map((line) =>
        line.key === picked.key ? withEffectivePrice(line, picked, price, side, priceLevel) : line,
      ),
    );
  };
  return (
    <>
      <ButtonRow>
        {hasProducts && (
          <Button label="Ürün ekle / barkod" variant="secondary" onPress={() => setPicking(true)} />
        )}
        <Button
          label="Serbest satır"
          variant="secondary"
          onPress={() => updateLines((lines) => [...lines, { ...emptyLine, key: newLineKey() }])}
        />
      </ButtonRow>
      <ProductPicker
        visible={picking}
        title="Belgeye ürün ekle"
        stockedOnly={false}
        onClose={() => setPicking(false)}
        onPick={add}
      />
    </>
  );
}
