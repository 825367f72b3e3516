/*
 * Adds and edits cards for services and expense items, which have no stock. Both sheets draw the
 * same fields and differ in their form: the one for a new card starts from the usual unit and VAT
 * rate, the other from the stored card. The lookups give the pickers their choices, and each form
 * passes its values through withOneTaxRate on the way to the service. The single VAT field thereby
 * fills both rates of the product.
 */
import { useStockLookups } from '@/business/use-stock-lookups';
import { inventory, type ProductRecord, toOptions, unitOptions } from '@/data';
import { createProductRequestSchema, type ProductType, updateProductRequestSchema } from '@/domain';
import {
  AmountField,
  type Form,
  FormSheet,
  PickerField,
  percent,
  TextField,
  useEditForm,
  useForm,
} from '@/ui';
import { useMayViewCosts } from '../products/use-may-view-costs';

/** What is sold or bought without any stock. */
export type UnstockedType = Exclude<ProductType, 'STOCKED'>;

const typeLabels: Record<UnstockedType, string> = {
  SERVICE: 'Hizmet (satışta)',
  NON_STOCKED: 'Masraf kalemi (alışta)',
};

/**
 * Holds what the fields show, prices as text. An empty string means that nothing was entered or
 * chosen, and salesTaxRateId stands for both VAT rates.
 */
type Values = {
  type: UnstockedType;
  name: string;
  baseUnitId: string;
  defaultSalePrice: string;
  defaultPurchasePrice: string;
  salesTaxRateId: string;
};

/**
 * Also gives the edit form its set of fields, so a field added here concerns both sheets.
 */
const newCard: Values = {
  type: 'SERVICE',
  name: '',
  baseUnitId: '',
  defaultSalePrice: '',
  defaultPurchasePrice: '',
  salesTaxRateId: '',
};

type Lookups = ReturnType<typeof useStockLookups>;

/**
 * The keys have to be those of the form's values, as form.choice finds the options by them.
 */
const choicesOf = ({ units, taxRates }: Lookups) => ({
  baseUnitId: unitOptions(units),
  salesTaxRateId: toOptions(taxRates, ({ name, rate }) => `${name} (${percent(rate)})`),
});

/** Here a card has one VAT rate, for sales and purchases alike. */
const withOneTaxRate = ({ salesTaxRateId, ...values }: Values) => {
  // An empty choice becomes undefined, so that no empty id is sent. A chosen rate goes out twice,
  // once for sales and once for purchases.
  const taxRateId = salesTaxRateId || undefined;
  return { ...values, salesTaxRateId: taxRateId, purchaseTaxRateId: taxRateId };
};

const afterSave = { success: 'Kart kaydedildi.', fallback: 'Kart kaydedilemedi.' };

type NewServiceCardSheetProps = { type: UnstockedType; onClose: () => void };

export function NewServiceCardSheet({ type, onClose }: NewServiceCardSheetProps) {
  const lookups = useStockLookups();
  const { units, taxRates } = lookups;
  // Takes the first unit in the list whose code begins with "ad" or "saat" in either case, such as
  // ADET, and otherwise the first unit there is. While the units are loading there is none, and
  // the field starts empty.
  const usualUnit = units?.find(({ code }) => /^(ad|saat)/i.test(code)) ?? units?.[0];
  const usualTaxRate = taxRates?.find(({ isDefault }) => isDefault);
  const form = useForm({
    initialValues: {
      ...newCard,
      type,
      baseUnitId: usualUnit?.id ?? '',
      salesTaxRateId: usualTaxRate?.id ?? '',
    },
    choices: choicesOf(lookups),
    schema: createProductRequestSchema,
    toRequest: withOneTaxRate,
    submit: inventory.products.create,
    ...afterSave,
  });
  return (
    <FormSheet
      title="Yeni kart"
      form={form}
      canSave={form.values.name.trim() !== '' && form.values.baseUnitId !== ''}
      onClose={onClose}
    >
      <ServiceCardFields form={form} lookups={lookups} />
    </FormSheet>
  );
}

type ServiceCardSheetProps = { card: ProductRecord; onClose: () => void };

export function ServiceCardSheet({ card, onClose }: ServiceCardSheetProps) {
  const lookups = useStockLookups(card);
  const form = useEditForm({
    record: card,
    query: inventory.products.get(card.id),
    initialValues: newCard,
    // A product's type can also be STOCKED, which the picker doesn't offer. Whatever isn't
    // NON_STOCKED is shown as a service.
    toValues: ({ type }) => ({ type: type === 'NON_STOCKED' ? type : 'SERVICE' }),
    choices: choicesOf(lookups),
    schema: updateProductRequestSchema,
    toRequest: withOneTaxRate,
    submit: (changes) => inventory.products.update(card.id, changes),
    ...afterSave,
  });
  // A name is enough here, whereas a new card can't be saved without a unit as well.
  return (
    <FormSheet title="Kartı düzenle" form={form} canSave={form.values.name.trim() !== ''} onClose={onClose}>
      <ServiceCardFields form={form} lookups={lookups} stored={card} />
    </FormSheet>
  );
}

type ServiceCardFieldsProps = {
  form: Form<Values>;
  lookups: Lookups;
  /** The card that is edited. If it has a VAT rate, it keeps one: the service has no way to clear it. */
  stored?: ProductRecord;
};

function ServiceCardFields({ form, lookups, stored }: ServiceCardFieldsProps) {
  // Without the right to see costs the purchase price isn't drawn, but it remains one of the
  // form's values.
  const mayViewCosts = useMayViewCosts();
  const currency = stored?.currency;
  return (
    <>
      <PickerField label="Tür" labels={typeLabels} {...form.field('type')} />
      <TextField label="Ad" required maxLength={200} {...form.field('name')} />
      <PickerField label="Birim" required source={lookups} {...form.choice('baseUnitId')} />
      <AmountField label="Satış fiyatı (KDV hariç)" currency={currency} {...form.field('defaultSalePrice')} />
      {mayViewCosts && (
        <AmountField
          label="Alış / maliyet fiyatı"
          currency={currency}
          {...form.field('defaultPurchasePrice')}
        />
      )}
      <PickerField label="KDV" source={lookups} allowClear={!stored} {...form.choice('salesTaxRateId')} />
    </>
  );
}
