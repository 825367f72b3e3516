import { useRef, useState } from 'react';
import { ProductPicker } from '@/business/product-picker';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { inventory, useWarehouses, warehouseOptions } from '@/data';
import { createReservationRequestSchema } from '@/domain';
import { readTypedDay } from '@/lib';
import { DecimalField, FormSheet, PickerButton, PickerField, TextField, useForm } from '@/ui';

/** What stays for the next reservation. */
export type KeptFields = { warehouseId: string; quantity: string; expiresAt: string };

const MISSING = 'Ürün ve depo seçin.';
const BAD_END = 'Bitişi 2027-01-31T18:00 gibi yazın.';

/** The end by the clock in Türkiye, where a day alone counts to its end; null for what can't be read. */
function readEnd(typed: string): string | null {
  const [dayText = '', time = '23:59', ...rest] = typed.trim().split(/[T ]+/);
  const day = readTypedDay(dayText);
  const isTime = /^([01]\d|2[0-3]):[0-5]\d$/.test(time) && rest.length === 0;
  return day && isTime ? `${day}T${time}:00+03:00` : null;
}

type ReservationSheetProps = {
  initial: KeptFields;
  onSaved: (values: KeptFields) => void;
  onClose: () => void;
};

/** Keeps goods for somebody. It begins with the search for the product, and ends when there is none. */
export function ReservationSheet({ initial, onSaved, onClose }: ReservationSheetProps) {
  const [pick, setPick] = useState<ProductPick | null>(null);
  const [isPicking, setPicking] = useState(true);
  /** The picker closes in the same moment as it gives its pick. */
  const hasPicked = useRef(false);
  const warehouses = useWarehouses();
  const form = useForm({
    initialValues: { ...initial, productId: '' },
    choices: { warehouseId: warehouseOptions(warehouses.data) },
    schema: createReservationRequestSchema,
    validate: ({ productId, warehouseId, expiresAt }) => ({
      productId: !productId && MISSING,
      warehouseId: !warehouseId && MISSING,
      expiresAt: expiresAt.trim() !== '' && !readEnd(expiresAt) && BAD_END,
    }),
    toRequest: ({ expiresAt, ...values }) => ({
      ...values,
      productVariantId: pick?.variantId,
      expiresAt: readEnd(expiresAt) ?? undefined,
    }),
    submit: async (request, { warehouseId, quantity, expiresAt }) => {
      await inventory.reservations.create(request);
      onSaved({ warehouseId, quantity, expiresAt });
    },
    success: 'Rezervasyon oluşturuldu.',
    fallback: 'Rezervasyon oluşturulamadı.',
  });

  return (
    <FormSheet title="Rezervasyon oluştur" form={form} onClose={onClose}>
      <PickerButton
        label="Ürün"
        required
        placeholder="Ürün seç"
        valueLabel={pick?.product.name}
        error={form.errorOf('productId')}
        onPress={() => setPicking(true)}
      />
      <PickerField label="Depo" required source={warehouses} {...form.choice('warehouseId')} />
      <DecimalField label="Miktar" required selectTextOnFocus {...form.field('quantity')} />
      <TextField
        label="Bitiş (ISO)"
        placeholder="2027-01-31T18:00"
        autoCapitalize="characters"
        {...form.field('expiresAt')}
      />
      <ProductPicker
        visible={isPicking}
        stockedOnly
        onPick={(picked) => {
          hasPicked.current = true;
          setPick(picked);
          form.setValues({ productId: picked.product.id });
        }}
        onClose={() => {
          setPicking(false);
          if (!hasPicked.current) onClose();
        }}
      />
    </FormSheet>
  );
}
