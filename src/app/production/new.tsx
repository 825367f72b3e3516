import { useLocalSearchParams } from 'expo-router';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { pageOf, toOptions, useQuery } from '@/data';
import {
  createProductionOrderRequestSchema,
  PRODUCTION_ORDER_KIND_LABELS,
  type ProductionOrderKind,
} from '@/domain';
import { productionApi } from '@/features/production/production-api';
import { DateField, DecimalField, FormScreen, Notice, PickerField, useForm, useToday } from '@/ui';

type Values = {
  kind: ProductionOrderKind;
  bomId: string;
  quantity: string;
  sourceWarehouseId: string;
  targetWarehouseId: string;
  plannedDate: string;
};

const FIELD_LABELS: Record<ProductionOrderKind, { quantity: string; source: string; target: string }> = {
  ASSEMBLY: { quantity: 'Üretilecek miktar', source: 'Bileşen deposu', target: 'Mamul deposu' },
  DISASSEMBLY: {
    quantity: 'Sökülecek miktar',
    source: 'Mamulün çıkacağı depo',
    target: 'Bileşenlerin gireceği depo',
  },
};

export default function NewProductionOrderScreen() {
  const { bomId = '' } = useLocalSearchParams<{ bomId?: string }>();
  const boms = useQuery(pageOf(productionApi.boms()));
  // The list ends after a hundred recipes, and the one that the user comes from may be a later one.
  const preset = useQuery(bomId ? productionApi.bom(bomId) : null).data;
  const listed = boms.data?.items;
  const offered =
    preset?.isActive && listed && !listed.some(({ id }) => id === preset.id) ? [preset, ...listed] : listed;
  const warehouses = useWarehouseChoices();
  const initialValues: Values = {
    kind: 'ASSEMBLY',
    bomId,
    quantity: '1',
    sourceWarehouseId: warehouses.usualId,
    targetWarehouseId: warehouses.usualId,
    plannedDate: useToday(),
  };
  const form = useForm({
    initialValues,
    choices: {
      bomId: toOptions(offered, ({ product, name }) => `${product.name} — ${name}`),
      sourceWarehouseId: warehouses.options,
      targetWarehouseId: warehouses.options,
    },
    schema: createProductionOrderRequestSchema,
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
  const labels = FIELD_LABELS[kind];
  return (
    <FormScreen form={form} saveLabel="İş emri aç" redirectTo={({ id }) => `/production/${id}`}>
      <PickerField label="İş emri türü" labels={PRODUCTION_ORDER_KIND_LABELS} {...form.field('kind')} />
      <PickerField label="Reçete" required searchable source={boms} {...form.choice('bomId')} />
      {listed?.length === 0 && <Notice>Reçeteler web veya masaüstü uygulamasından tanımlanır.</Notice>}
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
      <DateField label="Planlanan tarih" required {...form.field('plannedDate')} />
    </FormScreen>
  );
}
