/*
 * A form sheet that creates a sales representative or edits one. A new one starts from fixed
 * values and a proposed code; an existing one is looked up by id in the list. useEditForm holds
 * the values for the inputs and takes the calls that create or update the record.
 */
import { entryOf, useCardOptions } from '@/data';
import {
  SALES_REP_COMMISSION_BASIS_LABELS,
  type SalesRepCommissionBasis,
  salesRepRequestSchema,
} from '@/domain';
import {
  AmountField,
  CodeField,
  FormSheet,
  PickerField,
  RateField,
  TextField,
  Toggle,
  useEditForm,
} from '@/ui';
import { type SalesRepCard, salesReps } from './sales-reps-api';
import { useNextCode } from './use-next-code';

/**
 * The rate starts as the text '0' and not as a number, since the form edits it as text.
 */
const newSalesRep = {
  code: '',
  name: '',
  userId: '',
  region: '',
  phone: '',
  email: '',
  commissionRate: '0',
  commissionBasis: 'NET_SALES' as SalesRepCommissionBasis,
  monthlyTarget: '',
  notes: '',
  isActive: true,
};

/** Null for a new one. */
type SalesRepSheetProps = { salesRep: SalesRepCard | null; onClose: () => void };

export function SalesRepSheet({ salesRep, onClose }: SalesRepSheetProps) {
  // Only a new representative asks for a code; null stands for no query, while the hook itself
  // still runs on each render.
  const nextCode = useNextCode(salesRep ? null : salesReps.nextCode());
  const { users } = useCardOptions(['users']);
  // The record is sought in list(true), which includes inactive ones, so that somebody switched
  // off can still be opened and switched on again.
  const form = useEditForm({
    record: salesRep,
    query: salesRep && entryOf(salesReps.list(true), salesRep.id),
    initialValues: { ...newSalesRep, code: nextCode },
    // The card holds the rate as a number, the form as text: 2.5 becomes '2.5'.
    toValues: ({ commissionRate }) => ({ commissionRate: String(commissionRate) }),
    choices: { userId: users },
    schema: salesRepRequestSchema,
    create: salesReps.create,
    // The id travels beside the request and goes into the call on its own.
    update: (request, { id }) => salesReps.update(id, request),
    fallback: 'Plasiyer kaydedilemedi.',
  });

  return (
    <FormSheet title={salesRep?.name ?? 'Yeni plasiyer'} form={form} onClose={onClose}>
      <CodeField label="Kod" required maxLength={30} {...form.field('code')} />
      <TextField label="Ad soyad" required maxLength={150} {...form.field('name')} />
      <PickerField label="Bağlı kullanıcı" placeholder="Bağlı değil" allowClear {...form.choice('userId')} />
      <TextField label="Bölge" maxLength={120} {...form.field('region')} />
      <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('phone')} />
      <TextField label="E-posta" keyboardType="email-address" maxLength={255} {...form.field('email')} />
      <RateField label="Prim oranı (%)" {...form.field('commissionRate')} />
      <PickerField
        label="Prim tabanı"
        labels={SALES_REP_COMMISSION_BASIS_LABELS}
        {...form.field('commissionBasis')}
      />
      <AmountField label="Aylık satış hedefi (₺)" {...form.field('monthlyTarget')} />
      <TextField label="Notlar" multiline maxLength={1000} {...form.field('notes')} />
      <Toggle label="Aktif" {...form.field('isActive')} />
    </FormSheet>
  );
}
