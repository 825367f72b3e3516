import { useState } from 'react';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { withVariantPrices } from '@/business/variant-price';
import { inventory, type PriceList, type TaxRate, taxRateOf, useTaxRates, useUnits } from '@/data';
import { upsertPriceListItemRequestSchema } from '@/domain';
import { applyPercent } from '@/lib';
import { AmountField, FormSheet, joinTexts, Muted, money, useAction, useForm } from '@/ui';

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

/** The price on the product's card as the list has it, where both are for the same unit and currency. */
function priceOnCard({ product, unitId }: ProductPick, list: PriceList, taxRates?: readonly TaxRate[]) {
  const isFor = (unitId ?? product.baseUnitId) === product.baseUnitId && product.currency === list.currency;
  if (!isFor) return undefined;
  const price = product.defaultSalePrice ?? '0.00';
  if (!list.isTaxInclusive) return price;
  // Cards have their prices without tax.
  const tax = taxRateOf(taxRates, product.salesTaxRateId);
  return tax && applyPercent(price, tax.rate, 'increase');
}

/** Adds products to a price list. The screen draws `sheet`, which asks for a price that no card tells. */
export function useAddPrice(list: PriceList) {
  const [asked, setAsked] = useState<ProductPick>();
  const taxRates = useTaxRates().data;
  const { run } = useAction();

  const add = async (pick: ProductPick) => {
    const { name } = pick.product;
    const send = async () => {
      const known = await findPrice(list.id, pick);
      if (known) return `${name} zaten listede · ${money(known.price, list.currency)}`;
      const priced = await withVariantPrices(pick);
      const price = priceOnCard(priced, list, taxRates);
      if (price === undefined) return setAsked(priced);
      await inventory.priceLists.upsertItem(list.id, { ...itemOf(pick), price });
      return `${name} eklendi · ${money(price, list.currency)}`;
    };
    await run(itemOf(pick).productId, send, {
      success: (text) => text || undefined,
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
  const cardPrice = `Karttaki satış fiyatı: ${money(defaultSalePrice, currency)}`;
  const unit = useUnits().data?.find(({ id }) => id === itemOf(pick).unitId);
  const form = useForm({
    initialValues: { price: '' },
    schema: upsertPriceListItemRequestSchema,
    toRequest: ({ price }) => ({ ...itemOf(pick), price }),
    submit: (request) => inventory.priceLists.upsertItem(list.id, request),
    success: (_, { price }) => `${name} eklendi · ${money(price, list.currency)}`,
    fallback: FAILED,
  });
  return (
    <FormSheet title={name} form={form} canSave={form.values.price !== ''} saveLabel="Ekle" onClose={onClose}>
      <Muted>{joinTexts(code, list.isTaxInclusive ? `${cardPrice} + KDV` : cardPrice)}</Muted>
      <AmountField
        label={`Liste fiyatı (${[list.currency, unit?.name, list.isTaxInclusive && 'KDV dahil'].filter(Boolean).join(' / ')})`}
        required
        {...form.field('price')}
      />
    </FormSheet>
  );
}
