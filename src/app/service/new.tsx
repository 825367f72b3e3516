/*
 * Takes in a new service ticket and, once it is stored, goes on to that ticket's page by the id
 * that came back. The customer is either a chosen current account or a name typed by hand, and the
 * choice decides both whether the name field shows and what is sent.
 */
import { CurrentAccountField } from '@/business/current-account-field';
import { createServiceTicketRequestSchema } from '@/domain';
import { serviceApi } from '@/features/service/service-api';
import { DateField, FormScreen, isIsoDate, TextField, useForm } from '@/ui';

/**
 * Fields begin as empty strings, not undefined. currentAccountName only lets the picker show the
 * chosen account and is left out of the request.
 */
const newTicket = {
  currentAccountId: '',
  currentAccountName: '',
  customerName: '',
  customerPhone: '',
  deviceName: '',
  serialNumber: '',
  complaint: '',
  accessories: '',
  promisedDate: '',
};

export default function NewServiceTicketScreen() {
  const form = useForm({
    initialValues: newTicket,
    schema: createServiceTicketRequestSchema,
    // The date may stay empty; once something is typed it must pass isIsoDate.
    validate: ({ promisedDate }) => ({
      promisedDate:
        promisedDate !== '' && !isIsoDate(promisedDate) && 'Teslim tarihi YYYY-AA-GG biçiminde olmalıdır.',
    }),
    // A name typed before an account was chosen stays in the form though its field is hidden.
    // Sending null keeps it out: with an account chosen 'Ali' goes as null, without one as 'Ali'.
    toRequest: ({ currentAccountName: _, ...ticket }) => ({
      ...ticket,
      customerName: ticket.currentAccountId ? null : ticket.customerName,
    }),
    submit: serviceApi.create,
    success: 'Servis kaydı açıldı.',
    fallback: 'Servis kaydı oluşturulamadı.',
  });
  const { currentAccountId, currentAccountName } = form.values;
  return (
    <FormScreen form={form} saveLabel="Kaydı aç" redirectTo={({ id }) => `/service/${id}`}>
      <CurrentAccountField
        label="Cari (varsa)"
        required={false}
        value={currentAccountId ? { name: currentAccountName } : null}
        onChange={({ id, name }) => form.setValues({ currentAccountId: id, currentAccountName: name })}
        error={form.errorOf('currentAccountId')}
      />
      {!currentAccountId && <TextField label="Müşteri adı" maxLength={200} {...form.field('customerName')} />}
      <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('customerPhone')} />
      <TextField label="Cihaz / ürün" required maxLength={200} {...form.field('deviceName')} />
      <TextField
        label="Seri numarası"
        autoCapitalize="characters"
        maxLength={100}
        {...form.field('serialNumber')}
      />
      <TextField
        label="Arıza / müşteri şikâyeti"
        required
        multiline
        maxLength={2000}
        {...form.field('complaint')}
      />
      <TextField label="Teslim alınan aksesuarlar" maxLength={500} {...form.field('accessories')} />
      <DateField label="Söz verilen teslim (YYYY-AA-GG)" {...form.field('promisedDate')} />
    </FormScreen>
  );
}
