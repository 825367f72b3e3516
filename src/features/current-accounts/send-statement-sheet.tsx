/*
 * Sends an account's statement or a request to confirm its balance, by e-mail, WhatsApp or SMS.
 * The form starts with values that can be sent as they are, the labels of the recipient field
 * follow the chosen channel, and the service's answer becomes the message for the screen.
 */
import { type SendStatementRequest, sendStatementRequestSchema } from '@/domain';
import { DateField, ENDS_TOO_EARLY, FormSheet, Muted, PickerField, TextField, useForm, useToday } from '@/ui';
import { accounts, type CurrentAccount } from './accounts-api';

const KIND_LABELS = { STATEMENT: 'Hesap ekstresi', RECONCILIATION: 'Mutabakat isteği' };
const CHANNEL_LABELS = { EMAIL: 'E-posta (PDF ekli)', WHATSAPP: 'WhatsApp', SMS: 'SMS' };

type SendStatementSheetProps = {
  account: Pick<CurrentAccount, 'id' | 'phone' | 'email'>;
  onClose: () => void;
  /** Receives what the screen is to say of it. */
  onSent: (message: string) => void;
};

/** Sends an account its statement, or asks it to confirm its balance. */
export function SendStatementSheet({ account, onClose, onSent }: SendStatementSheetProps) {
  const { id, phone, email } = account;
  const today = useToday();
  // E-mail comes first if the account has an address, and WhatsApp otherwise. The period runs from
  // 1 January of the current year until today: on 2027-05-14 it starts at 2027-01-01. Required
  // makes the compiler ask for a starting value for every field.
  const initialValues: Required<SendStatementRequest> = {
    kind: 'STATEMENT',
    channel: email ? 'EMAIL' : 'WHATSAPP',
    dateFrom: `${today.slice(0, 4)}-01-01`,
    dateTo: today,
    to: '',
    note: '',
  };
  const form = useForm({
    initialValues,
    schema: sendStatementRequestSchema,
    // Text comparison is enough for ISO dates, and a single day is allowed. The message goes to
    // the end date.
    validate: ({ dateFrom, dateTo }) => ({ dateTo: dateFrom > dateTo && ENDS_TOO_EARLY }),
    submit: (request) => accounts.sendStatement(id, request),
    fallback: 'Gönderilemedi.',
  });
  const byMail = form.values.channel === 'EMAIL';
  // WhatsApp and SMS share the phone number. It is only shown as a placeholder, to tell where the
  // message goes if the field stays empty; the form still submits an empty recipient.
  const ownAddress = byMail ? email : phone;
  const what = form.values.kind === 'STATEMENT' ? 'Ekstre' : 'Mutabakat';

  return (
    <FormSheet
      title="Ekstre / mutabakat gönder"
      form={form}
      saveLabel="Gönder"
      saveTestID="statement-send"
      onClose={onClose}
      onSaved={({ sentTo }) => onSent(`${what} gönderildi: ${sentTo}`)}
    >
      <PickerField label="Ne gönderilsin" labels={KIND_LABELS} {...form.field('kind')} />
      <PickerField label="Nasıl" labels={CHANNEL_LABELS} {...form.field('channel')} />
      <DateField label="Başlangıç (YYYY-AA-GG)" {...form.field('dateFrom')} />
      <DateField label="Bitiş (YYYY-AA-GG)" {...form.field('dateTo')} />
      <TextField
        label={byMail ? 'Alıcı e-posta' : 'Alıcı telefon'}
        placeholder={ownAddress ? `Boşsa: ${ownAddress}` : undefined}
        keyboardType={byMail ? 'email-address' : 'phone-pad'}
        maxLength={200}
        {...form.field('to')}
      />
      <TextField label="Ek not (isteğe bağlı)" multiline maxLength={1000} {...form.field('note')} />
      <Muted>
        Gönderim cari kartına not olarak düşer. E-posta/SMS için Mail/SMS Merkezi ayarlı olmalıdır.
      </Muted>
    </FormSheet>
  );
}
