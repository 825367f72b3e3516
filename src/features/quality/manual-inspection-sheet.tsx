/*
 * Opens an inspection by hand from a product, a warehouse and a quantity, then goes to the page of
 * the new inspection by the id that the answer brings. The form holds the picked product as one
 * object, and `toRequest` takes it apart into the product id and the lot code.
 */
import { useRouter } from 'expo-router';
import { ProductButton } from '@/business/product-buttons';
import { useWarehouses, warehouseOptions } from '@/data';
import { qualityInspectionCreateSchema } from '@/domain';
import { DecimalField, FormSheet, PickerField, useForm } from '@/ui';
import { quality } from './quality-api';
import { inspectedQuantity } from './quantities';

type Values = {
  /**
   * Picking another product replaces the whole object, so the lot of an earlier one can't stay
   * behind.
   */
  productId: { id: string; label: string; lotCode?: string } | null;
  warehouseId: string;
  quantity: string;
};

const initialValues: Values = { productId: null, warehouseId: '', quantity: '' };

/** Inspects goods for which no receipt or work order asks. */
export function ManualInspectionSheet({ onClose }: { onClose: () => void }) {
  const router = useRouter();
  const warehouses = useWarehouses();
  const form = useForm({
    initialValues,
    choices: { warehouseId: warehouseOptions(warehouses.data) },
    schema: qualityInspectionCreateSchema,
    // With no product picked the id is an empty string; `canSave` asks for a product before that
    // could matter.
    toRequest: ({ productId: product, warehouseId, quantity }) => ({
      trigger: 'MANUAL' as const,
      productId: product?.id ?? '',
      warehouseId,
      quantity: inspectedQuantity(quantity),
      lotCode: product?.lotCode,
    }),
    submit: quality.open,
    fallback: 'Muayene açılamadı.',
  });
  // An empty quantity counts as 0 and a text that is no number as NaN; neither is greater than 0,
  // so `canSave` stays false.
  const { productId: product, warehouseId, quantity } = form.values;
  return (
    <FormSheet
      title="Elle muayene"
      form={form}
      saveLabel="Muayene aç"
      canSave={product !== null && warehouseId !== '' && Number(quantity) > 0}
      onClose={onClose}
      onSaved={({ id }) => router.push(`/quality/${id}`)}
    >
      <ProductButton
        label={product?.label ?? 'Ürün seç'}
        onPick={({ product: { id, code, name }, lotCode }) =>
          form.setValues({ productId: { id, label: `${code} · ${name}`, lotCode: lotCode ?? undefined } })
        }
      />
      <PickerField label="Depo" required source={warehouses} {...form.choice('warehouseId')} />
      <DecimalField label="Miktar" required {...form.field('quantity')} />
    </FormSheet>
  );
}
