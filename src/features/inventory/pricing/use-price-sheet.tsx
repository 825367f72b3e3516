import { useState } from 'react';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { withVariantPrices } from '@/business/variant-price';
import {
  describeError,
  inventory,
  type PriceList,
  type PriceListItem,
  type TaxRate,
  taxRateOf,
  useQuery,
  useTaxRates,
  useUnits,
} from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { type UpsertPriceListItemRequest, upsertPriceListItemRequestSchema } from '@/domain';
import { applyPercent } from '@/lib';
import { AmountField, FormSheet, joinTexts, Muted, money, useAction, useForm } from '@/ui';

const FAILED = 'Ürün listeye eklenemedi.';

type Goods = Omit<UpsertPriceListItemRequest, 'price'>;

/** What a price is asked for: goods that are new in the list, or a price that stands there. */
type Asked = { name: string; goods: Goods; hint?: string; stored?: PriceListItem };

/** What a pick is in a list: the goods in the unit that was scanned, from the first one on. */
const goodsOf = ({ product, variantId, unitId }: ProductPick) => ({
  productId: product.id,
  productVariantId: variantId,
  unitId: unitId ?? product.baseUnitId,
  minQuantity: '1',
});

/** The goods that a price in a list is for. */
const goodsIn = ({ productId, productVariantId, unitId, minQuantity, isActive }: PriceListItem) => ({
  productId,
  productVariantId: productVariantId ?? undefined,
  unitId,
  minQuantity,
  isActive,
});

/** The price that the list has agreed on for these goods already. */
async function findPrice(listId: string, pick: ProductPick) {
  const asked = goodsOf(pick);
  const items = await inventory.priceLists.listItems(listId).fetch({ fresh: true });
  return items.find(
    ({ productId, productVariantId, unitId, minQuantity }) =>
      productId === asked.productId &&
      (productVariantId ?? asked.productVariantId) === asked.productVariantId &&
      unitId === asked.unitId &&
      Number(minQuantity) === Number(asked.minQuantity),
  );
}

/** The sale price on the product's card as the list has it, where both are for the same unit and currency. */
function priceOnCard({ product, unitId }: ProductPick, list: PriceList, taxRates?: readonly TaxRate[]) {
  const { baseUnitId, currency, defaultSalePrice: price } = product;
  const isFor = (unitId ?? baseUnitId) === baseUnitId && currency === list.currency;
  if (list.type !== 'SALES' || !isFor || !Number(price)) return null;
  if (!list.isTaxInclusive) return price;
  // Cards have their prices without tax.
  const tax = taxRateOf(taxRates, product.salesTaxRateId);
  return tax ? applyPercent(price ?? '0', tax.rate, 'increase') : null;
}

function describeCard({ product }: ProductPick, { type, isTaxInclusive }: PriceList): string {
  const { code, currency, defaultSalePrice, defaultPurchasePrice } = product;
  const price = money(type === 'SALES' ? defaultSalePrice : defaultPurchasePrice, currency);
  const text = `Karttaki ${type === 'SALES' ? 'satış' : 'alış'} fiyatı: ${price}`;
  return joinTexts(code, isTaxInclusive ? `${text} + KDV` : text);
}

/** Adds products to a price list and changes its prices. The screen draws `sheet`, which asks for a price. */
export function usePriceSheet(list: PriceList) {
  const [asked, setAsked] = useState<Asked>();
  const taxRates = useTaxRates().data;
  const { run } = useAction();

  const edit = (stored: PriceListItem, name: string) => setAsked({ name, goods: goodsIn(stored), stored });
  /** Adds a product at the price on its card, and says so. One that is listed or has no price there is asked about. */
  const send = async (pick: ProductPick): Promise<string | Asked> => {
    const { name } = pick.product;
    const goods = goodsOf(pick);
    const stored = await findPrice(list.id, pick);
    if (stored) return { name, goods: goodsIn(stored), stored };
    const priced = await withVariantPrices(pick);
    const price = priceOnCard(priced, list, taxRates);
    if (!price) return { name, goods, hint: describeCard(priced, list) };
    await inventory.priceLists.upsertItem(list.id, { ...goods, price });
    return `${name} eklendi · ${money(price, list.currency)}`;
  };
  const add = async (pick: ProductPick) => {
    const outcome = await run(pick.product.id, () => send(pick), {
      success: (text) => (typeof text === 'string' ? text : undefined),
      fallback: FAILED,
    });
    if (typeof outcome === 'object') setAsked(outcome);
  };
  /** For one product after the other, where a question would take the keys of the next scan. */
  const scan = async (pick: ProductPick): Promise<ScanMessage> => {
    const outcome = await send(pick).catch((error: unknown) => new Error(describeError(error, FAILED)));
    if (typeof outcome === 'string') return { tone: 'success', text: outcome };
    if (outcome instanceof Error) return { tone: 'error', text: outcome.message };
    const { name, stored } = outcome;
    return stored
      ? { tone: 'success', text: `${name} listede · ${money(stored.price, list.currency)}` }
      : { tone: 'error', text: `${name} kartında fiyat yok. “Ürün ekle” ile fiyatını yazın.` };
  };
  return {
    add,
    scan,
    edit,
    sheet: asked && <PriceSheet list={list} asked={asked} onClose={() => setAsked(undefined)} />,
  };
}

type PriceSheetProps = { list: PriceList; asked: Asked; onClose: () => void };

function PriceSheet({ list, asked: { name, goods, hint, stored: opened }, onClose }: PriceSheetProps) {
  const items = useQuery(opened ? inventory.priceLists.listItems(list.id) : null).data;
  // As it stands by now: a colleague may have changed it.
  const stored = items?.find(({ id }) => id === opened?.id) ?? opened;
  const unit = useUnits().data?.find(({ id }) => id === goods.unitId);
  const form = useForm({
    initialValues: { price: stored?.price ?? '' },
    schema: upsertPriceListItemRequestSchema,
    toRequest: ({ price }) => ({ ...goods, price }),
    submit: (request) => inventory.priceLists.upsertItem(list.id, request, stored?.id),
    success: (_, { price }) =>
      `${name} ${stored ? 'fiyatı değişti' : 'eklendi'} · ${money(price, list.currency)}`,
    fallback: stored ? 'Fiyat kaydedilemedi.' : FAILED,
  });
  return (
    <FormSheet
      title={name}
      form={form}
      canSave={form.values.price !== ''}
      saveLabel={stored ? 'Kaydet' : 'Ekle'}
      onClose={onClose}
    >
      <Muted>{hint ?? `Bu ürün listede; fiyatı ${money(stored?.price, list.currency)}.`}</Muted>
      <AmountField
        label={`Liste fiyatı (${[list.currency, unit?.name, list.isTaxInclusive && 'KDV dahil'].filter(Boolean).join(' / ')})`}
        required
        selectTextOnFocus
        {...form.field('price')}
      />
    </FormSheet>
  );
}
