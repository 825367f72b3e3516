/*
 * Shows the form for a stock voucher and sends it off as one request. A product that is picked or
 * scanned is turned into a line by `lineFromPick`, and the line then lives in the form's `lines`,
 * where the list edits it and validation and `toRequest` read it. The chosen kind steers the rest:
 * its direction decides whether a unit cost is asked for, shown and sent. After saving, the screen
 * moves to the stock movement whose id the service returned.
 */
import { useLocalSearchParams } from 'expo-router';
import { LineList } from '@/business/lines/line-list';
import { addLine, addOne, bindLines, lineErrors, newLineKey } from '@/business/lines/lines';
import { ProductButton, ScanButton } from '@/business/product-buttons';
import {
  type PickedQuantity,
  type ProductPick,
  pickedQuantity,
  variantOf,
} from '@/business/use-barcode-lookup';
import { useStockLookups } from '@/business/use-stock-lookups';
import { toOptions } from '@/data';
import {
  createStockVoucherRequestSchema,
  STOCK_VOUCHER_KIND_META,
  STOCK_VOUCHER_KINDS,
  type StockVoucherKind,
} from '@/domain';
import { InStock } from '@/features/inventory/stock/in-stock';
import { stockVouchers } from '@/features/inventory/stock/stock-api';
import {
  AmountField,
  ButtonRow,
  DateField,
  DecimalField,
  FieldRow,
  FormScreen,
  joinTexts,
  Muted,
  money,
  PickerField,
  qty,
  SectionTitle,
  TextField,
  useForm,
  useToday,
} from '@/ui';

/**
 * One line as the form holds it. Cost and lot are texts because their fields edit them directly,
 * and an empty `unitCost` means that none was entered. The names, the SKU and the tracking flags
 * are taken along from the product, so the list can be drawn without looking it up again.
 */
type VoucherLine = PickedQuantity & {
  key: string;
  productId: string;
  productVariantId: string | undefined;
  productName: string;
  sku: string | undefined;
  unitId: string;
  /**
   * Taken over when the product is picked and not renewed here, so an older line keeps the figure
   * of its own pick.
   */
  onHand?: string;
  isLotTracked: boolean;
  isSerialTracked: boolean;
  unitCost: string;
  lotCode: string;
};

/**
 * Builds a line from a pick with a key of its own, so picking the same product twice gives two
 * lines that can be told apart. Cost starts empty, and a lot that came with the pick is filled in.
 */
function lineFromPick(pick: ProductPick): VoucherLine {
  const { id, code, name, variants, baseUnitId, stockOnHand, isLotTracked, isSerialTracked } = pick.product;
  // Turns null into undefined, so a product without a variant has one form in the line type and in
  // the comparison of `countPick`. The SKU search below then finds nothing and leaves `sku`
  // undefined.
  const productVariantId = variantOf(pick) ?? undefined;
  return {
    key: newLineKey(),
    productId: id,
    productVariantId,
    productName: joinTexts(code, name),
    sku: variants.find((variant) => variant.id === productVariantId)?.sku,
    unitId: baseUnitId,
    onHand: stockOnHand,
    isLotTracked,
    isSerialTracked,
    ...pickedQuantity(pick),
    unitCost: '',
    lotCode: pick.lotCode ?? '',
  };
}

/** Scanned goods are counted piece by piece; whoever picks some again may mean others, as at another cost. */
function countPick(pick: ProductPick) {
  // Made by the same function as the lines in the form, so both sides of the comparison have gone
  // through the same defaults: a missing lot is '' on both.
  const picked = lineFromPick(pick);
  // A line counts as the same goods when product, variant and lot agree and neither side has a
  // quantity hint. The lot is compared as it stands in the form now: once the user types 'L1' into
  // a line scanned without a lot, a further scan without one no longer matches it.
  return addOne(
    picked,
    ({ productId, productVariantId, lotCode, quantityHint }) =>
      productId === picked.productId &&
      productVariantId === picked.productVariantId &&
      lotCode === picked.lotCode &&
      !quantityHint &&
      !picked.quantityHint,
  );
}

type Values = {
  kind: StockVoucherKind;
  warehouseId: string;
  documentDate: string;
  description: string;
  lines: readonly VoucherLine[];
};

const KINDS = STOCK_VOUCHER_KINDS.map((kind) => ({
  value: kind,
  label: STOCK_VOUCHER_KIND_META[kind].label,
}));

const NO_LINES: readonly VoucherLine[] = [];

/** Goods that come or go without an invoice. */
export default function NewVoucherScreen() {
  const params = useLocalSearchParams<{ kind?: string }>();
  const lookups = useStockLookups();
  const { warehouses, units } = lookups;
  // The kind from the address is accepted only if it is a known one; anything else, or none, gives
  // 'IN'. The warehouse is the main one, else the first in the list, else '' while the list is
  // missing or empty, which validation refuses.
  const initialValues: Values = {
    kind: STOCK_VOUCHER_KINDS.find((known) => known === params.kind) ?? 'IN',
    warehouseId: (warehouses?.find(({ isMain }) => isMain) ?? warehouses?.[0])?.id ?? '',
    documentDate: useToday(),
    description: '',
    lines: NO_LINES,
  };
  const form = useForm({
    initialValues,
    choices: { warehouseId: toOptions(warehouses, ({ name }) => name) },
    schema: createStockVoucherRequestSchema,
    // A check that passes yields false in place of a message. Serial-tracked products can be added
    // as lines but are refused here, on their quantity field.
    validate: ({ warehouseId, lines }) => ({
      warehouseId: !warehouseId && 'Depo seçin.',
      // A voucher has no place for the numbers.
      ...lineErrors(
        lines,
        'quantity',
        ({ isSerialTracked }) =>
          isSerialTracked && 'Seri numarası takip edilen ürün: fiş yerine stok hareketi açın.',
      ),
    }),
    // Sends a cost only for kinds that bring goods in. If somebody types '12' and then switches to
    // an outgoing kind, the field disappears but the text stays in the line, so it has to be
    // dropped here. An empty cost becomes undefined too.
    toRequest: ({ lines, ...voucher }) => ({
      ...voucher,
      lines: lines.map(({ unitCost, ...line }) => ({
        ...line,
        unitCost: (STOCK_VOUCHER_KIND_META[voucher.kind].direction === 'IN' && unitCost) || undefined,
      })),
    }),
    submit: stockVouchers.create,
    success: 'Fiş kaydedildi.',
    fallback: 'Fiş kaydedilemedi.',
  });
  const { kind, lines } = form.values;
  const { label, description, direction } = STOCK_VOUCHER_KIND_META[kind];
  // The list and both buttons below work through this one binding, so edits and new picks change
  // the same `lines`.
  const bound = bindLines(form, 'lines');

  return (
    <FormScreen
      // A kind, a warehouse or a text alone is soon entered again.
      form={{ ...form, dirty: lines.length > 0 }}
      saveLabel="Fişi kaydet"
      canSave={lines.length > 0}
      redirectTo={({ id }) => `/inventory/movements/${id}`}
      testID="stock-voucher-form"
    >
      <PickerField label="Fiş türü" options={KINDS} {...form.field('kind')} />
      <Muted>{description}</Muted>
      <FieldRow>
        <PickerField label="Depo" required source={lookups} {...form.choice('warehouseId')} />
        <DateField label="Fiş tarihi" required {...form.field('documentDate')} />
      </FieldRow>
      <TextField label="Açıklama" placeholder={label} maxLength={1000} {...form.field('description')} />
      <SectionTitle>{`Kalemler (${lines.length})`}</SectionTitle>
      <LineList
        {...bound}
        summary={({ productName, sku, quantity, unitCost }) => ({
          title: productName,
          detail: joinTexts(sku, direction === 'IN' && unitCost && money(unitCost)),
          value: qty(quantity),
        })}
        removeLabel={({ productName }) => `${productName} kaldır`}
      >
        {(line, { field }) => (
          <>
            <InStock
              line={line}
              total={line.onHand}
              onHand
              unitId={line.unitId}
              warehouseId={form.values.warehouseId}
            />
            <FieldRow>
              <DecimalField
                label="Miktar"
                hint={joinTexts(units?.find(({ id }) => id === line.unitId)?.name, line.quantityHint)}
                selectTextOnFocus
                {...field('quantity')}
              />
              {direction === 'IN' && (
                <AmountField label="Birim maliyet" placeholder="Ortalama" {...field('unitCost')} />
              )}
            </FieldRow>
            {line.isLotTracked && (
              <TextField
                label="Lot / parti no"
                autoCapitalize="characters"
                maxLength={60}
                {...field('lotCode')}
              />
            )}
          </>
        )}
      </LineList>
      <ButtonRow>
        <ProductButton
          label="Ürün ekle"
          many
          warehouseId={form.values.warehouseId}
          onPick={(pick) => bound.updateLines(addLine(lineFromPick(pick)))}
        />
        <ScanButton label="Barkodla ekle" onPick={(pick) => bound.updateLines(countPick(pick))} />
      </ButtonRow>
    </FormScreen>
  );
}
