/*
 * Draws the form that creates or edits a campaign, and turns what was typed into the request.
 * `CampaignForm` owns the state through `useEditForm`, and the parts for benefit and scope read
 * and write that same form, so a part that is taken off the screen loses nothing. On saving,
 * `toRequest` drops what the chosen type and scope have no use for, and the schema's errors come
 * back under the request's field names. Values without a field here travel along unseen.
 */
import { ProductButton } from '@/business/product-buttons';
import { type Campaign, campaigns, type QueryResult, useBrands, useCategories } from '@/data';
import { View } from '@/design-system';
import {
  CAMPAIGN_CHANNEL_LABELS,
  CAMPAIGN_SCOPE_LABELS,
  CAMPAIGN_TYPE_LABELS,
  CART_CAMPAIGN_TYPES,
  type CampaignChannel,
  type CampaignScope,
  type CampaignType,
  upsertCampaignRequestSchema,
} from '@/domain';
import {
  AmountField,
  Chip,
  DateField,
  DecimalField,
  FieldMessage,
  FieldRow,
  type Form,
  FormScreen,
  joinTexts,
  kitStyles,
  MultiChoiceField,
  Muted,
  PickerField,
  QueryView,
  RateField,
  SectionTitle,
  TextField,
  TimeField,
  Toggle,
  useEditForm,
  useToday,
  WeekdayField,
  WholeNumberField,
} from '@/ui';

type Named = { id: string; name: string };

/**
 * Quantities, amounts and times are kept as text, just as they are typed, and an empty text means
 * that none is given. `toRequest` passes the text on without turning it into numbers.
 */
type Values = {
  name: string;
  type: CampaignType;
  value: string;
  buyQuantity: string;
  payQuantity: string;
  startsAt: string;
  endsAt: string;
  startTime: string;
  endTime: string;
  daysOfWeek: readonly number[];
  channels: readonly CampaignChannel[];
  scope: CampaignScope;
  /**
   * The names are here for the chips. The request gets the ids alone, as `productIds`.
   */
  products: readonly Named[];
  categoryIds: readonly string[];
  brandIds: readonly string[];
  minAmount: string;
  maxDiscount: string;
  priority: number;
  stackable: boolean;
  isActive: boolean;
  /** These have no fields here, and go back as they came. */
  code: string;
  description: string;
  minQuantity: string;
  customerGroupIds: readonly string[];
  usageLimit: number | null;
};

/**
 * A new campaign starts as a percentage on all products, from the day passed in. The quantities 3
 * and 2 are there in case the type is changed to `BUY_X_GET_Y`: take three, pay for two.
 */
const newCampaign = (startsAt: string): Values => ({
  name: '',
  type: 'PERCENT_DISCOUNT',
  value: '',
  buyQuantity: '3',
  payQuantity: '2',
  startsAt,
  endsAt: '',
  startTime: '',
  endTime: '',
  daysOfWeek: [],
  channels: [],
  scope: 'ALL',
  products: [],
  categoryIds: [],
  brandIds: [],
  minAmount: '',
  maxDiscount: '',
  priority: 0,
  stackable: false,
  isActive: true,
  code: '',
  description: '',
  minQuantity: '',
  customerGroupIds: [],
  usageLimit: null,
});

/** The request has only what the campaign's type and scope ask for. */
function toRequest({ type, value, buyQuantity, payQuantity, scope, products, ...campaign }: Values) {
  // The lists are taken out of `fields` because they are readonly in `Values`, and the request
  // gets copies of them. The form keeps choices that the request leaves out: with three products
  // chosen and the scope then set to `BRANDS`, `productIds` goes out as `[]`, while the three are
  // still there if the scope is set back. For `BUY_X_GET_Y` the `value` is sent as '0', whatever
  // was typed before; for the other types the two quantities are not sent.
  const { categoryIds, brandIds, daysOfWeek, channels, customerGroupIds, usageLimit, ...fields } = campaign;
  return {
    ...fields,
    type,
    ...(type === 'BUY_X_GET_Y' ? { value: '0', buyQuantity, payQuantity } : { value }),
    daysOfWeek: [...daysOfWeek],
    channels: [...channels],
    scope,
    productIds: scope === 'PRODUCTS' ? products.map(({ id }) => id) : [],
    categoryIds: scope === 'CATEGORIES' ? [...categoryIds] : [],
    brandIds: scope === 'BRANDS' ? [...brandIds] : [],
    customerGroupIds: [...customerGroupIds],
    usageLimit,
  };
}

/** Creates a campaign, or with one edits it. */
export function CampaignForm({ campaign }: { campaign: Campaign | null }) {
  // With `null` there is no record and no query, so the form starts from `newCampaign`. With a
  // campaign, the query asks for that one by its id.
  const form = useEditForm({
    record: campaign,
    query: campaign && campaigns.get(campaign.id),
    initialValues: newCampaign(useToday()),
    // `productIds` and `scopeNames` are matched by position, so their order must not be changed on
    // the way. Where a name is missing the id stands in: ids `['1', '2']` with names `['A']` give
    // the chips "A" and "2".
    toValues: ({ productIds, scopeNames }) => ({
      products: productIds.map((id, index) => ({ id, name: scopeNames[index] ?? id })),
    }),
    schema: upsertCampaignRequestSchema,
    toRequest,
    create: campaigns.create,
    update: (request, { id }) => campaigns.update(id, request),
    fallback: 'Kampanya kaydedilemedi.',
  });
  // `name` is trimmed for `canSave`, so a name of spaces alone can't be saved. `type` decides
  // whether the note about sharing out a cart discount is shown.
  const { name, type } = form.values;
  return (
    <FormScreen form={form} canSave={name.trim() !== ''} testID="campaign-form">
      <TextField label="Kampanya adı" required maxLength={150} {...form.field('name')} />
      <PickerField label="Tür" labels={CAMPAIGN_TYPE_LABELS} {...form.field('type')} />
      <BenefitFields form={form} />

      <SectionTitle>Geçerlilik</SectionTitle>
      <FieldRow>
        <DateField label="Başlangıç" required {...form.field('startsAt')} />
        <DateField label="Bitiş (isteğe bağlı)" {...form.field('endsAt')} />
      </FieldRow>
      <FieldRow>
        <TimeField label="Saat başlangıç" placeholder="17:00" {...form.field('startTime')} />
        <TimeField label="Saat bitiş" placeholder="19:00" {...form.field('endTime')} />
      </FieldRow>
      <WeekdayField label="Günler (boşsa her gün)" {...form.field('daysOfWeek')} />
      <MultiChoiceField
        label="Kanallar (boşsa hepsi)"
        labels={CAMPAIGN_CHANNEL_LABELS}
        {...form.field('channels')}
      />

      <SectionTitle>Kapsam</SectionTitle>
      <PickerField label="Hangi ürünlerde" labels={CAMPAIGN_SCOPE_LABELS} {...form.field('scope')} />
      <ScopeFields form={form} />

      <SectionTitle>Koşullar</SectionTitle>
      <FieldRow>
        <AmountField label="Sepet en az (₺)" {...form.field('minAmount')} />
        <AmountField label="En fazla indirim (₺)" {...form.field('maxDiscount')} />
      </FieldRow>
      {CART_CAMPAIGN_TYPES.includes(type) && (
        <Muted>Sepet indirimi kapsamdaki satırlara tutarları oranında dağıtılır.</Muted>
      )}
      <WholeNumberField label="Öncelik (büyük önce)" {...form.field('priority')} />
      <Toggle label="Diğer kampanyalarla birlikte uygulanabilir" {...form.field('stackable')} />
      <Toggle label="Aktif" {...form.field('isActive')} />
    </FormScreen>
  );
}

type PartProps = { form: Form<Values> };

/** What the customer gets. */
function BenefitFields({ form }: PartProps) {
  // There is no default case. A campaign type that is added needs its case here, or the form would
  // have no field for its benefit.
  const { type } = form.values;
  switch (type) {
    case 'BUY_X_GET_Y':
      return (
        <FieldRow>
          <DecimalField label="Al" keyboardType="number-pad" {...form.field('buyQuantity')} />
          <DecimalField label="Öde" keyboardType="number-pad" {...form.field('payQuantity')} />
        </FieldRow>
      );
    // These types and the ones below share the one `value`. Whether 10 means a percentage, a price
    // or an amount is told by `type` alone.
    case 'PERCENT_DISCOUNT':
    case 'CART_PERCENT':
      return <RateField label="İndirim oranı (%)" required {...form.field('value')} />;
    case 'FIXED_PRICE':
      return <AmountField label="Kampanya fiyatı (KDV dahil)" required {...form.field('value')} />;
    case 'AMOUNT_DISCOUNT':
    case 'CART_AMOUNT':
      return <AmountField label="İndirim tutarı (KDV dahil)" required {...form.field('value')} />;
  }
}

/** The products that the campaign covers, or what they have in common. */
function ScopeFields({ form }: PartProps) {
  // Both hooks run before the switch, since React needs the same hooks in the same order on each
  // render, and the scope can change between two of them.
  const categories = useCategories();
  const brands = useBrands();
  switch (form.values.scope) {
    case 'ALL':
      return null;
    case 'PRODUCTS':
      return <ChosenProducts form={form} />;
    case 'CATEGORIES':
      return <GroupChips label="Kategoriler" query={categories} {...form.field('categoryIds')} />;
    case 'BRANDS':
      return <GroupChips label="Markalar" query={brands} {...form.field('brandIds')} />;
  }
}

/**
 * Adding and removing go through the updater form of `setValues`, which works from the latest
 * products, so several picks in a row don't overwrite one another. Picking a product that is there
 * already returns `{}` and changes nothing. The error is looked up as `productIds`, the name in
 * the request, although the form's own value is `products`.
 */
function ChosenProducts({ form }: PartProps) {
  const { products } = form.values;
  return (
    <View style={kitStyles.field}>
      <View role="group" aria-label="Seçili ürünler" style={kitStyles.wrapRow}>
        {products.map(({ id, name }) => (
          <Chip
            key={id}
            label={`${name} ✕`}
            accessibilityLabel={`${name} çıkar`}
            selected
            onPress={() =>
              form.setValues((last) => ({ products: last.products.filter((product) => product.id !== id) }))
            }
          />
        ))}
      </View>
      <ProductButton
        label="Ürün ekle"
        many
        stockedOnly={false}
        onPick={({ product: { id, code, name } }) =>
          form.setValues(({ products }) =>
            products.some((product) => product.id === id)
              ? {}
              : { products: [...products, { id, name: joinTexts(code, name) }] },
          )
        }
      />
      <FieldMessage error={form.errorOf('productIds')} />
    </View>
  );
}

/**
 * `value`, `onChange` and `error` come from spreading `form.field(...)`, so their names have to
 * match what that returns.
 */
type GroupChipsProps = {
  label: string;
  query: QueryResult<(Named & { isActive: boolean })[]>;
  value: readonly string[];
  onChange: (ids: string[]) => void;
  error?: string;
};

/** Offers the groups in use, and those that the campaign has had since before they went out of it. */
const GroupChips = ({ query, value, ...field }: GroupChipsProps) => (
  <QueryView query={query} empty={{ title: 'Henüz seçenek yok.' }}>
    {(groups) => {
      // With `value` `['b']`, an active a and inactive b and c, the choices are a and b. Without
      // the second condition b would stay in the campaign with no chip to take it out by. `value`
      // is the current choice, so b is gone from the offer once it is deselected.
      const offered = groups.filter(({ id, isActive }) => isActive || value.includes(id));
      const labels = Object.fromEntries(offered.map(({ id, name }) => [id, name]));
      return <MultiChoiceField {...field} labels={labels} value={value} />;
    }}
  </QueryView>
);
