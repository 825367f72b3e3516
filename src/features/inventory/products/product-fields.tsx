/*
 * Renders the form of a product card, for a new product and for a stored one alike. The sections
 * share one form object, which holds the values, and write their changes back through it. Where
 * one field affects others, as with currency, lots and expiry, the handler passes a set of changes
 * computed in product-values to the form. What is fixed once the card exists is disabled, or
 * replaced by a note, when isNew is false.
 */
import { PRODUCT_TYPE_LABELS } from '@/business/labels';
import type { StockLookups } from '@/business/use-stock-lookups';
import {
  categoryOptions,
  type ProductRecord,
  toOptions,
  unitOptions,
  usePriceLevelNames,
  useTags,
} from '@/data';
import {
  AmountField,
  ChoiceField,
  CodeField,
  DecimalField,
  FieldMessage,
  FieldRow,
  type Form,
  Muted,
  Panel,
  PickerField,
  percent,
  SectionTitle,
  TagField,
  TextField,
  Toggle,
} from '@/ui';
import { type ProductValues, withCurrency, withExpiry, withLots } from './product-values';
import { useMayViewCosts } from './use-may-view-costs';
import { VatNote } from './vat-note';

/**
 * Both the form and the stored card are needed for the currency, as withCurrency compares what is
 * typed with what was saved.
 */
type FieldsProps = {
  form: Form<ProductValues>;
  /** The card that is edited. */
  stored?: ProductRecord;
};

type ProductFieldsProps = FieldsProps & {
  /** Code, unit and barcode are given once, with the new card. */
  isNew: boolean;
  /**
   * The pickers take their source from here, so one set of lookups serves units, categories,
   * brands and tax rates.
   */
  lookups: StockLookups;
};

/** What the pickers of a product card offer. */
export function productChoices({ units, categories, brands, taxRates }: StockLookups) {
  // Purchase and sales tax offer the same rates, so the options are built once and used under both
  // keys.
  const rates = toOptions(taxRates, ({ name, rate }) => `${name} (${percent(rate)})`);
  // The keys are the names that the pickers below pass to form.choice, so renaming a field means
  // renaming it here too. Categories stay undefined until they have been read.
  return {
    baseUnitId: unitOptions(units),
    categoryId: categories && categoryOptions(categories),
    brandId: toOptions(brands, ({ name }) => name),
    purchaseTaxRateId: rates,
    salesTaxRateId: rates,
  };
}

/** The fields of a product card. */
export const ProductFields = (props: ProductFieldsProps) => (
  <>
    <BasicFields {...props} />
    <UnitFields {...props} />
    <PriceFields {...props} />
    <StockFields {...props} />
    <BarcodeFields {...props} />
    <PhysicalFields {...props} />
  </>
);

/**
 * Category and brand can be left empty or cleared on a new card, while on a stored one they can
 * only be exchanged for another. The code is likewise open only at creation, when an empty one is
 * allowed.
 */
function BasicFields({ form, isNew, lookups }: ProductFieldsProps) {
  return (
    <Panel>
      <SectionTitle>Temel Bilgiler</SectionTitle>
      <TextField label="Ad" required maxLength={200} {...form.field('name')} />
      <CodeField
        label="Ürün kodu"
        editable={isNew}
        hint={isNew ? 'Boş bırakılırsa otomatik atanır.' : 'Ürün kodu sonradan değiştirilemez.'}
        {...form.field('code')}
      />
      <ChoiceField label="Tür" labels={PRODUCT_TYPE_LABELS} {...form.field('type')} />
      <TextField label="Kısa açıklama" maxLength={500} {...form.field('shortDescription')} />
      <TextField label="Açıklama" multiline maxLength={10_000} {...form.field('description')} />
      <PickerField label="Kategori" allowClear={isNew} source={lookups} {...form.choice('categoryId')} />
      <PickerField label="Marka" allowClear={isNew} source={lookups} {...form.choice('brandId')} />
      <TagField tags={useTags().data ?? []} {...form.field('tagIds')} />
    </Panel>
  );
}

/**
 * The base unit is locked on a stored card because earlier movements were counted in it. The tax
 * rates can still be changed there, but no longer cleared.
 */
function UnitFields({ form, isNew, lookups }: ProductFieldsProps) {
  return (
    <Panel>
      <SectionTitle>Birim ve Vergi</SectionTitle>
      <PickerField
        label="Ana birim"
        required
        disabled={!isNew}
        source={lookups}
        {...form.choice('baseUnitId')}
      />
      {!isNew && <Muted>Ana birim, hareket geçmişini bozmamak için sonradan değiştirilemez.</Muted>}
      <PickerField
        label="Alış vergi oranı"
        allowClear={isNew}
        source={lookups}
        {...form.choice('purchaseTaxRateId')}
      />
      <PickerField
        label="Satış vergi oranı"
        allowClear={isNew}
        source={lookups}
        {...form.choice('salesTaxRateId')}
      />
      <Muted>Vergi oranları şirketinizin tanımladığı oranlardır; mevzuat kaynağı değildir.</Muted>
    </Panel>
  );
}

/**
 * The currency's onChange has to come after the spread of form.field, or the plain handler would
 * win and the prices would stay. On a card stored in TRY with a sale price of '100', typing USD
 * empties that price if it is untouched, and typing TRY again restores it if it is still empty. A
 * price the user has changed is kept. With fewer than three letters typed, only the currency
 * changes.
 */
function PriceFields({ form, stored }: FieldsProps) {
  const [first, second, third] = usePriceLevelNames();
  return (
    <Panel>
      <SectionTitle>Fiyatlandırma</SectionTitle>
      <CodeField
        label="Para birimi"
        maxLength={3}
        hint={stored && 'Değişirse fiyatlar yeniden girilir.'}
        {...form.field('currency')}
        onChange={(currency) => form.setValues((last) => withCurrency(currency, last, stored))}
      />
      <AmountField label={`Satış fiyatı · ${first}`} {...form.field('defaultSalePrice')} />
      <AmountField label={second} placeholder="Boşsa Fiyat 1" {...form.field('salePrice2')} />
      <AmountField label={third} placeholder="Boşsa Fiyat 1" {...form.field('salePrice3')} />
      {useMayViewCosts() && (
        <AmountField label="Varsayılan alış fiyatı" {...form.field('defaultPurchasePrice')} />
      )}
      <VatNote />
    </Panel>
  );
}

/**
 * The keys are the form's values, which toProductRequest turns into null, true and false. They
 * must match the keys of NEGATIVE_STOCK in product-values.
 */
const NEGATIVE_STOCK_LABELS = { inherit: 'Depo/şirket varsayılanı', allow: 'İzin ver', deny: 'Reddet' };

/**
 * The fields appear for STOCKED products only, but switching the type doesn't wipe what was
 * entered: it comes back with the type, and toProductRequest leaves it out meanwhile. Lots and
 * expiry are tied together by their handlers, which therefore follow the spread: turning expiry on
 * turns lots on, and turning lots off turns expiry off. The errors for expiry and serial numbers
 * are rendered separately, below the toggles.
 */
function StockFields({ form }: FieldsProps) {
  const { type } = form.values;
  return (
    <Panel>
      <SectionTitle>Stok Ayarları</SectionTitle>
      {type === 'NON_STOCKED' && <Muted>Stoksuz ürünlerde stok takibi yapılmaz.</Muted>}
      {type === 'SERVICE' && <Muted>Hizmet kartlarında stok takibi yapılmaz.</Muted>}
      {type === 'STOCKED' && (
        <>
          <ChoiceField
            label="Negatif stok"
            labels={NEGATIVE_STOCK_LABELS}
            {...form.field('allowNegativeStock')}
          />
          <DecimalField label="Minimum stok" {...form.field('minStock')} />
          <DecimalField label="Maksimum stok" {...form.field('maxStock')} />
          <DecimalField label="Yeniden sipariş seviyesi" {...form.field('reorderLevel')} />
          <Toggle label="Seri numarası takibi" {...form.field('isSerialTracked')} />
          <Toggle
            label="Lot takibi"
            {...form.field('isLotTracked')}
            onChange={(on) => form.setValues(withLots(on))}
          />
          <Toggle
            label="Son kullanma tarihi takibi"
            hint="Lot takibi gerektirir."
            {...form.field('trackExpiry')}
            onChange={(on) => form.setValues(withExpiry(on))}
          />
          <FieldMessage error={form.errorOf('trackExpiry')} />
          <FieldMessage error={form.errorOf('isSerialTracked')} />
        </>
      )}
    </Panel>
  );
}

/**
 * Only a new card takes a barcode here. For a stored one toProductValues leaves primaryBarcode
 * empty, since barcodes are kept with the variants, so a field would wrongly look as if there were
 * none. The choice of variants is offered for STOCKED products alone.
 */
const BarcodeFields = ({ form, isNew }: ProductFieldsProps) => (
  <Panel>
    <SectionTitle>Barkodlar ve Varyantlar</SectionTitle>
    {isNew ? (
      <>
        <TextField
          label="Ana barkod"
          keyboardType="number-pad"
          hint="Ek barkodlar ve varyant barkodları kayıttan sonra ürün detayından eklenir."
          {...form.field('primaryBarcode')}
        />
        {form.values.type === 'STOCKED' && (
          <Toggle
            label="Varyantlı ürün"
            hint="Beden/renk gibi varyantlar kayıttan sonra eklenir."
            {...form.field('hasVariants')}
          />
        )}
      </>
    ) : (
      <Muted>Barkod, varyant, tedarikçi ve görseller ürün detayındaki ilgili sekmelerden yönetilir.</Muted>
    )}
  </Panel>
);

/**
 * These fields don't depend on the product's type or on whether the card is new. The country may
 * be typed in lower case, as toProductRequest capitalises it: 'tr' is sent as 'TR'.
 */
const PhysicalFields = ({ form }: FieldsProps) => (
  <Panel>
    <SectionTitle>Fiziksel Bilgiler</SectionTitle>
    <DecimalField label="Ağırlık (kg)" {...form.field('weightKg')} />
    <DecimalField label="Hacim (m³)" {...form.field('volumeM3')} />
    <FieldRow>
      <DecimalField label="En (cm)" {...form.field('widthCm')} />
      <DecimalField label="Boy (cm)" {...form.field('heightCm')} />
      <DecimalField label="Derinlik (cm)" {...form.field('depthCm')} />
    </FieldRow>
    <CodeField label="Menşe ülke (ISO, 2 harf)" maxLength={2} {...form.field('countryOfOrigin')} />
    <TextField label="Üretici kodu" maxLength={60} {...form.field('manufacturerCode')} />
  </Panel>
);
