/*
 * Gathers picked products into the lines of a shipment and sends them for an existing consignment.
 * A pick first gets its variant prices and its tax rate, then lineOf makes it a line in the form's
 * state, where quantity, tax rate and price can still be changed. On saving, validate holds back
 * lines whose price is empty, and toRequest turns the tax rates into numbers.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, lineErrors, newLineKey } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { useProductTax } from '@/business/product-tax';
import {
  type PickedQuantity,
  type ProductPick,
  pickedQuantity,
  variantOf,
} from '@/business/use-barcode-lookup';
import { withVariantPrices } from '@/business/variant-price';
import {
  type ConsignmentDirection,
  consignmentShipmentSchema,
  type DecimalString,
  goodsName,
} from '@/domain';
import {
  AmountField,
  DateField,
  DecimalField,
  FieldRow,
  FormSheet,
  money,
  qty,
  RateField,
  useForm,
  useToday,
} from '@/ui';
import { CONSIGNMENT_SIDES, type Consignment, consignments, WORDS } from './consignments-api';

/**
 * An empty unitPrice means that nobody has decided on one yet, while '0' means free of charge.
 * Keep the two apart, since validate refuses only the first.
 */
type ShipmentLine = PickedQuantity & {
  key: string;
  productId: string;
  productVariantId: string | null;
  unitId: string;
  description: string;
  unitPrice: DecimalString;
  taxRate: DecimalString;
  /** What the product's card says, where that is a price in another currency. */
  priceHint?: string;
};

/**
 * Takes over the card's price only if it is in the agreed currency. With 'TRY' agreed, a price of
 * '40' in TRY fills unitPrice with '40'; in EUR it leaves unitPrice empty and shows the 40 as a
 * hint, so that the user has to enter a converted price.
 */
function lineOf(
  pick: ProductPick,
  { direction, currency: agreed }: { direction: ConsignmentDirection; currency: string },
  taxRate: DecimalString,
): ShipmentLine {
  const { id, code, baseUnitId, currency, ...product } = pick.product;
  const price = direction === 'OUT' ? product.defaultSalePrice : product.defaultPurchasePrice;
  // A product without a price counts as not foreign, whatever its currency, so there is no hint
  // about a price that doesn't exist.
  const isForeign = Boolean(price) && currency !== agreed;
  return {
    key: newLineKey(),
    productId: id,
    productVariantId: variantOf(pick),
    unitId: baseUnitId,
    description: `${code} · ${goodsName(pick.product, pick.variantId)}`,
    ...pickedQuantity(pick),
    unitPrice: isForeign ? '' : (price ?? ''),
    taxRate,
    priceHint: isForeign ? `Ürün kartında ${money(price, currency)}` : undefined,
  };
}

type Values = { documentDate: string; lines: readonly ShipmentLine[] };

type ShipmentSheetProps = { consignment: Consignment; onClose: () => void };

/** Sends goods to the customer, or takes in those of the supplier. */
export function ShipmentSheet({ consignment, onClose }: ShipmentSheetProps) {
  // The default stands in for an undefined currency only. lineOf compares the products' currencies
  // with the result, and the summary and the price label use it too.
  const { id, direction, currency = 'TRY' } = consignment;
  const taxOf = useProductTax();
  const initialValues: Values = { documentDate: useToday('turkey'), lines: [] };
  const form = useForm({
    initialValues,
    schema: consignmentShipmentSchema,
    // The field holds the tax rate as text and the request needs a number: '20' becomes 20, and an
    // empty or unreadable text becomes 0. The other values of a line go along unchanged.
    toRequest: ({ documentDate, lines }) => ({
      documentDate,
      lines: lines.map(({ taxRate, ...line }) => ({ ...line, taxRate: Number(taxRate) || 0 })),
    }),
    // Goods may go out for nothing, but not because nobody has thought of their price.
    validate: ({ lines }) =>
      lineErrors(
        lines,
        'unitPrice',
        ({ unitPrice }) => unitPrice === '' && 'Fiyatı girin; bedelsizse 0 yazın.',
      ),
    submit: (request) => consignments.ship(id, request),
    success: WORDS[direction].shipped,
    fallback: 'İrsaliye kesilemedi.',
  });
  // canSave has to check the length as well, because every() is true for an empty list. A single
  // line with an empty or zero quantity blocks saving.
  const lines = bindLines(form, 'lines');
  return (
    <FormSheet
      title={WORDS[direction].ship}
      form={form}
      onClose={onClose}
      saveLabel="İrsaliyeyi kes"
      saveTestID="kn-submit"
      canSave={lines.lines.length > 0 && lines.lines.every(({ quantity }) => Number(quantity) > 0)}
    >
      <DateField label="Tarih" required {...form.field('documentDate')} />
      <LineList
        {...lines}
        summary={({ description, quantity, unitPrice }) => ({
          title: description,
          value: `${qty(quantity)} × ${money(unitPrice, currency)}`,
        })}
      >
        {({ quantityHint, priceHint }, { field }) => (
          <>
            <FieldRow>
              <DecimalField label="Miktar" hint={quantityHint} selectTextOnFocus {...field('quantity')} />
              <RateField label="KDV %" selectTextOnFocus {...field('taxRate')} />
            </FieldRow>
            <AmountField
              label={currency === 'TRY' ? 'Fiyat (KDV hariç)' : `Fiyat (${currency}, KDV hariç)`}
              selectTextOnFocus
              hint={priceHint}
              {...field('unitPrice')}
            />
          </>
        )}
      </LineList>
      <ProductButton
        label="Ürün ekle"
        many
        onPick={async (pick) => {
          // Without an answer the line has the price on the product's card.
          const priced = await withVariantPrices(pick).catch(() => pick);
          // The tax rate is asked for with the product as picked, not with the repriced one.
          // Unlike the price, it has no fallback here: if this call fails, no line is added.
          const taxRate = await taxOf(pick.product, CONSIGNMENT_SIDES[direction]);
          lines.updateLines(addLine(lineOf(priced, { direction, currency }, taxRate)));
        }}
      />
    </FormSheet>
  );
}
