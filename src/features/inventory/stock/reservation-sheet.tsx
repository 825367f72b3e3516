/*
 * Collects a product, a warehouse, a quantity and an optional end, and creates a reservation from
 * them. The product picker is open from the start; its pick fills the form's product and quantity,
 * while the variant stays in `pick` until the request is built. After a successful save the
 * reusable values go back to the caller, which can pass them in as `initial` next time.
 */
import { useRef, useState } from 'react';
import { ProductPicker } from '@/business/product-picker';
import { type ProductPick, pickedQuantity } from '@/business/use-barcode-lookup';
import { inventory, useWarehouses, warehouseOptions } from '@/data';
import { createReservationRequestSchema } from '@/domain';
import { isTime } from '@/lib';
import {
  BAD_DATE,
  DateField,
  DecimalField,
  FieldRow,
  FormSheet,
  isIsoDate,
  PickerButton,
  PickerField,
  TimeField,
  useForm,
} from '@/ui';

/** What stays for the next reservation. */
export type KeptFields = { warehouseId: string; quantity: string; lastDay: string; lastTime: string };

const MISSING = 'Ürün ve depo seçin.';
/** The end by the clock in Türkiye, where a day alone counts to its end. */
const endOf = (day: string, time: string) => (day ? `${day}T${time || '23:59'}:00+03:00` : undefined);

/** Goods kept until a time that is over would be free at once: the day is at fault, or on the last one the time. */
function pastEnd(day: string, time: string) {
  // A missing end becomes an empty text, which parses to NaN; NaN compares as false, so a
  // reservation without an end isn't taken for one that is over.
  const isOver = (end = '') => Date.parse(end) <= Date.now();
  // The day is tried first with its last minute, 23:59. If that is over, no time on that day could
  // help; otherwise a time such as 9:00, entered at noon today, is what is at fault.
  if (isOver(endOf(day, ''))) return { lastDay: 'Bu tarih geçti.' };
  return isOver(endOf(day, time)) ? { lastTime: 'Bu saat geçti.' } : {};
}

type ReservationSheetProps = {
  initial: KeptFields;
  onSaved: (values: KeptFields) => void;
  onClose: () => void;
};

/** Keeps goods for somebody. It begins with the search for the product, and ends when there is none. */
export function ReservationSheet({ initial, onSaved, onClose }: ReservationSheetProps) {
  // The form has just the product's id; the variant, the name on the button and the quantity hint
  // are read from here.
  const [pick, setPick] = useState<ProductPick | null>(null);
  const [isPicking, setPicking] = useState(true);
  /** The picker closes in the same moment as it gives its pick. */
  const hasPicked = useRef(false);
  const warehouses = useWarehouses();
  const form = useForm({
    initialValues: { ...initial, productId: '' },
    choices: { warehouseId: warehouseOptions(warehouses.data) },
    schema: createReservationRequestSchema,
    // A value of false means no error. pastEnd comes last so that its message replaces an earlier
    // one for the same field, and it adds no key when nothing is over. A time without a day is
    // reported on the day.
    validate: ({ productId, warehouseId, lastDay, lastTime }) => ({
      productId: !productId && MISSING,
      warehouseId: !warehouseId && MISSING,
      lastDay: lastDay ? !isIsoDate(lastDay) && BAD_DATE : lastTime !== '' && 'Bitiş gününü de yazın.',
      lastTime: lastTime !== '' && !isTime(lastTime) && 'Saati 18:00 gibi yazın.',
      ...pastEnd(lastDay, lastTime),
    }),
    // Day and time are left out of the request and become one `expiresAt`: 2035-01-05 without a
    // time gives 2035-01-05T23:59:00+03:00, and no day gives no end.
    toRequest: ({ lastDay, lastTime, ...values }) => ({
      ...values,
      productVariantId: pick?.variantId,
      expiresAt: endOf(lastDay, lastTime),
    }),
    // The second argument still has day and time apart, which the request no longer does. When
    // creating fails, the throw skips onSaved.
    submit: async (request, { warehouseId, quantity, lastDay, lastTime }) => {
      await inventory.reservations.create(request);
      onSaved({ warehouseId, quantity, lastDay, lastTime });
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
      <DecimalField
        label="Miktar"
        required
        hint={pick ? pickedQuantity(pick).quantityHint : undefined}
        selectTextOnFocus
        {...form.field('quantity')}
      />
      <FieldRow>
        <DateField label="Bitiş günü" {...form.field('lastDay')} />
        <TimeField label="Saat" placeholder="18:00" {...form.field('lastTime')} />
      </FieldRow>
      <ProductPicker
        visible={isPicking}
        stockedOnly
        warehouseId={form.values.warehouseId}
        onPick={(picked) => {
          // A ref can be read at once by the onClose below, where state would still have the value
          // of the last render. It isn't reset, so closing a later search without a choice keeps
          // the sheet and the earlier pick.
          hasPicked.current = true;
          setPick(picked);
          const { quantity, quantityHint } = pickedQuantity(picked);
          // With a hint the pick's own quantity replaces what was typed; without one, a quantity
          // already there stays and the pick's fills only an empty field.
          form.setValues((values) => ({
            productId: picked.product.id,
            quantity: quantityHint ? quantity : values.quantity || quantity,
          }));
        }}
        onClose={() => {
          setPicking(false);
          if (!hasPicked.current) onClose();
        }}
      />
    </FormSheet>
  );
}
