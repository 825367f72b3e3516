/*
 * Records a production that has no order behind it: inputs leave one warehouse, outputs enter
 * another, and a cost method and an extra cost go with them. Both sides hold the same type of line
 * inside the form values, and each side is edited through a list bound to its own field. Picking a
 * product turns it into a line and adds it to that side. When saving, the values are reshaped into
 * the request, and the cost share of an output counts only while costs are shared by hand.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, type BoundLines, bindLines, newLineKey } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { type PickedQuantity, type ProductPick, pickedQuantity } from '@/business/use-barcode-lookup';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { createGeneralProductionRequestSchema, PRODUCTION_COST_METHOD_LABELS } from '@/domain';
import { productionVouchers } from '@/features/production/vouchers/vouchers-api';
import {
  AmountField,
  DateField,
  DecimalField,
  FieldRow,
  FormScreen,
  joinTexts,
  Muted,
  PickerField,
  percent,
  qty,
  RateField,
  SectionTitle,
  useForm,
  useToday,
} from '@/ui';

/**
 * One type serves inputs and outputs alike. The key identifies the line within the form, apart
 * from the product it holds; title is the text on display, and the shorter name goes into the
 * label for removing the line.
 */
type Line = PickedQuantity & {
  key: string;
  productId: string;
  name: string;
  title: string;
  onHand?: string;
  /** In percent, for outputs whose cost is shared by hand. */
  costShare: string;
};

/**
 * Copies what the line needs from the picked product, so nothing has to be looked up again while
 * editing. The stock is therefore the figure known at the moment of picking. The share starts
 * empty, which the summary shows as zero.
 */
function lineFromPick(pick: ProductPick): Line {
  const { id, code, name, stockOnHand } = pick.product;
  return {
    key: newLineKey(),
    productId: id,
    name,
    title: joinTexts(code, name),
    onHand: stockOnHand,
    ...pickedQuantity(pick),
    costShare: '',
  };
}

/**
 * Takes WEIGHT out of the methods offered on this screen. The type of costMethod in the form
 * values is drawn from what remains, so the picker and the type can't drift apart.
 */
const { WEIGHT: _, ...METHOD_LABELS } = PRODUCTION_COST_METHOD_LABELS;

type Values = {
  documentDate: string;
  sourceWarehouseId: string;
  targetWarehouseId: string;
  costMethod: keyof typeof METHOD_LABELS;
  extraCost: string;
  inputs: readonly Line[];
  outputs: readonly Line[];
};

/**
 * Both sides can begin with this same array because its type is readonly: a change has to put a
 * new array in its place.
 */
const NO_LINES: readonly Line[] = [];

/** Goods that are made of others without an order. */
export default function NewGeneralScreen() {
  const warehouses = useWarehouseChoices();
  const initialValues: Values = {
    documentDate: useToday(),
    sourceWarehouseId: warehouses.usualId,
    targetWarehouseId: warehouses.usualId,
    costMethod: 'QUANTITY',
    extraCost: '',
    inputs: NO_LINES,
    outputs: NO_LINES,
  };
  const form = useForm({
    initialValues,
    choices: { sourceWarehouseId: warehouses.options, targetWarehouseId: warehouses.options },
    schema: createGeneralProductionRequestSchema,
    // Takes the share off each output and puts it back under MANUAL only. There an empty share is
    // sent as '0' and '40' stays '40'; under QUANTITY it is undefined, even if a share was typed
    // before the method was switched. Spreading the inputs turns the readonly list into a plain
    // array for the request.
    toRequest: ({ extraCost, inputs, outputs, ...voucher }) => ({
      ...voucher,
      inputs: [...inputs],
      extraCost,
      outputs: outputs.map(({ costShare, ...output }) => ({
        ...output,
        costShare: voucher.costMethod === 'MANUAL' ? costShare || '0' : undefined,
      })),
    }),
    submit: productionVouchers.general,
    success: 'Üretim fişi kaydedildi.',
    fallback: 'Üretim fişi kaydedilemedi.',
  });
  const { inputs, outputs, costMethod } = form.values;

  return (
    <FormScreen
      // What stands above the lines is soon entered again.
      form={{ ...form, dirty: inputs.length + outputs.length > 0 }}
      saveLabel="Üretimi kaydet"
      canSave={inputs.length > 0 && outputs.length > 0}
      redirectTo={({ id }) => `/production/vouchers/${id}`}
      testID="general-production-form"
    >
      <DateField label="Fiş tarihi" required {...form.field('documentDate')} />
      <FieldRow>
        <PickerField label="Girdi deposu" source={warehouses.source} {...form.choice('sourceWarehouseId')} />
        <PickerField label="Çıktı deposu" source={warehouses.source} {...form.choice('targetWarehouseId')} />
      </FieldRow>
      <FieldRow>
        <PickerField label="Maliyet dağıtımı" labels={METHOD_LABELS} {...form.field('costMethod')} />
        <AmountField label="Ek maliyet (işçilik, enerji)" {...form.field('extraCost')} />
      </FieldRow>
      <SectionTitle>{`Girdiler (${inputs.length})`}</SectionTitle>
      <GoodsLines side="Girdi" lines={bindLines(form, 'inputs')} />
      <SectionTitle>{`Çıktılar (${outputs.length})`}</SectionTitle>
      <GoodsLines side="Çıktı" lines={bindLines(form, 'outputs')} withShare={costMethod === 'MANUAL'} />
    </FormScreen>
  );
}

type GoodsLinesProps = { side: 'Girdi' | 'Çıktı'; lines: BoundLines<Line>; withShare?: boolean };

/**
 * Serves both sides, with side used for the visible and the spoken labels. Turning withShare off
 * hides the shares without clearing them, so shares typed earlier are there again when the user
 * returns to MANUAL.
 */
function GoodsLines({ side, lines, withShare = false }: GoodsLinesProps) {
  return (
    <>
      <LineList
        {...lines}
        summary={({ title, quantity, costShare }) => ({
          title,
          detail: withShare ? `Maliyet payı ${percent(costShare || 0)}` : undefined,
          value: qty(quantity),
        })}
        removeLabel={({ name }) => `${name} kaldır`}
      >
        {({ onHand, quantityHint }, { field }) => (
          <>
            <Muted>{`Stok ${qty(onHand)}`}</Muted>
            <FieldRow>
              <DecimalField
                label={`${side} miktarı`}
                hint={quantityHint}
                selectTextOnFocus
                {...field('quantity')}
              />
              {withShare && <RateField label="Maliyet payı %" {...field('costShare')} />}
            </FieldRow>
          </>
        )}
      </LineList>
      <ProductButton
        label="Ekle"
        many
        accessibilityLabel={`${side} ekle`}
        onPick={(pick) => lines.updateLines(addLine(lineFromPick(pick)))}
      />
    </>
  );
}
