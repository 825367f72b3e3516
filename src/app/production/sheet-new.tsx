/*
 * Builds the entry form for cutting parts from a chosen sheet product. The form's values are the
 * shared state: product buttons, the line list and plain fields write to them, and `sheetFigures`
 * works out weights and fit again from them on each render. Those figures feed the summary and the
 * note under a part, and they can hold back the save. On saving, `toRequest` turns the picked
 * products into ids and hands the request to `productionVouchers.sheet`, after which the new
 * voucher is opened.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, newLineKey } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { type PickedQuantity, type ProductPick, pickedQuantity } from '@/business/use-barcode-lookup';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { useUnits } from '@/data';
import {
  createSheetProductionRequestSchema,
  guessSheetConsumeUnit,
  SHEET_CONSUME_UNIT_LABELS,
  SHEET_MATERIALS,
  type SheetConsumeUnit,
  type SheetMaterial,
} from '@/domain';
import {
  kilograms,
  partWeights,
  SheetSummary,
  sheetFigures,
} from '@/features/production/vouchers/sheet-figures';
import { productionVouchers } from '@/features/production/vouchers/vouchers-api';
import {
  AmountField,
  DateField,
  DecimalField,
  FieldRow,
  FormScreen,
  Highlight,
  joinTexts,
  Muted,
  PickerField,
  qty,
  SectionTitle,
  Strong,
  useForm,
  useToday,
} from '@/ui';

/**
 * What the form keeps of a picked product. It is copied at the moment of picking, so `onHand`
 * shows the stock known then, until the product is picked again.
 */
type Goods = { productId: string; name: string; title: string; onHand?: string; baseUnitId: string };

const goodsFromPick = ({ product }: ProductPick): Goods => ({
  productId: product.id,
  name: product.name,
  title: joinTexts(product.code, product.name),
  onHand: product.stockOnHand,
  baseUnitId: product.baseUnitId,
});

/**
 * One line of the part list. Sizes start empty and stay text while they are edited; the quantity
 * comes from the pick, and `key` is made here because a line has no id yet.
 */
type Part = Goods & PickedQuantity & { key: string; widthMm: string; lengthMm: string };

type Values = {
  sheet: Goods | null;
  material: SheetMaterial;
  density: string;
  thicknessMm: string;
  widthMm: string;
  lengthMm: string;
  sheetCount: string;
  /** Empty until the user has chosen it: then the sheet's own unit tells. */
  consumeUnit: SheetConsumeUnit | '';
  parts: readonly Part[];
  scrap: Goods | null;
  /**
   * Sent only together with a scrap product; otherwise the request carries '0'.
   */
  scrapUnitValue: string;
  documentDate: string;
  /** Takes the parts as well. */
  sourceWarehouseId: string;
};

/**
 * The picker needs `value` where the domain list has `key`. Density is left out here, as
 * `chooseMaterial` looks it up again in the domain list.
 */
const MATERIALS = SHEET_MATERIALS.map(({ key, label }) => ({ value: key, label }));

/**
 * One shared array, because the initial values are rebuilt on each render and would otherwise hold
 * a new list reference each time.
 */
const NO_PARTS: readonly Part[] = [];

/** Parts that are cut from sheet metal. */
export default function NewSheetScreen() {
  const warehouses = useWarehouseChoices();
  const units = useUnits();
  // Undefined while the units load, and also for a unit that is inactive or not in the list. The
  // guess below and the stock text have to cope with that.
  const unitCodeOf = ({ baseUnitId }: Goods) =>
    units.data?.find(({ id, isActive }) => id === baseUnitId && isActive)?.code;
  // Derives the unit instead of storing a guess. The user's choice comes first, then 'KG' as long
  // as no sheet is picked, then the guess from the sheet's base unit. An empty result means
  // undecided: a sheet picked before the units have loaded gives '', and the guess appears by
  // itself on the render after they arrive.
  const consumeUnitOf = ({ sheet, consumeUnit }: Values): SheetConsumeUnit | '' => {
    if (consumeUnit) return consumeUnit;
    if (!sheet) return 'KG';
    // A guess without the units would take a piece of what is kept in kilograms.
    return units.data ? guessSheetConsumeUnit(unitCodeOf(sheet)) : '';
  };

  // Numbers are text, as the decimal fields edit text. With density read as g/cm³, the starting
  // sheet of 2 × 1000 × 2000 mm is 4000 cm³, and at 7.85 it weighs 31.4 kg.
  const initialValues: Values = {
    sheet: null,
    material: 'DKP',
    density: '7.85',
    thicknessMm: '2',
    widthMm: '1000',
    lengthMm: '2000',
    sheetCount: '1',
    consumeUnit: '',
    parts: NO_PARTS,
    scrap: null,
    scrapUnitValue: '',
    documentDate: useToday(),
    sourceWarehouseId: warehouses.usualId,
  };
  const form = useForm({
    initialValues,
    choices: { sourceWarehouseId: warehouses.options },
    schema: createSheetProductionRequestSchema,
    // Checks the derived unit and not the stored one, which stays empty as long as a guess is in
    // use. A known unit turns the entry into `false`, which means no error.
    validate: (values) => ({
      consumeUnit: !consumeUnitOf(values) && 'Stoktan düşüm birimini seçin.',
    }),
    // The picked products and the part list are taken out first, so that the rest can be spread as
    // it is. The order matters: the derived `consumeUnit` stands after the spread and replaces the
    // stored value, which may be empty. Parts go into the same warehouse that the sheet is taken
    // from. A chosen scrap product with no value typed sends '0'.
    toRequest: (values) => {
      const { sheet, scrap, scrapUnitValue, parts, ...request } = values;
      return {
        ...request,
        parts: [...parts],
        targetWarehouseId: request.sourceWarehouseId,
        sheetProductId: sheet?.productId ?? '',
        // Without a unit, `validate` stops the save.
        consumeUnit: consumeUnitOf(values) || 'KG',
        scrapProductId: scrap?.productId,
        scrapUnitValue: (scrap && scrapUnitValue) || '0',
      };
    },
    submit: productionVouchers.sheet,
    success: 'Sac üretim kaydedildi.',
    fallback: 'Sac üretim kaydedilemedi.',
  });
  const { values, setValues } = form;
  const { sheet, parts, scrap } = values;
  const consumeUnit = consumeUnitOf(values);
  // `figures.parts` is read by place in the list, so its entries have to keep the order of
  // `parts`.
  const figures = sheetFigures(values);
  const lines = bindLines(form, 'parts');

  // A known material overwrites the density, even one typed by hand. 'OTHER' is left out of the
  // search, so `known` is undefined, the spread adds nothing and the density in the field stays
  // for the user to change.
  const chooseMaterial = (material: SheetMaterial) => {
    const known = SHEET_MATERIALS.find(({ key }) => key === material && key !== 'OTHER');
    setValues({ material, ...(known && { density: String(known.density) }) });
  };

  // Saving needs a sheet, at least one part, and figures that report neither too much weight nor
  // an oversized part. Picking another sheet clears `consumeUnit`, so that a unit chosen for the
  // former sheet does not stick to the new one. In the two pickers, `onChange` and `value` follow
  // the spread field props on purpose: they must win, or the density would not follow the material
  // and a guessed unit would show as empty.
  return (
    <FormScreen
      // Sizes alone are soon entered again.
      form={{ ...form, dirty: sheet !== null || parts.length > 0 }}
      saveLabel="Sac üretimi kaydet"
      canSave={sheet !== null && parts.length > 0 && !figures.isOverweight && !figures.oversized}
      redirectTo={({ id }) => `/production/vouchers/${id}`}
      testID="sheet-production-form"
    >
      <SectionTitle>Levha</SectionTitle>
      {sheet ? (
        <Strong>{joinTexts(sheet.title, `stok ${qty(sheet.onHand, unitCodeOf(sheet))}`)}</Strong>
      ) : (
        <Muted>Hammadde levha ürününü seçin.</Muted>
      )}
      <ProductButton
        label={sheet ? 'Değiştir' : 'Seç'}
        accessibilityLabel={sheet ? 'Levhayı değiştir' : 'Levha seç'}
        onPick={(pick) => setValues({ sheet: goodsFromPick(pick), consumeUnit: '' })}
      />
      <FieldRow>
        <PickerField
          label="Malzeme"
          options={MATERIALS}
          {...form.field('material')}
          onChange={chooseMaterial}
        />
        <PickerField
          label="Stoktan düşüm birimi"
          labels={SHEET_CONSUME_UNIT_LABELS}
          {...form.field('consumeUnit')}
          value={consumeUnit}
        />
      </FieldRow>
      <FieldRow>
        <DecimalField label="Yoğunluk" {...form.field('density')} />
        <DecimalField label="Kalınlık mm" {...form.field('thicknessMm')} />
      </FieldRow>
      <FieldRow>
        <DecimalField label="En mm" {...form.field('widthMm')} />
        <DecimalField label="Boy mm" {...form.field('lengthMm')} />
        <DecimalField label="Levha adedi" {...form.field('sheetCount')} />
      </FieldRow>
      <SheetSummary
        figures={figures}
        consumeUnit={consumeUnit}
        onSuggestion={(sheetCount) => setValues({ sheetCount })}
      />

      <SectionTitle>{`Parçalar (${parts.length})`}</SectionTitle>
      <LineList
        {...lines}
        summary={({ title, widthMm, lengthMm, quantity }, position) => ({
          title,
          detail: joinTexts(
            `${qty(widthMm)} × ${qty(lengthMm)} mm`,
            `levhaya ${figures.parts[position - 1]?.perSheet ?? 0} adet`,
          ),
          value: qty(quantity),
        })}
        removeLabel={({ name }) => `${name} kaldır`}
      >
        {({ widthMm, quantityHint }, { position, field }) => {
          // `position` counts from 1 and the array from 0, so the part at position 3 reads index
          // 2. A part of which none fits on the sheet is marked as an error, but not before a
          // width is entered: an empty width counts as 0, which keeps a new line unmarked.
          const weights = figures.parts[position - 1];
          return (
            <>
              <FieldRow>
                <DecimalField label="En" {...field('widthMm')} />
                <DecimalField label="Boy" {...field('lengthMm')} />
                <DecimalField label="Adet" hint={quantityHint} selectTextOnFocus {...field('quantity')} />
              </FieldRow>
              {weights && (
                <Muted>
                  <Highlight error={weights.perSheet === 0 && Number(widthMm) > 0}>
                    {partWeights(weights)}
                  </Highlight>
                </Muted>
              )}
            </>
          );
        }}
      </LineList>
      <ProductButton
        label="Parça ekle"
        many
        onPick={(pick) =>
          lines.updateLines(
            addLine({
              ...goodsFromPick(pick),
              key: newLineKey(),
              widthMm: '',
              lengthMm: '',
              ...pickedQuantity(pick),
            }),
          )
        }
      />

      <SectionTitle>Hurda (isteğe bağlı)</SectionTitle>
      {scrap && (
        <>
          <Muted>{`${scrap.name} · ${kilograms(figures.scrapKg)} stoğa girer`}</Muted>
          <AmountField label="Hurda kg değeri" {...form.field('scrapUnitValue')} />
        </>
      )}
      <ProductButton
        label={scrap ? 'Değiştir' : 'Seç'}
        accessibilityLabel={scrap ? 'Hurdayı değiştir' : 'Hurda seç'}
        onPick={(pick) => setValues({ scrap: goodsFromPick(pick) })}
      />

      <FieldRow>
        <DateField label="Fiş tarihi" required {...form.field('documentDate')} />
        <PickerField label="Depo" source={warehouses.source} {...form.choice('sourceWarehouseId')} />
      </FieldRow>
    </FormScreen>
  );
}
