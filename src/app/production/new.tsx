/*
 * Opens a production order from a recipe, a quantity, two warehouses and a date. A bomId in the
 * address preselects a recipe, which is loaded here first. The form keeps the whole recipe and
 * sends only its id, and the chosen kind sets the labels of the quantity and the warehouses. After
 * saving, the user is taken to the new order.
 */
import { useLocalSearchParams } from 'expo-router';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { useQuery } from '@/data';
import {
  createProductionOrderRequestSchema,
  PRODUCTION_ORDER_KIND_LABELS,
  type ProductionOrderKind,
} from '@/domain';
import { ORDER_TEXTS } from '@/features/production/order-texts';
import { type BomSummary, productionApi } from '@/features/production/production-api';
import { RecipeField } from '@/features/production/recipe-field';
import { DateField, DecimalField, FormScreen, PickerField, useForm, useToday } from '@/ui';

/**
 * The bomId field holds the chosen recipe itself, or null before a choice, in spite of its name.
 */
type Values = {
  kind: ProductionOrderKind;
  bomId: BomSummary | null;
  quantity: string;
  sourceWarehouseId: string;
  targetWarehouseId: string;
  plannedDate: string;
};

export default function NewProductionOrderScreen() {
  const { bomId = '' } = useLocalSearchParams<{ bomId?: string }>();
  // Without a bomId there is nothing to ask for and preset stays undefined. A recipe that turns
  // out to be inactive is not offered either, so the field then starts empty.
  const preset = useQuery(bomId ? productionApi.bom(bomId) : null).data;
  const warehouses = useWarehouseChoices();
  const initialValues: Values = {
    kind: 'ASSEMBLY',
    bomId: preset?.isActive ? preset : null,
    quantity: '1',
    sourceWarehouseId: warehouses.usualId,
    targetWarehouseId: warehouses.usualId,
    plannedDate: useToday(),
  };
  const form = useForm({
    initialValues,
    choices: {
      sourceWarehouseId: warehouses.options,
      targetWarehouseId: warehouses.options,
    },
    schema: createProductionOrderRequestSchema,
    // A missing recipe becomes an empty string here; the message for the user comes from the check
    // below.
    toRequest: ({ bomId, ...request }) => ({ ...request, bomId: bomId?.id ?? '' }),
    // Written as not above zero, instead of zero or less, so that NaN is refused as well. An empty
    // quantity gives 0 and 'abc' gives NaN, and both bring the message, while '0.5' passes.
    validate: ({ bomId, quantity }) => ({
      bomId: !bomId && 'Reçete seçin.',
      quantity: !(Number(quantity) > 0) && 'Miktar sıfırdan büyük olmalıdır.',
    }),
    submit: productionApi.create,
    pending: null,
    success: 'İş emri açıldı.',
    fallback: 'İş emri oluşturulamadı.',
  });
  const { kind } = form.values;
  const labels = ORDER_TEXTS[kind];
  return (
    <FormScreen form={form} saveLabel="İş emri aç" redirectTo={({ id }) => `/production/${id}`}>
      <PickerField label="İş emri türü" labels={PRODUCTION_ORDER_KIND_LABELS} {...form.field('kind')} />
      <RecipeField {...form.field('bomId')} />
      <DecimalField label={labels.quantity} required selectTextOnFocus {...form.field('quantity')} />
      <PickerField
        label={labels.source}
        required
        source={warehouses.source}
        {...form.choice('sourceWarehouseId')}
      />
      <PickerField
        label={labels.target}
        required
        source={warehouses.source}
        {...form.choice('targetWarehouseId')}
      />
      <DateField label="Planlanan tarih (YYYY-AA-GG)" required {...form.field('plannedDate')} />
    </FormScreen>
  );
}
