/*
 * Collects a part's description, quantity and net price and adds it to the ticket `ticketId`. The
 * tax rate is no field of the form: it joins the values when they become a request.
 */
import { addServicePartRequestSchema } from '@/domain';
import { AmountField, DecimalField, FormSheet, TextField, useForm } from '@/ui';
import { serviceApi } from './service-api';

/** What all parts are taxed with, in percent. */
const TAX_RATE = '20';

type PartSheetProps = { ticketId: string; onClose: () => void };

/** Adds a part or material that went into a repair. */
export function PartSheet({ ticketId, onClose }: PartSheetProps) {
  const form = useForm({
    initialValues: { description: '', quantity: '1', unitPrice: '' },
    schema: addServicePartRequestSchema,
    // A price left empty goes out as '0', so a part can be added without one.
    toRequest: (part) => ({ ...part, unitPrice: part.unitPrice || '0', taxRate: TAX_RATE }),
    submit: (part) => serviceApi.addPart(ticketId, part),
    success: (_, { description }) => `${description.trim()} eklendi.`,
  });
  // `Number('')` is 0 and `Number('x')` is NaN; neither is above 0, so both keep `canSave` false.
  const { description, quantity } = form.values;
  return (
    <FormSheet
      title="Parça ekle"
      form={form}
      saveLabel="Ekle"
      canSave={description.trim() !== '' && Number(quantity) > 0}
      onClose={onClose}
    >
      <TextField label="Parça" required maxLength={300} {...form.field('description')} />
      <DecimalField label="Miktar" {...form.field('quantity')} />
      <AmountField label="Birim fiyat (KDV hariç)" {...form.field('unitPrice')} />
    </FormSheet>
  );
}
