/*
 * Changes the prices of many products by one rule, in two steps: preview, then apply. The form
 * holds both the product filter and the rule; submitting it reads a preview and remembers the
 * request that was previewed. The footer button, the preview and the confirmation depend on that
 * remembered request, and applying sends exactly it, so prices can't be updated by a rule whose
 * effect hasn't been shown. Editing the form withdraws all three until the next preview.
 */
import { useRef, useState } from 'react';
import {
  categoryOptions,
  Permission,
  readAnew,
  toOptions,
  useBrands,
  useCategories,
  usePermissions,
  useQuery,
  useTags,
} from '@/data';
import { type ScrollView, View } from '@/design-system';
import {
  BULK_PRICE_FIELD_LABELS,
  BULK_PRICE_OPERATION_LABELS,
  BULK_PRICE_ROUNDING_LABELS,
  type BulkPriceField,
  type BulkPriceOperation,
  type BulkPriceRequest,
  type BulkPriceRounding,
  bulkPriceRequestSchema,
} from '@/domain';
import { BulkPriceHistory } from '@/features/inventory/pricing/bulk-price-history';
import { BulkPricePreview } from '@/features/inventory/pricing/bulk-price-preview';
import { bulkPrices } from '@/features/inventory/pricing/bulk-prices-api';
import { turkishLowerCase } from '@/lib';
import {
  AmountField,
  Button,
  ConfirmAction,
  FieldRow,
  type Form,
  FormPanel,
  labelOptions,
  NOT_A_NUMBER,
  Panel,
  PickerField,
  pullToRefresh,
  qty,
  RateField,
  Screen,
  SectionTitle,
  s,
  TextField,
  Toggle,
  useForm,
} from '@/ui';

/**
 * What the form holds while the user types, flatter than the request: the filter's fields lie
 * beside those of the rule, and an empty string means that nothing was chosen.
 */
type Values = {
  categoryId: string;
  brandId: string;
  tagId: string;
  search: string;
  field: BulkPriceField;
  operation: BulkPriceOperation;
  sourceField: BulkPriceField;
  value: string;
  rounding: BulkPriceRounding;
  includeVariants: boolean;
};

const initialValues: Values = {
  categoryId: '',
  brandId: '',
  tagId: '',
  search: '',
  field: 'SALE1',
  operation: 'PERCENT',
  sourceField: 'PURCHASE',
  value: '',
  rounding: 'CENT',
  includeVariants: true,
};

export default function BulkPricesScreen() {
  const history = useQuery(bulkPrices.history());
  /** The rule that was previewed last. */
  const [rule, setRule] = useState<BulkPriceRequest>();
  // Not sufficient by itself: the dialog also needs a current rule and its preview, and it goes
  // once onDone clears the rule.
  const [confirming, setConfirming] = useState(false);
  const form = useForm({
    initialValues,
    schema: bulkPriceRequestSchema,
    // Moves the filter's fields into an object of their own and sends the source only with
    // FROM_FIELD. With PERCENT the form still holds 'PURCHASE' as its source, but the request
    // carries undefined.
    toRequest: ({ categoryId, brandId, tagId, search, sourceField, ...rule }) => ({
      ...rule,
      filter: { categoryId, brandId, tagId, search, includeSubcategories: true },
      sourceField: rule.operation === 'FROM_FIELD' ? sourceField : undefined,
    }),
    // The rule is remembered only after the preview has been read. If that read rejects, setRule
    // isn't reached and the earlier rule stays as it was.
    submit: async (asked) => {
      await readAnew(bulkPrices.preview(asked));
      setRule(asked);
    },
  });
  // Whatever has been changed since asks for another preview.
  const current = form.dirty ? undefined : rule;
  // Without a current rule the query is null, so there is no preview, and with it no update button
  // and no confirmation.
  const preview = useQuery(current ? bulkPrices.preview(current) : null).data;
  // Lets the preview's layout handler scroll to the place where the preview has been laid out.
  const scroll = useRef<ScrollView>(null);

  return (
    <Screen
      {...pullToRefresh(history)}
      footer={
        current &&
        preview && (
          <Button
            label={`${qty(preview.changed)} fiyatı güncelle`}
            disabled={preview.changed === 0}
            onPress={() => setConfirming(true)}
          />
        )
      }
      scrollRef={scroll}
      testID="bulk-prices"
    >
      <SectionTitle>Ürünler</SectionTitle>
      <ProductFilter form={form} />
      <RulePanel form={form} />
      {current && preview && (
        // It comes up below what has been typed, out of sight.
        <View
          style={{ gap: s.sm }}
          onLayout={({ nativeEvent }) => scroll.current?.scrollTo({ y: nativeEvent.layout.y })}
        >
          <BulkPricePreview {...preview} />
        </View>
      )}
      <SectionTitle>Geçmiş</SectionTitle>
      <BulkPriceHistory query={history} />
      {confirming && current && preview && (
        <ConfirmAction
          visible
          title="Fiyatları güncelle"
          description={`${qty(preview.changed)} ürünün ${turkishLowerCase(BULK_PRICE_FIELD_LABELS[current.field])} değişecek. Geçmişten geri alınabilir.`}
          confirmLabel="Güncelle"
          action={() => bulkPrices.apply(current)}
          success={({ changed }) => `${qty(changed)} fiyat güncellendi.`}
          onClose={() => setConfirming(false)}
          onDone={() => setRule(undefined)}
        />
      )}
    </Screen>
  );
}

type PartProps = { form: Form<Values> };

/** Narrows down which products the rule is for. */
function ProductFilter({ form }: PartProps) {
  const categories = useCategories();
  const brands = useBrands();
  const tags = useTags();
  const nameOf = ({ name }: { name: string }) => name;
  // The props that the three pickers share. The literal true is kept by "as const"; otherwise its
  // type would widen to boolean.
  const choice = (name: 'categoryId' | 'brandId' | 'tagId') => ({
    allowClear: true as const,
    placeholder: 'Tümü',
    value: form.values[name],
    // Clearing a picker hands over null, which is stored as the empty string that the form uses
    // for "no choice".
    onChange: (id: string | null) => form.setValues({ [name]: id ?? '' }),
  });
  return (
    <Panel>
      <PickerField
        label="Kategori (alt kategoriler dahil)"
        searchable
        options={categories.data && categoryOptions(categories.data)}
        source={categories}
        {...choice('categoryId')}
      />
      <FieldRow>
        <PickerField
          label="Marka"
          searchable
          options={toOptions(brands.data, nameOf)}
          source={brands}
          {...choice('brandId')}
        />
        <PickerField
          label="Etiket"
          options={toOptions(tags.data, nameOf)}
          source={tags}
          {...choice('tagId')}
        />
      </FieldRow>
      <TextField label="Kod / ad içinde ara" maxLength={100} {...form.field('search')} />
    </Panel>
  );
}

/**
 * The Record type makes the compiler ask for a label when an operation is added. FROM_FIELD takes
 * a percentage too, so it shares the wording of PERCENT.
 */
const valueLabels: Record<BulkPriceOperation, string> = {
  PERCENT: 'Yüzde (+/-)',
  AMOUNT: 'Tutar (+/-)',
  SET: 'Yeni fiyat',
  FROM_FIELD: 'Yüzde (+/-)',
};

/** What is done to which price. */
function RulePanel({ form }: PartProps) {
  const { field, operation, sourceField, value } = form.values;
  const mayViewCosts = usePermissions().can(Permission.PRODUCT_VIEW_COST);
  // The purchase price is a cost, so it is offered neither as the price to update nor, since the
  // sources come from this list, as the source to users who may not see costs.
  const fields = labelOptions(BULK_PRICE_FIELD_LABELS).filter(
    (option) => option.value !== 'PURCHASE' || mayViewCosts,
  );
  // A price can't be its own source.
  const sources = fields.filter((option) => option.value !== field);
  // Guards against a source that is held in the form but not on offer. The form starts with
  // 'PURCHASE': a user who may not view costs, or who updates the purchase price itself, has to
  // pick another source before FROM_FIELD can be previewed.
  const hasSource = operation !== 'FROM_FIELD' || sources.some((option) => option.value === sourceField);
  // AMOUNT and SET take money, PERCENT and FROM_FIELD a rate. Both fields are bound to the same
  // form value, so what was typed stays in the form when the operation changes.
  const ValueField = operation === 'AMOUNT' || operation === 'SET' ? AmountField : RateField;
  return (
    <FormPanel
      title="Kural"
      form={form}
      saveLabel="Önizle"
      canSave={value !== '' && value !== NOT_A_NUMBER && hasSource}
    >
      <PickerField label="Güncellenecek fiyat" options={fields} {...form.field('field')} />
      <PickerField label="İşlem" labels={BULK_PRICE_OPERATION_LABELS} {...form.field('operation')} />
      {operation === 'FROM_FIELD' && (
        <PickerField label="Kaynak fiyat" options={sources} {...form.field('sourceField')} />
      )}
      <FieldRow>
        <ValueField label={valueLabels[operation]} signed {...form.field('value')} />
        <PickerField label="Yuvarlama" labels={BULK_PRICE_ROUNDING_LABELS} {...form.field('rounding')} />
      </FieldRow>
      {(field === 'PURCHASE' || field === 'SALE1') && (
        <Toggle label="Kendi fiyatı olan varyantlara da uygula" {...form.field('includeVariants')} />
      )}
    </FormPanel>
  );
}
