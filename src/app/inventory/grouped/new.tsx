/*
 * The form for a new grouped product: options with comma-separated values are combined into
 * variants, each of which can be left out or given an opening quantity. Everything entered lives
 * in one form state, and the variants are not stored there but worked out from name, code and rows
 * by combine. The list on screen does this from deferred values, the request from the values being
 * saved. Choices about variants are kept by combination key, so they find their variant again when
 * the list is rebuilt.
 */
import { useDeferredValue } from 'react';
import { useStockLookups, usualUnitOf } from '@/business/use-stock-lookups';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { groupedProducts, unitOptions } from '@/data';
import { createGroupedProductRequestSchema, skuPart, variantLabel } from '@/domain';
import {
  combineVariants,
  type NewVariant,
  splitValues,
  TOO_MANY_COMBINATIONS,
} from '@/features/inventory/catalog/variant-options';
import { useMayViewCosts } from '@/features/inventory/products/use-may-view-costs';
import { VatNote } from '@/features/inventory/products/vat-note';
import {
  AmountField,
  Button,
  Chip,
  ChipRow,
  CodeField,
  DecimalField,
  FieldRow,
  FormScreen,
  Muted,
  Panel,
  PickerField,
  SectionTitle,
  TextField,
  Toggle,
  useForm,
} from '@/ui';

/**
 * The key is both the label of the chip and the name given to an unnamed option. The values are
 * written as somebody would type them, because they are put into the text field as they stand.
 */
const presets = {
  Renk: 'Siyah, Beyaz, Kırmızı, Mavi',
  Beden: 'S, M, L, XL',
  Numara: '38, 39, 40, 41, 42, 43',
};

/**
 * The add button goes away at this many rows. There is no button to remove a row; one that isn't
 * wanted drops out when its name is cleared, as combine skips it.
 */
const MAX_OPTIONS = 3;

/** An option as somebody types it, its values in one text. */
type OptionRow = { name: string; values: string };

/** What the SKUs of the variants begin with. */
const baseCodeOf = ({ name, code }: { name: string; code: string }) => code.trim() || skuPart(name);

/** The variants that the options give, each with the SKU that it will have. */
function combine(baseCode: string, rows: readonly OptionRow[]) {
  // A row without a name is skipped along with its values, so a blank extra row does no harm.
  const options = rows.flatMap((row) =>
    row.name.trim() ? [{ name: row.name.trim(), values: splitValues(row.values) }] : [],
  );
  // One named option without values holds back the whole list: Renk with two values and Beden with
  // none gives no combinations until Beden gets values or loses its name.
  const isComplete = options.length > 0 && options.every(({ values }) => values.length > 0);
  // There are three outcomes to tell apart: an empty list while the options are incomplete, the
  // variants themselves, and no list when combineVariants finds too many. The screen has a message
  // for the first and the last.
  return { options, combinations: isComplete ? combineVariants(baseCode, options) : [] };
}

const isIncluded =
  (excluded: readonly string[]) =>
  ({ key }: NewVariant) =>
    !excluded.includes(key);

/** Those that are left out, and what there is of the others, by combination: both outlast a change of the options. */
type Choice = { excluded: readonly string[]; openings: Readonly<Record<string, string>> };

/**
 * Spread into the initial values of the form, so that the choices are form values like the texts
 * and setValues can change them too.
 */
const noChoice: Choice = { excluded: [], openings: {} };
const emptyRow: OptionRow = { name: '', values: '' };
const usualRows: readonly OptionRow[] = ['Renk', 'Beden'].map((name) => ({ ...emptyRow, name }));

export default function GroupedFormScreen() {
  const lookups = useStockLookups();
  const { units, taxRates } = lookups;
  const warehouses = useWarehouseChoices();
  const mayViewCosts = useMayViewCosts();
  // The one default rate is used for both sales and purchases. It is undefined while there are no
  // rates or none is marked as default.
  const taxRateId = taxRates?.find(({ isDefault }) => isDefault)?.id;

  const form = useForm({
    initialValues: {
      ...noChoice,
      name: '',
      code: '',
      baseUnitId: usualUnitOf(units)?.id ?? '',
      defaultPurchasePrice: '',
      defaultSalePrice: '',
      rows: usualRows,
      warehouseId: warehouses.usualId,
    },
    choices: {
      baseUnitId: unitOptions(units),
      warehouseId: warehouses.options,
    },
    schema: createGroupedProductRequestSchema,
    toRequest(values) {
      const { name, code, baseUnitId, defaultPurchasePrice, defaultSalePrice, warehouseId } = values;
      // Worked out again from the values being saved, not taken from the list on screen: that one
      // may lag behind the typing, and a quick save would send outdated variants.
      const { options, combinations } = combine(baseCodeOf(values), values.rows);
      const included = combinations?.filter(isIncluded(values.excluded)) ?? [];
      // Only included variants are sent, so quantities kept for combinations that were left out or
      // no longer exist stay behind. A variant without an entered quantity has undefined here. The
      // warehouse goes along even when its picker is hidden.
      return {
        name,
        baseUnitId,
        code,
        defaultPurchasePrice,
        defaultSalePrice,
        warehouseId,
        salesTaxRateId: taxRateId,
        purchaseTaxRateId: taxRateId,
        options,
        variants: included.map(({ key, attributes, sku }) => ({
          attributes,
          sku,
          openingQuantity: values.openings[key],
        })),
      };
    },
    submit: groupedProducts.create,
    fallback: 'Gruplu stok kaydedilemedi.',
  });

  const { values, setValues } = form;
  const { name, rows, excluded, openings } = values;
  // Hundreds of variants follow the typing, and don't hold it up.
  const shown = useDeferredValue(values);
  // The options come from the same deferred values as the combinations, so that the labels below
  // fit the variants they belong to.
  const { options, combinations } = combine(baseCodeOf(shown), shown.rows);
  // What is left out is read from the current values, so a toggle counts at once even while the
  // list lags. With six combinations and one left out, the heading shows 5/6 and the save button
  // counts 5.
  const included = combinations?.filter(isIncluded(excluded)) ?? [];
  // Counts places from 0, unlike the place that OptionPanel shows. The other rows keep their
  // identity; only the changed one is copied.
  const setRow = (place: number, changes: Partial<OptionRow>) =>
    setValues({ rows: rows.map((row, index) => (index === place ? { ...row, ...changes } : row)) });

  return (
    <FormScreen
      form={form}
      redirectTo={({ id }) => `/inventory/grouped/${id}`}
      saveLabel={`${included.length} varyantla kaydet`}
      canSave={name.trim() !== '' && included.length > 0}
    >
      <Panel>
        <TextField
          label="Stok adı"
          required
          maxLength={200}
          placeholder="Ör. Basic Tişört"
          {...form.field('name')}
        />
        <CodeField label="Ana stok kodu" placeholder="Boşsa otomatik" {...form.field('code')} />
        <PickerField label="Birim" source={lookups} {...form.choice('baseUnitId')} />
        <FieldRow>
          {mayViewCosts && <AmountField label="Alış fiyatı" {...form.field('defaultPurchasePrice')} />}
          <AmountField label="Satış fiyatı" {...form.field('defaultSalePrice')} />
        </FieldRow>
        <VatNote />
      </Panel>

      <SectionTitle>Özellikler</SectionTitle>
      {rows.map((row, index) => (
        // Rows are only ever added at the end.
        // biome-ignore lint/suspicious/noArrayIndexKey: see above
        <OptionPanel key={index} place={index + 1} row={row} onChange={(changes) => setRow(index, changes)} />
      ))}
      {rows.length < MAX_OPTIONS && (
        <Button
          label="+ Özellik ekle"
          variant="secondary"
          onPress={() => setValues({ rows: [...rows, emptyRow] })}
        />
      )}

      <SectionTitle>{`Varyantlar (${included.length}/${combinations?.length ?? 0})`}</SectionTitle>
      {!combinations && <Muted>{TOO_MANY_COMBINATIONS}</Muted>}
      {combinations?.length === 0 && (
        <Muted>Özellik değerlerini girince kombinasyonlar burada listelenir.</Muted>
      )}
      {combinations?.map(({ key, attributes, sku }) => (
        <VariantPanel
          key={key}
          combination={key}
          label={variantLabel(attributes, options)}
          sku={sku}
          included={!excluded.includes(key)}
          opening={openings[key] ?? ''}
          onChange={setValues}
        />
      ))}
      {Object.values(openings).some(Boolean) && (
        <PickerField label="Açılış deposu" source={warehouses.source} {...form.choice('warehouseId')} />
      )}
    </FormScreen>
  );
}

type VariantPanelProps = {
  /**
   * The key of the combination, under another name because React doesn't hand key on to a
   * component as a prop.
   */
  combination: string;
  label: string;
  sku: string;
  included: boolean;
  opening: string;
  /**
   * Takes a function from the present choice to the change, which lets the form's setValues be
   * passed as it is.
   */
  onChange: (change: (choice: Choice) => Partial<Choice>) => void;
};

/** Takes plain texts, so that of hundreds only the one that changes is drawn again. */
function VariantPanel({ combination, label, sku, included, opening, onChange }: VariantPanelProps) {
  // Starts from the choice handed in by the form, so the panel needs no list as a prop and changes
  // made in quick succession build on each other. The opening quantity is left alone and is there
  // again when the variant is taken back in.
  const include = (isIncluded: boolean) =>
    onChange(({ excluded }) => ({
      excluded: isIncluded ? excluded.filter((key) => key !== combination) : [...excluded, combination],
    }));
  // Clearing the field leaves an empty text under the key. That counts as no quantity when the
  // screen decides whether to ask for the warehouse.
  const open = (quantity: string) =>
    onChange(({ openings }) => ({ openings: { ...openings, [combination]: quantity } }));
  return (
    <Panel>
      <Toggle label={`${label} · ${sku}`} value={included} onChange={include} />
      {included && (
        <DecimalField
          label="Açılış miktarı"
          aria-label={`${label} açılış miktarı`}
          value={opening}
          onChange={open}
        />
      )}
    </Panel>
  );
}

type OptionPanelProps = {
  /** Counted from 1. */
  place: number;
  row: OptionRow;
  onChange: (changes: Partial<OptionRow>) => void;
};

/**
 * A preset replaces the values but fills in the name only if there is none: on a row named Ton,
 * the Renk chip sets the colours and Ton stays. A chip is marked only while the text is exactly
 * its preset, so any edit unmarks it.
 */
const OptionPanel = ({ place, row, onChange }: OptionPanelProps) => (
  <Panel>
    <TextField label={`${place}. özellik adı`} value={row.name} onChange={(name) => onChange({ name })} />
    <TextField
      label="Değerler (virgülle)"
      aria-label={`${place}. özellik değerleri`}
      placeholder="Kırmızı, Mavi"
      value={row.values}
      onChange={(values) => onChange({ values })}
    />
    <ChipRow role="group" label={`${place}. özellik için hazır değerler`}>
      {Object.entries(presets).map(([name, values]) => (
        <Chip
          key={name}
          label={name}
          selected={row.values === values}
          onPress={() => onChange({ values, name: row.name.trim() || name })}
        />
      ))}
    </ChipRow>
  </Panel>
);
