import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, newLineKey } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { isOtherUnit, OTHER_UNIT_HINT, type ProductPick, variantOf } from '@/business/use-barcode-lookup';
import { withVariantPrices } from '@/business/variant-price';
import { type ConsignmentDirection, consignmentShipmentSchema, type DecimalString } from '@/domain';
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
import { type Consignment, consignments, WORDS } from './consignments-api';

type ShipmentLine = {
  key: string;
  productId: string;
  productVariantId: string | null;
  unitId: string;
  description: string;
  /** Whether the barcode of a box was scanned, while the line goes by the piece. */
  isBox: boolean;
  quantity: DecimalString;
  unitPrice: DecimalString;
  taxRate: DecimalString;
  /** What the product's card says, where that is no price in lira. */
  priceHint?: string;
};

function lineOf(pick: ProductPick, direction: ConsignmentDirection): ShipmentLine {
  const { id, code, name, baseUnitId, currency, ...product } = pick.product;
  const price = direction === 'OUT' ? product.defaultSalePrice : product.defaultPurchasePrice;
  const isBox = isOtherUnit(pick);
  const isForeign = Boolean(price) && currency !== 'TRY';
  return {
    key: newLineKey(),
    productId: id,
    productVariantId: variantOf(pick),
    unitId: baseUnitId,
    description: `${code} · ${name}`,
    isBox,
    quantity: isBox ? '' : '1',
    unitPrice: isForeign ? '' : (price ?? ''),
    taxRate: '20',
    priceHint: isForeign ? `Ürün kartında ${money(price, currency)}` : undefined,
  };
}

type Values = { documentDate: string; lines: readonly ShipmentLine[] };

type ShipmentSheetProps = { consignment: Consignment; onClose: () => void };

/** Sends goods to the customer, or takes in those of the supplier. */
export function ShipmentSheet({ consignment: { id, direction }, onClose }: ShipmentSheetProps) {
  const initialValues: Values = { documentDate: useToday(), lines: [] };
  const form = useForm({
    initialValues,
    schema: consignmentShipmentSchema,
    toRequest: ({ documentDate, lines }) => ({
      documentDate,
      lines: lines.map(({ unitPrice, taxRate, ...line }) => ({
        ...line,
        unitPrice: unitPrice || '0',
        taxRate: Number(taxRate) || 0,
      })),
    }),
    submit: (request) => consignments.ship(id, request),
    success: WORDS[direction].shipped,
    fallback: 'İrsaliye kesilemedi.',
  });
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
          value: `${qty(quantity)} × ${money(unitPrice)}`,
        })}
      >
        {({ isBox, priceHint }, { field }) => (
          <>
            <FieldRow>
              <DecimalField
                label="Miktar"
                hint={isBox ? OTHER_UNIT_HINT : undefined}
                selectTextOnFocus
                {...field('quantity')}
              />
              <RateField label="KDV %" selectTextOnFocus {...field('taxRate')} />
            </FieldRow>
            <AmountField
              label="Fiyat (KDV hariç)"
              selectTextOnFocus
              hint={priceHint}
              {...field('unitPrice')}
            />
          </>
        )}
      </LineList>
      <ProductButton
        label="Ürün ekle"
        onPick={async (pick) => {
          // Without an answer the line has the price on the product's card.
          const priced = await withVariantPrices(pick).catch(() => pick);
          lines.updateLines(addLine(lineOf(priced, direction)));
        }}
      />
    </FormSheet>
  );
}
