import { useState } from 'react';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { inventory, type PriceList, useUnits } from '@/data';
import { upsertPriceListItemRequestSchema } from '@/domain';
import { AmountField, FormSheet, joinTexts, Muted, money, useAction, useForm } from '@/ui';

const CHANGED_BY_PRICES = ['inv:price-lists:'];
const FAILED = 'Ürün listeye eklenemedi.';

/** What a pick is in a list: the goods in the unit that was scanned, from the first one on. */
const itemOf = ({ product, variantId, unitId }: ProductPick) => ({
  productId: product.id,
  productVariantId: variantId,
  unitId: unitId ?? product.baseUnitId,
  minQuantity: '1',
});

/** The price that the list has agreed on for these goods already. */
async function findPrice(listId: string, pick: ProductPick) {
  const asked = itemOf(pick);
  const items = await inventory.priceLists.listItems(listId).fetch({ fresh: true });
  return items.find(
    ({ productId, productVariantId, unitId, minQuantity }) =>
      productId === asked.productId &&
      (productVariantId ?? asked.productVariantId) === asked.productVariantId &&
      unitId === asked.unitId &&
      Number(minQuantity) === Number(asked.minQuantity),
  );
}

/** The price on the product's card, where it is one for this unit and in the list's currency. */
function priceOnCard({ product, unitId }: ProductPick, { currency }: PriceList) {
  const isFor = (unitId ?? product.baseUnitId) === product.baseUnitId && product.currency === currency;
  return isFor ? (product.defaultSalePrice ?? '0.00') : undefined;
}

/** Adds products to a price list. The screen draws `sheet`, which asks for a price that no card tells. */
export function useAddPrice(list: PriceList) {
  const [asked, setAsked] = useState<ProductPick>();
  const { run } = useAction();

  const add = async (pick: ProductPick) => {
    const { name } = pick.product;
    const send = async () => {
      const known = await findPrice(list.id, pick);
      if (known) return `${name} zaten listede · ${money(known.price, list.currency)}`;
      const price = priceOnCard(pick, list);
      if (price === undefined) return setAsked(pick);
      await inventory.priceLists.upsertItem(list.id, { ...itemOf(pick), price });
      return `${name} eklendi · ${money(price, list.currency)}`;
    };
    await run(itemOf(pick).productId, send, {
      success: (text) => text || undefined,
      invalidate: CHANGED_BY_PRICES,
      fallback: FAILED,
    });
  };
  return {
    add,
    sheet: asked && <PriceSheet list={list} pick={asked} onClose={() => setAsked(undefined)} />,
  };
}

type PriceSheetProps = { list: PriceList; pick: ProductPick; onClose: () => void };

function PriceSheet({ list, pick, onClose }: PriceSheetProps) {
  const { code, name, currency, defaultSalePrice } = pick.product;
  const unit = useUnits().data?.find(({ id }) => id === itemOf(pick).unitId);
  const form = useForm({
    initialValues: { price: '' },
    schema: upsertPriceListItemRequestSchema,
    toRequest: ({ price }) => ({ ...itemOf(pick), price }),
    submit: (request) => inventory.priceLists.upsertItem(list.id, request),
    invalidate: CHANGED_BY_PRICES,
    success: (_, { price }) => `${name} eklendi · ${money(price, list.currency)}`,
    fallback: FAILED,
  });
  return (
    <FormSheet title={name} form={form} canSave={form.values.price !== ''} saveLabel="Ekle" onClose={onClose}>
      <Muted>{joinTexts(code, `Karttaki satış fiyatı: ${money(defaultSalePrice, currency)}`)}</Muted>
      <AmountField
        label={`Liste fiyatı (${[list.currency, unit?.name].filter(Boolean).join(' / ')})`}
        required
        {...form.field('price')}
      />
    </FormSheet>
  );
}
